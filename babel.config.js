module.exports = api => {
  api.cache(true)
  // The React Compiler would leave out what it can't read, and without it a screen draws far too often.
  return {presets: [['babel-preset-expo', {'react-compiler': {panicThreshold: 'all_errors'}}]]}
}
