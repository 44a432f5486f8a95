/*
 * Stands in for downloading a playlist: an address is matched to a sample list held in memory, and
 * nothing is fetched. syncCatalog checks the company's playlist address through syncRefusal, then
 * sets a catalogue whose entries are worked out on first use. shownEntries reads that catalogue
 * and lays the company's own logos over it, leaving the stored entries as they were.
 */
import type {ContentKind, SampleEntry, SampleList} from '../source/sampleList.types'
import {getSampleList} from '../source/sampleLists'
import type {CatalogEntry, Company} from './company.types'
import {renewLookTime} from './look'

/** The sample list behind an address, in any of its forms. A single stream is a list of one. */
export function findListByAddress(address: string, origin: string): SampleList | undefined {
  // A text that is no absolute URL gives undefined here instead of throwing.
  const url = URL.canParse(address) ? new URL(address) : undefined
  if (!url || !isOwnAddress(url, origin)) return undefined

  const [, file] = /^\/lists\/([^/]+)\.(?:m3u|xspf)$/.exec(url.pathname) ?? []
  if (file) return getSampleList(file)
  // Playlist and guide addresses lead to the same list, so a company's epgUrl can supply the
  // guide.
  if (url.pathname === '/get.php' || url.pathname === '/xmltv.php') {
    const name = url.searchParams.get('username') ?? ''
    return url.searchParams.get('password') === 'demo' ? getSampleList(name) : undefined
  }

  const kind = streamKindOf(url.pathname)
  if (!kind) return undefined
  // The last part of the path without its extension: `/live/demo/demo/104.m3u8` is named `104`.
  const name = url.pathname
    .split('/')
    .at(-1)!
    .replace(/\.\w+$/, '')
  return {
    entries: [{name, path: url.pathname, kind, group: ''}],
    guide: () => [],
  }
}

/** A page on 127.0.0.1 saves other addresses than one on localhost. */
function isOwnAddress(url: URL, origin: string) {
  const own = new URL(origin)
  // The first test compares name and port together. The second lets either local name stand for
  // the other as long as the port agrees.
  return url.host === own.host || (/^(localhost|127\.0\.0\.1)$/.test(url.hostname) && url.port === own.port)
}

function streamKindOf(path: string): ContentKind | undefined {
  if (/^\/(tv\/[^/]+|live\/[^/]+\/[^/]+\/\d+)\.m3u8$/.test(path)) return 'live'
  // The `/live` prefix and `.ts` are both optional, so `/demo/demo/104` is live as well.
  if (/^(\/live)?\/[^/]+\/[^/]+\/\d+(\.ts)?$/.test(path)) return 'live'
  if (/^\/radio\/[^/]+\.m3u8$/.test(path)) return 'radio'
  if (/^\/(cine\/[^/]+|movie\/[^/]+\/[^/]+\/\d+)\.(mp4|mkv)$/.test(path)) return 'movie'
  return /^\/series\/[^/]+\/[^/]+\/\d+\.(mp4|mkv)$/.test(path) ? 'series' : undefined
}

export function isModuleOn(company: Company, kind: ContentKind) {
  const switches = {
    live: company.permitirTvEnVivo,
    radio: company.permitirRadio,
    movie: company.permitirPeliculas,
    series: company.permitirSeries,
  }
  return switches[kind]
}

export function toCatalogEntry(entry: SampleEntry, origin: string): CatalogEntry {
  // Both logo fields start with the same address, or null when the entry has none.
  const logo = entry.logo ? origin + entry.logo : null
  return {
    name: entry.name,
    streamUrl: origin + entry.path,
    tvgId: entry.tvgId ?? null,
    streamType: entry.untyped ? null : entry.kind,
    groupTitle: entry.group || null,
    tvgLogo: logo,
    logoUrl: logo,
  }
}

export function syncRefusal({iptvPlaylistUrl}: Company, origin: string): string | null {
  if (!iptvPlaylistUrl) return 'La empresa no tiene configurada la URL de la lista IPTV.'
  return findListByAddress(iptvPlaylistUrl, origin) ? null : 'No se pudo descargar la lista IPTV.'
}

/** Takes over the company's saved addresses; answers why not when it can't. */
export function syncCatalog(company: Company, origin: string): string | null {
  const refusal = syncRefusal(company, origin)
  // A refusal leaves the previous catalogue in place.
  if (refusal) return refusal

  const list = findListByAddress(company.iptvPlaylistUrl!, origin)!
  // Settled at the time of the sync: switching a module later changes the entries after the next
  // sync.
  const kinds = (['live', 'radio', 'movie', 'series'] as const).filter(kind => isModuleOn(company, kind))
  const guide = company.epgUrl ? findListByAddress(company.epgUrl, origin)?.guide : undefined
  let entries: CatalogEntry[] | undefined
  // Has to come before the catalogue is made, which takes its updatedAt from the time renewed
  // here.
  renewLookTime(company)
  company.catalog = {
    list,
    updatedAt: company.lookUpdatedAt!,
    guide: guide ?? (() => []),
    entries: () => {
      // Filtered and converted once, then kept. All callers share this array, so they must copy it
      // before changing it.
      entries ??= list.entries
        .filter(({kind}) => kinds.includes(kind))
        .map(entry => toCatalogEntry(entry, origin))
      return entries
    },
  }
  return null
}

/** The catalogue as it is shown: a company's own logo stands in both logo fields. */
export function shownEntries(company: Company): CatalogEntry[] {
  // A company that was never synced has an empty catalogue.
  const entries = company.catalog?.entries() ?? []
  if (!company.ownLogos.size) return entries
  return entries.map(entry => {
    // Own logos are filed under the stream address in lower case. An entry with one is copied, so
    // the shared list keeps its original logo for when the own one is removed.
    const logo = company.ownLogos.get(entry.streamUrl.toLowerCase())
    return logo ? {...entry, tvgLogo: logo, logoUrl: logo} : entry
  })
}
