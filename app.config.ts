import type {ExpoConfig} from 'expo/config'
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
      {photosPermission: 'Para elegir el logo de tu empresa.', microphonePermission: false},
    ],
  ],
  extra: {tovixAppId: appId},
  experiments: {reactCompiler: true},
}

export default config
