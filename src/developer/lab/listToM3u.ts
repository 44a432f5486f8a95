import {parseHttpUrl} from '../../catalog/plainUrl'
import {isLocalhostHostname} from '../../config/hostClasses'
import {stripTrailingSlashes} from '../../config/normalizeApiBase'
import {readPageAddress} from '../../platform/pageAddress'
import {buildDevTransport} from '../../playback/devTransports'
import {resolveDeveloperBackendOrigin} from '../../session/fetchDeveloperPlaybackTransports'
import type {LabList, LabListItem} from './labState'

type ExportOptions = {
  /** Leads streams through the backend's proxy where their transport needs it. */
  forceTransport?: boolean
  baseUrl?: string
}

/** A playlist that any player can load. */
export function listToM3u({items}: Pick<LabList, 'items'>, options: ExportOptions = {}): string {
  const lines = items.flatMap(item => {
    const {tvgId, logo, groupTitle} = item
    const name = toLine(item.name)
    const attributes = [
      writeAttribute('tvg-id', tvgId ?? ''),
      writeAttribute('tvg-name', name),
      ...(logo.trim() ? [writeAttribute('tvg-logo', logo.trim())] : []),
      ...(groupTitle ? [writeAttribute('group-title', groupTitle)] : []),
    ]
    return [`#EXTINF:-1 ${attributes.join(' ')},${name}`, toLine(buildExportUrl(item, options))]
  })
  return ['#EXTM3U', ...lines].join('\n')
}

/** The address of one entry as it leaves the console. */
export function buildExportUrl(
  {url, transport}: Pick<LabListItem, 'url' | 'transport'>,
  {forceTransport = true, baseUrl = ''}: ExportOptions = {},
): string {
  const forced = forceTransport ? buildPinnedUrl({url, transport}) : ''
  return absolutizeExportUrl(forced || url, baseUrl)
}

/** The address that plays an entry in its own way; empty where its plain address does. */
export const buildPinnedUrl = ({url, transport}: Pick<LabListItem, 'url' | 'transport'>) =>
  (transport && transport !== 'direct' && buildDevTransport(transport, url)?.url) || ''

/** Puts the public base in the place of an address that only this machine or its network can reach. */
export function absolutizeExportUrl(url: string, baseUrl: string): string {
  const address = url.trim()
  const base = stripTrailingSlashes(baseUrl.trim())
  if (!address || !base) return address
  if (address.startsWith('/')) return base + address
  const parsed = parseHttpUrl(address)
  const target = parseHttpUrl(base)
  if (!parsed || !target || !isLocalhostHostname(parsed.hostname)) return address
  return `${target.protocol}//${target.host}${parsed.pathname}${parsed.search}${parsed.hash}`
}

export const isLocalishHost = (url: string) => isLocalhostHostname(parseHttpUrl(url)?.hostname)

/** What was saved, unless only this machine can reach it while the backend's own address is public. */
export function chooseExportBase(saved: string, fallback: string): string {
  const base = saved || fallback
  return isLocalishHost(base) && fallback && !isLocalishHost(fallback) ? fallback : base
}

/** The backend's own address, or the page's where the backend has none of its own. */
export function readFallbackBase(): string {
  const origin = resolveDeveloperBackendOrigin()
  return /^https?:\/\//i.test(origin) ? origin : (readPageAddress()?.origin ?? '')
}

/** A line break within a name would begin another entry. */
const toLine = (text: string) => text.replace(/[\r\n]+/g, ' ')

const writeAttribute = (name: string, value: string) => `${name}="${toLine(value).replaceAll('"', '')}"`
