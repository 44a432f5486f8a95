/*
 * Converts between what a notice form holds as text and the dates and words that go with it. Typed
 * dates and times are checked and joined into a local ISO text without an offset. A duration
 * preset builds on that: it takes the publication time or now, adds days and splits the result
 * back into form fields.
 */
import {asText} from './readValue'

export const IN_APP_NOTIFICATION_TYPES = [
  {value: 'announcement', label: 'Anuncio general'},
  {value: 'promo', label: 'Promoción (imagen)'},
  {value: 'link', label: 'Enlace / llamada a la acción'},
  {value: 'alert', label: 'Alerta importante'},
] as const

/**
 * A numeric value is the number of days that `expiryFieldsFromDurationPreset` adds; 'none' and
 * 'custom' are words it treats apart.
 */
export const NOTIFICATION_DURATION_PRESETS = [
  {value: 'none', label: 'Sin límite', hint: 'Hasta que la elimine'},
  {value: '1', label: '1 día', hint: 'Dejar de mostrar al día siguiente'},
  {value: '7', label: '7 días', hint: 'Una semana visible'},
  {value: '30', label: '30 días', hint: 'Un mes visible'},
  {value: 'custom', label: 'Personalizado', hint: 'Elija fecha y hora de fin'},
] as const

/** Local time, as the form's fields hold it. What is no date stands for now. */
export function localDateTimePartsFromDate(value?: Date | string | number | null): {
  date: string
  time: string
} {
  const given = value == null ? new Date() : new Date(value)
  const moment = Number.isNaN(given.getTime()) ? new Date() : given
  const pad = (number: number) => String(number).padStart(2, '0')
  return {
    date: [moment.getFullYear(), pad(moment.getMonth() + 1), pad(moment.getDate())].join('-'),
    time: `${pad(moment.getHours())}:${pad(moment.getMinutes())}`,
  }
}

/** null for a date or time that can't be read: a notice must not go out at an hour nobody chose. */
export function buildLocalIsoDatetime(date: unknown, time?: unknown): string | null {
  const day = readDay(asText(date).trim())
  // A failed match leaves `hour` undefined, which makes the result null. Hours may have one digit,
  // minutes need two: '9:05' is read, '9:5' is not.
  const [, hour, minutes] = /^([01]?\d|2[0-3]):([0-5]\d)$/.exec(asText(time).trim() || '00:00') ?? []
  return day && hour ? `${day}T${hour.padStart(2, '0')}:${minutes}:00` : null
}

function readDay(typed: string): string | null {
  const [, year, month, day] = /^(\d{4})-(\d{1,2})-(\d{1,2})$/.exec(typed) ?? []
  if (!year) return null
  const text = [year, month.padStart(2, '0'), day.padStart(2, '0')].join('-')
  // Parsed as UTC and printed as UTC, so the time zone can't shift the day and make a valid date
  // look wrong.
  const moment = new Date(`${text}T00:00:00Z`)
  // The 31st of a shorter month would silently be the next one's first.
  return !Number.isNaN(moment.getTime()) && moment.toISOString().startsWith(text) ? text : null
}

type NotificationExpiry = {expiresEnabled: boolean; expiresDate?: string; expiresTime?: string}

export function expiryFieldsFromDurationPreset(
  preset: unknown,
  scheduleEnabled?: boolean,
  publishDate?: string,
  publishTime?: string,
): NotificationExpiry {
  // Date and time are left out rather than blanked, unlike in the result for no end.
  if (preset === 'custom') return {expiresEnabled: true}
  // Words such as 'none' become NaN and so mean no end, as do 0 and negative numbers.
  const days = Number(asText(preset) || 'none')
  if (!Number.isFinite(days) || days <= 0) return {expiresEnabled: false, expiresDate: '', expiresTime: ''}

  // The publication time counts only when scheduling is on and it can be read; otherwise the span
  // starts now. Without an offset the text is parsed as local time.
  const publishAt = new Date(
    (scheduleEnabled && buildLocalIsoDatetime(publishDate, publishTime)) || Date.now(),
  )
  const end = Number.isNaN(publishAt.getTime()) ? new Date() : publishAt
  // `setDate` carries over into the next month and keeps the local hour: 10 February at 08:00 plus
  // 7 days is the 17th at 08:00.
  end.setDate(end.getDate() + days)
  const {date, time} = localDateTimePartsFromDate(end)
  return {expiresEnabled: true, expiresDate: date, expiresTime: time}
}

/**
 * The keys are lower case because both lookups lower the status first. A status not listed here is
 * worded as active and visible.
 */
const statusTexts = new Map([
  ['scheduled', {label: 'Programado', hint: 'Aún no visible para clientes (programado)'}],
  ['expired', {label: 'Caducado', hint: 'Ya no se muestra a clientes (caducó)'}],
])

export function scheduleStatusLabel(status: unknown): string {
  return statusTexts.get(asText(status).toLowerCase())?.label ?? 'Activo'
}

export function clientVisibilityHint(notice: {scheduleStatus?: string | null} | null | undefined): string {
  return statusTexts.get(asText(notice?.scheduleStatus).toLowerCase())?.hint ?? 'Visible en la app TV ahora'
}
