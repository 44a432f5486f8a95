/*
 * Makes hourly programmes around a given moment, where flags on each channel choose UTC or local
 * times, drop the ends or leave the present hour empty.
 */
import {pad} from './entryMakers'
import type {GuideProgram} from './sampleList.types'

const hourMs = 3_600_000
const titles = [
  'Noticias de la hora',
  'La mesa de todos',
  'Caminos del sur',
  'Cocina de mercado',
  'Tarde de copas',
]
titles.push('Historias del puerto', 'El estudio', 'Ciencia en casa', 'Música en vivo', 'Última edición')

/**
 * The ISO form's digits run from the year to the milliseconds; the first 14 end with the seconds.
 */
function utcTime(ms: number) {
  return `${new Date(ms).toISOString().replace(/\D/g, '').slice(0, 14)} +0000`
}

/**
 * Uses the time zone of the process and writes no offset. Months count from 0, hence the 1 added.
 */
function localTime(ms: number) {
  const at = new Date(ms)
  const parts = [at.getMonth() + 1, at.getDate(), at.getHours(), at.getMinutes(), at.getSeconds()]
  return at.getFullYear() + parts.map(part => pad(part)).join('')
}

interface GuideChannel {
  channel: string
  localTimes?: boolean
  withoutStop?: boolean
  nothingNow?: boolean
}

/** One programme an hour for each channel, from `before` hours ago. */
export function makeGuide(
  channels: GuideChannel[],
  nowMs: number,
  before: number,
  count: number,
): GuideProgram[] {
  // Rounding down to a full hour keeps `start / hourMs` a whole number, as an index into `titles`
  // must be.
  const thisHour = Math.floor(nowMs / hourMs) * hourMs
  return channels.flatMap(({channel, localTimes, withoutStop, nothingNow}, row) => {
    const format = localTimes ? localTime : utcTime
    const programs: GuideProgram[] = []
    // `count` includes the past hours: 3 before and 12 in all give -3 to 8.
    for (let hour = -before; hour < count - before; hour++) {
      if (nothingNow && hour === 0) continue
      const start = thisHour + hour * hourMs
      programs.push({
        channel,
        start: format(start),
        stop: withoutStop ? null : format(start + hourMs),
        // Tied to the hour of the day, so that a programme keeps its title while time moves on.
        title: titles[(start / hourMs + row * 3) % titles.length],
      })
    }
    return programs
  })
}
