module.exports = api => {
  const isTest = api.env('test')
  return {
    // The React Compiler would leave out what it can't read, and without it a screen draws far too often.
    presets: [['babel-preset-expo', {'react-compiler': {panicThreshold: 'all_errors'}}]],
    plugins: isTest ? [importByRequire] : [],
  }
}

/** Jest's modules have no loader for `import()`. */
const importByRequire = ({template}) => ({
  visitor: {
    CallExpression(path) {
      if (path.node.callee.type !== 'Import') return
      const [source] = path.node.arguments
      path.replaceWith(template.expression.ast`Promise.resolve().then(() => require(${source}))`)
    },
  },
})
