import Constants from 'expo-constants'

/** One of the extra values of the app's configuration, as text; empty when there is none. */
export function readAppExtra(name: string): string {
  try {
    return String(Constants.expoConfig?.extra?.[name] ?? '')
  } catch {
    return ''
  }
}

/** "host:port" of the server that a development build was loaded from; empty in other builds. */
export function readDevServerAddress(): string {
  return Constants.expoConfig?.hostUri ?? ''
}

/** The version in the app's configuration, as it was built or last updated; empty when there is none. */
export function readConfiguredAppVersion(): string {
  return Constants.expoConfig?.version?.trim() ?? ''
}
