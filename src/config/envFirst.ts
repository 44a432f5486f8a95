import {readEnvironment} from './buildSettings'

/** The page may set `__TOVIX_RUNTIME_CONFIG__` before it loads the bundle. */
export function readWebRuntimeEnv(name: string): string {
  try {
    const config = (globalThis as {__TOVIX_RUNTIME_CONFIG__?: Record<string, unknown>})
      .__TOVIX_RUNTIME_CONFIG__
    return typeof config === 'object' ? String(config?.[name] ?? '').trim() : ''
  } catch {
    return ''
  }
}

export function envFirst(names: string[]): string {
  for (const name of names) {
    const value = readWebRuntimeEnv(name) || readEnvironment(name)
    if (value) return value
  }
  return ''
}
