// Gives each module the same short names and one kind of quotes: a bundle of such modules compresses better.
const minify = require('metro-minify-terser')

const letters = 'etnrisouaflchpdvmgybwESxTNCkLAOMDPHBjFIqRUzWXVJKQGYZ'
const nth_identifier = {
  get(index) {
    const rest = Math.floor(index / letters.length)
    return (rest ? this.get(rest - 1) : '') + letters[index % letters.length]
  },
}

module.exports = ({config, ...module}) => {
  const {mangle, output} = config
  const options = {...config, mangle: {...mangle, nth_identifier}, output: {...output, quote_style: 0}}
  return minify({...module, config: options})
}
