const {getDefaultConfig} = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

/** A module runs when its first use comes: most of the bundle isn't needed for the first picture. */
config.transformer.getTransformOptions = async () => ({transform: {inlineRequires: true}})
config.transformer.minifierPath = require.resolve('./scripts/minify.cjs')

module.exports = config
