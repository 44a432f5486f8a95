/** Readers for records that come from a server, a store or a form and may hold anything. */

export type JsonRecord = Record<string, unknown>

export function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

export function asText(value: unknown): string {
  if (typeof value === 'string') return value
  return typeof value === 'number' || typeof value === 'boolean' ? String(value) : ''
}

export function cutText(value: unknown, limit: number): string {
  return asText(value).trim().slice(0, limit)
}

/** null, blank texts and false read as 0; what is absent or no number reads as NaN. */
export function asNumber(value: unknown): number {
  if (value === null) return 0
  return typeof value === 'object' || value === undefined ? Number.NaN : Number(value)
}

export function clamp(value: number, min: number, max: number): number {
  return Math.min(max, Math.max(min, value))
}

/** A record as it is, a text as the record it holds, anything else as nothing. */
export function readJsonRecord(value: unknown): JsonRecord | undefined {
  if (typeof value !== 'string') return isRecord(value) ? value : undefined
  try {
    const parsed: unknown = JSON.parse(value)
    return isRecord(parsed) ? parsed : undefined
  } catch {
    return undefined
  }
}

/** Whether a theme carries a block's JSON at all: blank texts count as absent. */
export function hasBlockJson(value: unknown): boolean {
  return typeof value === 'string' ? value.trim() !== '' : isRecord(value)
}
