import type {ExpoConfig} from 'expo/config'
import {AndroidConfig, withAndroidManifest, withMainActivity, withMainApplication} from 'expo/config-plugins'
import deploy from './src/config/deployApps.json'

type AppId = keyof typeof deploy.apps

const appId = (process.env.TOVIX_APP || 'pralumextv') as AppId
const app = deploy.apps[appId]
if (!app) {
  throw new Error(`TOVIX_APP must be one of ${Object.keys(deploy.apps).join(', ')}, not "${appId}".`)
}
const art = appId === 'lumatrix' ? './assets' : `./assets/apps/${appId}`
const icon = appId === 'lumatrix' ? './assets/icon.png' : `${art}/adaptive-icon.png`

const config: ExpoConfig = {
  name: app.name,
  slug: app.slug,
  version: app.version,
  scheme: app.slug,
  icon,
  userInterfaceStyle: 'dark',
  backgroundColor: '#000000',
  ios: {
    bundleIdentifier: app.ios.bundleIdentifier,
    supportsTablet: true,
    infoPlist: {NSAppTransportSecurity: {NSAllowsArbitraryLoads: true}},
  },
  android: {
    package: app.android.package,
    versionCode: toVersionCode(app.version),
    adaptiveIcon: {foregroundImage: icon, backgroundColor: '#080B12'},
    // A copy on another device would bring this one's identity and values that only this one can decipher.
    allowBackup: false,
    blockedPermissions: [
      'SYSTEM_ALERT_WINDOW',
      'VIBRATE',
      'READ_EXTERNAL_STORAGE',
      'WRITE_EXTERNAL_STORAGE',
    ].map(name => `android.permission.${name}`),
  },
  web: {bundler: 'metro', output: 'single', favicon: `${art}/favicon.png`, lang: 'es'},
  plugins: [
    // A television's home shows the banner alone, without a name.
    ['@react-native-tvos/config-tv', {androidTVBanner: `${art}/tv_banner.png`, androidTVIcon: icon}],
    // Most IPTV sources speak plain HTTP only.
    ['expo-build-properties', {android: {usesCleartextTraffic: true}}],
    'expo-asset',
    'expo-font',
    'expo-secure-store',
    'expo-sqlite',
    ['expo-video', {supportsBackgroundPlayback: false, supportsPictureInPicture: false}],
    [
      'expo-image-picker',
      {
        photosPermission: 'Para elegir el logo de tu empresa.',
        microphonePermission: false,
        // Stores offer an app that asks for a camera to no television.
        cameraPermission: false,
      },
    ],
  ],
  extra: {tovixAppId: appId},
  experiments: {reactCompiler: true},
}

/** Else a television tells of a key only when it comes up, after it has moved the focus. */
const withKeyPresses = (given: ExpoConfig) =>
  withMainApplication(given, application => {
    const line = '    com.facebook.react.config.ReactFeatureFlags.enableKeyDownEvents = true\n'
    application.modResults.contents = addAfter('super.onCreate()\n', line, application.modResults.contents)
    return application
  })

/** On a television the player's media session would take these keys too, and undo what the app just did. */
const withMediaKeys = (given: ExpoConfig) =>
  withMainActivity(given, activity => {
    const start = 'class MainActivity : ReactActivity() {\n'
    activity.modResults.contents = addAfter(start, mediaKeyMethods, activity.modResults.contents)
    return activity
  })

// "Dialog" keys are those pressed while a modal is open.
const mediaKeyMethods = `  override fun onKeyDown(keyCode: Int, event: android.view.KeyEvent) =
    super.onKeyDown(keyCode, event) || isForApp(keyCode)

  override fun onKeyUp(keyCode: Int, event: android.view.KeyEvent) =
    super.onKeyUp(keyCode, event) || isForApp(keyCode)

  override fun onDialogKeyDown(keyCode: Int, event: android.view.KeyEvent) =
    super.onDialogKeyDown(keyCode, event) || isForApp(keyCode)

  override fun onDialogKeyUp(keyCode: Int, event: android.view.KeyEvent) =
    super.onDialogKeyUp(keyCode, event) || isForApp(keyCode)

  private fun isForApp(keyCode: Int): Boolean {
    val modes = getSystemService(UI_MODE_SERVICE) as android.app.UiModeManager
    return modes.currentModeType == android.content.res.Configuration.UI_MODE_TYPE_TELEVISION &&
      android.view.KeyEvent.keyCodeToString(keyCode).startsWith("KEYCODE_MEDIA_")
  }

`

/** Android starts the screen anew for each change that isn't named: a remote that connects, another screen. */
const withSteadyScreen = (given: ExpoConfig) =>
  withAndroidManifest(given, manifest => {
    const {$: activity} = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults)
    const named = activity['android:configChanges']?.split('|') ?? []
    const changes = new Set([...named, 'navigation', 'touchscreen', 'colorMode'])
    activity['android:configChanges'] = [...changes].join('|')
    return manifest
  })

/** Until the first frame Android shows the theme's ground. The template begins with another, a white picture. */
const withDarkStart = (given: ExpoConfig) =>
  withAndroidManifest(given, manifest => {
    const {$: activity} = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults)
    activity['android:theme'] = '@style/AppTheme'
    return manifest
  })

/**
 * Stores take no second package of the same code, and give a device the highest one that fits: "4.0.1" is 40000010 for
 * televisions and 40000011 for phones, which could run either.
 */
function toVersionCode(version: string) {
  const parts = /^(\d{1,2})\.(\d{1,3})\.(\d{1,3})$/.exec(version)?.slice(1).map(Number)
  if (!parts) {
    throw new Error(`Android counts versions: "${version}" must be three numbers, the last two below 1000.`)
  }
  const [major, minor, patch] = parts
  const isTv = /^(1|true)$/i.test(process.env.EXPO_TV ?? '')
  return ((major * 1000 + minor) * 1000 + patch) * 10 + (isTv ? 0 : 1)
}

function addAfter(line: string, added: string, source: string) {
  if (!source.includes(line))
    throw new Error(`The Android project's template has no "${line.trim()}" any more.`)
  return source.includes(added) ? source : source.replace(line, found => found + added)
}

export default withKeyPresses(withMediaKeys(withSteadyScreen(withDarkStart(config))))
