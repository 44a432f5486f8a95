import {Platform} from 'react-native'

/** "android", "ios" or "web", for logs and reports; behaviour never depends on it. */
export const platformName: string = Platform.OS
