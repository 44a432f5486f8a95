module.exports = api => {
  const isTest = api.env('test')
  const isWeb = api.caller(caller => caller?.platform === 'web')
  return {
    presets: [
      // Runs last. Televisions keep the browser they were sold with: those of 2020 have Chromium 68.
      ...(isWeb ? [['@babel/preset-env', {targets: 'chrome 68', modules: false, loose: true}]] : []),
      // The React Compiler would leave out what it can't read, and without it a screen draws far too often.
      ['babel-preset-expo', {'react-compiler': {panicThreshold: 'all_errors'}}],
    ],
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
