const {withMainApplication} = require('expo/config-plugins')

const importLine = 'import com.facebook.react.config.ReactFeatureFlags\n'
const switchLine = '    ReactFeatureFlags.enableKeyDownEvents = true\n'

/** Android TV reports a key when it comes up, unless it is told at start to report the press as well. */
module.exports = config =>
  withMainApplication(config, application => {
    const {modResults} = application
    if (modResults.contents.includes('enableKeyDownEvents')) return application
    const contents = modResults.contents
      .replace(/^import /m, `${importLine}import `)
      .replace(/(super\.onCreate\(\)\n)/, `$1${switchLine}`)
    if (!contents.includes('enableKeyDownEvents')) {
      throw new Error('MainApplication has no onCreate to switch key presses on in.')
    }
    modResults.contents = contents
    return application
  })
