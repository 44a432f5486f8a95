import type {HomeTheme} from '../../theme/homeTheme'
import {pickChanges} from '../../ui/form/pickChanges'
import type {CompanySources} from '../companyOperations'

export type IptvSources = {iptvPlaylistUrl: string; channelLogosUrl: string; epgUrl: string}

const GUIDE = /xmltv\.php|\bepg\b|\.xml([?#]|$)/i
const PLAYLIST = /get\.php|player_api\.php|type=m3u|\.m3u8?([?#]|$)/i

/** Older panels had no place for a list of logos, so some companies keep it where the guide belongs. */
export function normalizeDraftFromCompany(company: CompanySources): IptvSources {
  const iptvPlaylistUrl = company.iptvPlaylistUrl?.trim() ?? ''
  const channelLogosUrl = company.channelLogosUrl?.trim() ?? ''
  const epgUrl = company.epgUrl?.trim() ?? ''
  const isGuide = channelLogosUrl || GUIDE.test(epgUrl) || !PLAYLIST.test(epgUrl)
  return isGuide
    ? {iptvPlaylistUrl, channelLogosUrl, epgUrl}
    : {iptvPlaylistUrl, channelLogosUrl: epgUrl, epgUrl: ''}
}

/** What a save sends. */
export function listChangedSources(company: CompanySources, sources: IptvSources): CompanySources {
  const shown = normalizeDraftFromCompany(company)
  const changed = pickChanges(shown, sources)
  // Where the logos' field shows the guide's address, one of them saved alone would lose it or leave it in both.
  const isMoved = shown.epgUrl !== (company.epgUrl?.trim() ?? '')
  if (isMoved && ('channelLogosUrl' in changed || 'epgUrl' in changed)) {
    changed.channelLogosUrl = sources.channelLogosUrl
    changed.epgUrl = sources.epgUrl
  }
  const input = Object.entries(changed).map(([name, url]) => [name, url.trim() || null])
  // Which format a new list has, the server finds out.
  return {...Object.fromEntries(input), ...('iptvPlaylistUrl' in changed && {iptvListFormat: 'auto'})}
}

/** One stream in place of a list of them. */
export function looksLikeOneChannel(url: string): boolean {
  return /\.m3u8([?#]|$)/i.test(url.trim()) && !/\btype=m3u|\/get\.php\?/i.test(url)
}

export function countCatalog(look: HomeTheme | null): number {
  const count = (list: unknown) => (Array.isArray(list) ? list.length : 0)
  return Math.max(count(look?.channelsCatalog), count(look?.channelsList))
}

/** Some backends tell the time as a date, some in milliseconds. */
export function formatLookTime(updatedAt: unknown): string {
  const text = String(updatedAt ?? '').trim()
  if (!text) return ''
  const moment = new Date(Number(text) > 100_000_000_000 ? Number(text) : text)
  if (Number.isNaN(moment.getTime())) return ''
  return moment.toLocaleString('es-VE', {dateStyle: 'short', timeStyle: 'short'})
}
