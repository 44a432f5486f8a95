/*
 * Measures how long things take and writes that to the log. perfBegin returns a mark that the
 * caller keeps and hands to perfEnd, so nothing is stored here between the two; perfEvent logs a
 * moment without a duration. The log setting is read once, when the module loads.
 */
import {platformName} from '../platform/platformName'
import {readBuildSetting} from './buildSettings'
import {log} from './log'
import {maskUrls} from './maskUrls'

type Fields = Record<string, unknown>

export type PerfMark = {name: string; ts: number; payload: Fields}

const isLogOn = readBuildSetting('TOVIX_PERF_LOG') === '1'
const ALWAYS_LOGGED = 'channel_open_to_first_frame'

export function perfBegin(name: string, fields?: Fields | null): PerfMark {
  return {name: name || 'unknown', ts: now(), payload: normalizeFields(fields)}
}

/** The milliseconds since the mark began, or 0 when they weren't logged. */
export function perfEnd(mark: PerfMark | null | undefined, fields?: Fields | null): number {
  if (!mark?.name || (!isLogOn && mark.name !== ALWAYS_LOGGED)) return 0
  // Rounded to a tenth: 12.34 ms becomes 12.3. A clock that went back gives 0.
  const elapsedMs = Math.max(0, Math.round((now() - (mark.ts || 0)) * 10) / 10)
  log.log(`[tovix-frontend][perf] ${mark.name}`, {
    platform: platformName,
    elapsedMs,
    ...mark.payload,
    ...normalizeFields(fields),
  })
  return elapsedMs
}

export function perfEvent(name: string, fields?: Fields | null): void {
  if (!isLogOn) return
  log.log(`[tovix-frontend][perf] ${name || 'event'}`, {platform: platformName, ...normalizeFields(fields)})
}

function normalizeFields(fields: Fields | null | undefined): Fields {
  // With empty values dropped, a field that perfEnd gets as null leaves the mark's own value
  // standing.
  const given = Object.entries(fields ?? {}).filter(([, value]) => value !== null && value !== undefined)
  // Cut only what is masked: half a URL no longer shows where its password stands.
  return Object.fromEntries(
    given.map(([name, value]) => [name, typeof value === 'string' ? maskUrls(value).slice(0, 180) : value]),
  )
}

function now() {
  return globalThis.performance?.now() ?? Date.now()
}
