import {formatAppVersion} from '../config/appVersion'
import {readConfiguredAppVersion} from '../platform/appRecord'
import {installedAppVersion} from '../platform/appVersion'

/** Three numbers joined by dots, whatever follows them; else the fallback. */
export function normalizeAppSemver(value: unknown, fallback = '0.0.0'): string {
  const parts = /^v?(\d+)\.(\d+)\.(\d+)/i.exec(String(value ?? '').trim())
  return parts ? parts.slice(1).map(Number).join('.') : fallback
}

export function resolveInstalledAppVersion(): string {
  const builtIn = normalizeAppSemver(formatAppVersion())
  return normalizeAppSemver(readConfiguredAppVersion() || installedAppVersion?.trim() || builtIn, builtIn)
}

export function isAppVersionBelow(installed: unknown, minimum: unknown): boolean {
  const [own, lowest] = [installed, minimum].map(version =>
    normalizeAppSemver(version).split('.').map(Number),
  )
  const at = own.findIndex((part, index) => part !== lowest[index])
  return at >= 0 && own[at] < lowest[at]
}
