import {isForceTvPreview, isTvDevice} from '../platform/device'

let isInstalled = false

/** Televisions are slow enough without writing a log that nobody reads. Errors still print. */
export function installTvRuntimePerf(): void {
  if (isInstalled) return
  isInstalled = true
  if (!isTvDevice() || isForceTvPreview()) return
  for (const level of ['log', 'debug', 'info', 'warn'] as const) console[level] = () => {}
}
