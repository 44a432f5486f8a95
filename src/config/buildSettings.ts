import {buildSettings} from './buildSettings.generated'

/** A setting fixed when the app was built. Neither the page nor the run-time environment changes it. */
export function readBuildSetting(name: string): string {
  return (buildSettings[name] ?? '').trim()
}

/** Unset for anything that is no word for yes or no. */
export function readBooleanWord(text: string): boolean | undefined {
  const word = text.trim().toLowerCase()
  if (['1', 'true', 'yes', 'on'].includes(word)) return true
  if (['0', 'false', 'no', 'off'].includes(word)) return false
  return undefined
}

/** A bundle has no process environment: there its build's settings stand in. */
export function readEnvironment(name: string): string {
  return process.env[name]?.trim() || readBuildSetting(name)
}
