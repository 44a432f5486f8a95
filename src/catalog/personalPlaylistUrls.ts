import {readBuildSetting} from '../config/buildSettings'
import {decodeBase64} from '../platform/decodeBase64'
import {keyValueStore} from '../platform/keyValueStore'
import {protectedStore} from '../platform/protectedStore'

const PROTECTED_KEY = 'tovix_personal_playlist_urls'
/** Where earlier versions kept the list. */
const LIST_KEY = 'tovix_public_user_m3u_urls'
const SINGLE_KEY = 'tovix_public_user_m3u_url'
const WRAPPED_PREFIX = 'tovix_u1:'
const DEFAULT_CHANNEL_LIMIT = 20000

/** With a company its own catalog plays; personal lists are for clients without one. */
export function isPersonalPlaylistAllowedForCompany(companyKey: string | null | undefined): boolean {
  return !companyKey?.trim()
}

/** The most entries over all personal lists together. */
export function resolvePersonalM3uChannelLimit(): number {
  const limit = Math.floor(Number(readBuildSetting('TOVIX_PERSONAL_M3U_CHANNEL_LIMIT')))
  return limit > 0 && Number.isFinite(limit) ? limit : DEFAULT_CHANNEL_LIMIT
}

/** In the order in which they were added; empty when the store fails. */
export async function getStoredPersonalM3uUrls(): Promise<string[]> {
  try {
    const stored = await protectedStore.get(PROTECTED_KEY)
    return normalizeUrlsList(stored === null ? readOlderForms() : JSON.parse(stored))
  } catch {
    return []
  }
}

export async function getStoredPersonalM3uUrl(): Promise<string> {
  const [first = ''] = await getStoredPersonalM3uUrls()
  return first
}

/** Rejects when the store refuses. */
export async function setStoredPersonalM3uUrls(urls: string[]): Promise<void> {
  const list = normalizeUrlsList(urls)
  if (list.length > 0) await protectedStore.set(PROTECTED_KEY, JSON.stringify(list))
  else await protectedStore.remove(PROTECTED_KEY)
  keyValueStore.remove(LIST_KEY)
  keyValueStore.remove(SINGLE_KEY)
}

let lastChange: Promise<unknown> = Promise.resolve()

/** One change after the other, or what is added meanwhile would be lost. Rejects when the store refuses. */
export function changeStoredPersonalM3uUrls(change: (urls: string[]) => string[]): Promise<void> {
  const changing = lastChange.then(async () =>
    setStoredPersonalM3uUrls(change(await getStoredPersonalM3uUrls())),
  )
  lastChange = changing.catch(() => {})
  return changing
}

function normalizeUrlsList(urls: unknown): string[] {
  const byKey = new Map<string, string>()
  for (const item of Array.isArray(urls) ? urls : []) {
    const url = String(item ?? '').trim()
    if (url && !byKey.has(url.toLowerCase())) byKey.set(url.toLowerCase(), url)
  }
  return [...byKey.values()]
}

function readOlderForms(): string[] {
  const list = parseJson(keyValueStore.get(LIST_KEY))
  if (list === undefined) return [openPersonalPlaylistUrl(keyValueStore.get(SINGLE_KEY))]
  return (Array.isArray(list) ? list : [list]).map(openPersonalPlaylistUrl)
}

/** Undefined for an empty text and for what is no JSON. */
function parseJson(text: string | null): unknown {
  try {
    return text?.trim() ? JSON.parse(text) : undefined
  } catch {
    return undefined
  }
}

function openPersonalPlaylistUrl(entry: unknown): string {
  const text = typeof entry === 'string' ? entry.trim() : ''
  if (!text.startsWith(WRAPPED_PREFIX)) return text
  try {
    const bytes = decodeBase64(text.slice(WRAPPED_PREFIX.length))
    return new TextDecoder('utf-8', {fatal: true}).decode(bytes)
  } catch {
    return ''
  }
}
