/*
 * Gives this device an id that outlives a restart, describes its type, and keeps per company its
 * label and the screen it has taken. These values lie in keyValueStore, and the id also stays in
 * memory for the run. Company keys are trimmed before they become part of a storage key; a blank
 * one reads as null and writes nothing. The same browser detection serves this device's own type
 * and the summaries of stored ones.
 */
import {isBrowser, isTvDevice} from '../platform/device'
import {keyValueStore} from '../platform/keyValueStore'

const DEVICE_ID_KEY = 'tovix_tv_device_id_v1'
const deviceLabelKey = (companyKey: string) => `tovix_tv_device_label_v1:${companyKey}`
const screenIdKey = (companyKey: string) => `tovix_tv_pantalla_id_v1:${companyKey}`

type CompanyKey = string | null | undefined

let deviceId = ''

/** Each id uses up a screen of the account, so there is one: also for two first calls, also when it can't be stored. */
export async function getOrCreateTvDeviceId(): Promise<string> {
  deviceId ||= keyValueStore.get(DEVICE_ID_KEY)?.trim() ?? ''
  if (!deviceId) {
    // No await stands between the check and this assignment, so a second call finds the id in
    // memory. It holds the time in base 36 and up to ten random characters.
    deviceId = `d_${Date.now().toString(36)}_${Math.random().toString(36).slice(2, 12)}`
    keyValueStore.set(DEVICE_ID_KEY, deviceId)
  }
  return deviceId
}

export function describeTvDeviceType(): string {
  if (isBrowser) {
    const name = nameBrowser(globalThis.navigator?.userAgent ?? '')
    return name === 'Web' ? name : `Web · ${name}`
  }
  return isTvDevice() ? 'Android TV' : 'Android'
}

const isUserAgent = (text: string) => /mozilla|gecko|webkit/i.test(text)

/** A short label for a stored device type, which may be a browser's whole user agent. */
export function formatScreenDeviceSummary(value: string | null | undefined): string {
  const text = value?.trim() ?? ''
  const known = {ios: 'iPhone / iPad', 'android tv': 'Android TV', android: 'Android'}[text.toLowerCase()]
  if (!text || known) return known ?? ''

  const browser = text.match(/^web\s*·\s*(.*)$/i)?.[1].trim()
  // 'Web · Firefox' gives 'Navegador · Firefox'. A rest that is itself a user agent, or longer
  // than 24 characters, goes on to the checks below.
  if (browser !== undefined && browser.length <= 24 && !isUserAgent(browser)) return `Navegador · ${browser}`
  // Text without the marks of a user agent is shown as it is, up to 32 characters.
  if (!/mozilla|gecko|applewebkit/i.test(text)) {
    if (text.toLowerCase() === 'web') return 'Navegador web'
    return text.length > 32 ? 'Dispositivo' : text
  }
  const name = nameBrowser(text)
  return name === 'Web' ? 'Navegador web' : `Navegador · ${name}`
}

/**
 * The order decides: Edge and Opera also write Chrome/ in their user agents, and Chrome writes
 * Safari/, so the more specific names are tested first.
 */
function nameBrowser(userAgent: string) {
  if (/firefox\//i.test(userAgent)) return 'Firefox'
  if (/edg\//i.test(userAgent)) return 'Edge'
  if (/opr\/|opera/i.test(userAgent)) return 'Opera'
  if (/chrome\//i.test(userAgent)) return 'Chrome'
  return /safari\//i.test(userAgent) && !/chrome/i.test(userAgent) ? 'Safari' : 'Web'
}

export function normalizeTvDeviceLabel(label: unknown): string | null {
  return (
    String(label ?? '')
      .trim()
      .slice(0, 80) || null
  )
}

export async function readTvDeviceLabelAsync(companyKey: CompanyKey): Promise<string | null> {
  const key = companyKey?.trim()
  return key ? normalizeTvDeviceLabel(keyValueStore.get(deviceLabelKey(key))) : null
}

/** Answers the label as stored, null for none. Fails when the store refuses. */
export async function writeTvDeviceLabel(companyKey: CompanyKey, label: unknown): Promise<string | null> {
  const key = companyKey?.trim()
  if (!key) return null
  const normalized = normalizeTvDeviceLabel(label)
  // A blank label removes the entry, and a removal that is refused throws just like a refused
  // write.
  const isStored = normalized
    ? keyValueStore.set(deviceLabelKey(key), normalized)
    : keyValueStore.remove(deviceLabelKey(key))
  if (!isStored) throw new Error('No se pudo guardar el nombre del dispositivo.')
  return normalized
}

/** The account's screen that this device has taken. */
export async function readTvPantallaId(companyKey: CompanyKey): Promise<number | null> {
  const key = companyKey?.trim()
  // A missing entry or text that is no number gives 0 or NaN; neither is above 0, so the answer is
  // null.
  const id = key ? Number(keyValueStore.get(screenIdKey(key))) : 0
  return id > 0 ? id : null
}

export async function writeTvPantallaId(companyKey: CompanyKey, screenId: unknown): Promise<string | null> {
  const key = companyKey?.trim()
  if (!key) return null
  const id = Number(screenId)
  // '12' is stored as '12', while 0, a negative number or 'x' clears the entry.
  if (id > 0) keyValueStore.set(screenIdKey(key), String(id))
  else keyValueStore.remove(screenIdKey(key))
  return id > 0 ? String(id) : null
}
