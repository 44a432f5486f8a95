import type {EpgProgram} from '../theme/catalogTypes'

const HOUR_MS = 3600000
const XMLTV_TIME =
  /^(\d{4})(\d{2})(\d{2})(\d{2})(\d{2})(\d{2})(?:\s*(?:([+-])(\d{2}):?(\d{2})|(Z|UTC|GMT)\b))?/i

/** Milliseconds since the epoch, or NaN. A time without a zone is local. */
export function parseXmltvTime(text: string | null | undefined): number {
  const match = XMLTV_TIME.exec((text ?? '').trim())
  if (!match) return Number.NaN
  const [year, month, day, hour, minute, second] = match.slice(1, 7).map(Number)
  const [, , , , , , , sign, zoneHours, zoneMinutes, zoneName] = match
  if (!sign && !zoneName) return new Date(year, month - 1, day, hour, minute, second).getTime()
  const offsetMs = sign ? (Number(zoneHours) * 60 + Number(zoneMinutes)) * 60000 : 0
  return Date.UTC(year, month - 1, day, hour, minute, second) - (sign === '-' ? -offsetMs : offsetMs)
}

const programmesByChannel = new WeakMap<EpgProgram[], Map<string, EpgProgram[]>>()

function readProgrammesOf(programmes: EpgProgram[], channel: string): EpgProgram[] {
  let byChannel = programmesByChannel.get(programmes)
  if (!byChannel) {
    byChannel = new Map()
    for (const programme of programmes) {
      if (!programme) continue
      const known = byChannel.get(programme.channel)
      if (known) known.push(programme)
      else byChannel.set(programme.channel, [programme])
    }
    programmesByChannel.set(programmes, byChannel)
  }
  return byChannel.get(channel) ?? []
}

/** The title on air, else that of the last programme that began; the fallback id counts without a channel id only. */
export function pickCurrentEpgTitle(
  programmes: EpgProgram[] | null | undefined,
  channelId: string | null | undefined,
  fallbackId: string | null | undefined,
  nowMs: number,
): string | null {
  const channel = channelId?.trim() || fallbackId?.trim()
  if (!Array.isArray(programmes) || !channel) return null
  let last: {title: string; start: number} | null = null
  for (const {start: startText, stop: stopText, title} of readProgrammesOf(programmes, channel)) {
    const start = parseXmltvTime(startText)
    if (Number.isNaN(start) || start > nowMs) continue
    const stop = stopText?.trim() ? parseXmltvTime(stopText) : start + HOUR_MS
    if (nowMs < stop) return title
    if (!last || start >= last.start) last = {title, start}
  }
  return last?.title ?? null
}

/**
 * When to ask for the next guide: an hour before the last programme of this one ends, and every few hours in any case,
 * because not every channel's programmes reach as far.
 */
export function resolveGuideDueAt(programmes: EpgProgram[], nowMs: number): number {
  // Parsing every time of a long guide would hold up the first picture; written like this they sort as text.
  let lastStop = ''
  for (const programme of programmes) {
    const stop = programme?.stop
    if (typeof stop === 'string' && stop > lastStop) lastStop = stop
  }
  const beforeEnd = parseXmltvTime(lastStop) - HOUR_MS || 0
  return Math.min(nowMs + 6 * HOUR_MS, Math.max(nowMs + HOUR_MS / 4, beforeEnd))
}
