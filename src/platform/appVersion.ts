import {nativeApplicationVersion} from 'expo-application'

/** The version that is installed; null in a browser. */
export const installedAppVersion: string | null = nativeApplicationVersion
