const {getDefaultConfig} = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

/** A module runs when its first use comes: most of the bundle isn't needed for the first picture. */
config.transformer.getTransformOptions = async () => ({transform: {inlineRequires: true}})
config.transformer.minifierPath = require.resolve('./scripts/minify.cjs')

/** `Animated` would bring a list along that no screen has. */
config.resolver.resolveRequest = (context, name, platform) =>
  platform === 'web' && name === './components/AnimatedSectionList'
    ? {type: 'empty'}
    : context.resolveRequest(context, name, platform)

module.exports = config
