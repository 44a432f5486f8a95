import type {ExpoConfig} from 'expo/config'
import {withMainApplication} from 'expo/config-plugins'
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
    ['@react-native-tvos/config-tv', {androidTVBanner: './assets/tv_banner.png', androidTVIcon: icon}],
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
export default withMainApplication(config, application => {
  const {modResults} = application
  const start = /super\.onCreate\(\)\n/
  const line = '    com.facebook.react.config.ReactFeatureFlags.enableKeyDownEvents = true\n'
  if (!start.test(modResults.contents))
    throw new Error('MainApplication has no onCreate to report keys from.')
  if (!modResults.contents.includes(line)) {
    modResults.contents = modResults.contents.replace(start, found => found + line)
  }
  return application
})
