/*
 * Applies the operator's pins to a catalog by bringing the addresses of both to the same key. One
 * pass over the pins sorts the keys into dropped, kept and marked; a second gives each entry its
 * key and kind; the last decides what shows. Dropping wins over keeping, whatever the order of the
 * pins.
 */
import {readStreamUrl} from '../catalog/channelStreamKey'
import {normalizeXtreamMpegTsStreamUrl, stripIptvStreamSessionQuery} from '../catalog/streamUrls'
import {foldWord} from '../config/foldText'
import type {CatalogChannel, PlaybackTransportMode} from '../theme/catalogTypes'
import type {PinnedPlaybackTransports, PinnedTransport} from './fetchDeveloperPlaybackTransports'

/** The form under which the operator's word on a stream is kept. */
export function streamKeyGuess(url: unknown): string {
  const trimmed = String(url ?? '').trim()
  // Stays in use when the helpers throw, so an address they can't read still gets a key.
  let key = trimmed
  try {
    key = stripIptvStreamSessionQuery(normalizeXtreamMpegTsStreamUrl(trimmed)) || trimmed
  } catch {}
  // Pins and entries must both pass through this cut, or long addresses would no longer match.
  return key.slice(0, 191).toLowerCase()
}

export const isHiddenPin = ({verdict, transport}: PinnedTransport) =>
  foldWord(verdict) === 'fail' || foldWord(transport) === 'hidden'

/** Takes out what the operator hid and marks what plays only one way. Without pins the very same list. */
export function applyPinnedTransports(
  catalog: CatalogChannel[],
  {items, useValidatedCatalog, validatedKinds}: PinnedPlaybackTransports,
): CatalogChannel[] {
  if (items.length === 0) return catalog
  const dropped = new Set<string>()
  const kept = new Set<string>()
  const transports = new Map<string, PlaybackTransportMode>()
  for (const pin of items) {
    // The address stands in only when the pin's own key is blank; a pin with neither is skipped.
    const key = streamKeyGuess(pin.streamKey) || streamKeyGuess(pin.streamUrl)
    const transport = foldWord(pin.transport)
    if (!key) continue
    if (isHiddenPin(pin)) {
      dropped.add(key)
      continue
    }
    kept.add(key)
    // "auto" is not stored, so such a stream counts as kept but its entry gets no mark.
    if (transport && transport !== 'auto') transports.set(key, transport as PlaybackTransportMode)
  }

  const entries = catalog.map(entry => {
    const url = readStreamUrl(entry)
    return {entry, key: streamKeyGuess(url), kind: readPinnedKind(entry, url)}
  })
  // A list whose addresses have changed since has no validated stream any more: it shows as it is, kind by kind.
  const validated = entries.filter(({key}) => kept.has(key) && !dropped.has(key))
  const foundKinds = new Set(validated.map(({kind}) => kind))
  const wanted = useValidatedCatalog ? validatedKinds.map(foldWord) : []
  // With movie and live wanted, but only a movie found among the validated entries, just movies
  // are narrowed down.
  const onlyValidated = new Set(wanted.filter(kind => foundKinds.has(kind)))
  const shown: CatalogChannel[] = []
  for (const {entry, key, kind} of entries) {
    if (dropped.has(key) || (onlyValidated.has(kind) && !kept.has(key))) continue
    const transport = transports.get(key)
    // A marked entry is a copy, so the catalog passed in stays unchanged.
    shown.push(transport ? {...entry, playbackTransport: transport} : entry)
  }
  return shown
}

/**
 * The entry's own type comes first, its address second; what neither tells is taken for live.
 */
function readPinnedKind(entry: CatalogChannel, url: unknown) {
  const address = foldWord(url)
  if (foldWord(entry.streamType)) return foldWord(entry.streamType)
  if (address.includes('/movie/') || address.includes('type=movie')) return 'movie'
  return address.includes('/series/') || address.includes('type=series') ? 'series' : 'live'
}
