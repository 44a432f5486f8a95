import {maskUrls} from './maskUrls'

type Level = 'debug' | 'log' | 'info' | 'warn' | 'error'

/** The console, without the credentials that stream URLs carry. */
export const log: Record<Level, (...values: unknown[]) => void> = {
  debug: (...values) => console.debug(...values.map(value => maskValue(value))),
  log: (...values) => console.log(...values.map(value => maskValue(value))),
  info: (...values) => console.info(...values.map(value => maskValue(value))),
  warn: (...values) => console.warn(...values.map(value => maskValue(value))),
  error: (...values) => console.error(...values.map(value => maskValue(value))),
}

function maskValue(value: unknown, depth = 0): unknown {
  if (typeof value === 'string') return maskUrls(value)
  if (value instanceof Error) return maskUrls(value.stack || String(value))
  if (!value || typeof value !== 'object') return value
  if (depth > 4) return '…'
  if (Array.isArray(value)) return value.map(item => maskValue(item, depth + 1))
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [name, maskValue(member, depth + 1)]),
  )
}
