import {readCanonicalStreamKey} from '../catalog/entryFacts'
import type {CatalogChannel} from '../theme/catalogTypes'

/** A channel and where it stands now. Without a key (no stream, or no list yet) the position alone counts. */
type ChannelPlace = {key: string; name: string; index: number}

export type LiveSelection = {
  cursor: ChannelPlace
  preview: ChannelPlace
  playing: ChannelPlace | null
  /** The change that waits because the last one was a moment ago. */
  pending: (ChannelPlace & {delayMs: number}) | null
  changedAtMs: number
}

const ZAP_INTERVAL_MS = 900

const first: ChannelPlace = {key: '', name: '', index: 0}

export const nothingSelected: LiveSelection = {
  cursor: first,
  preview: first,
  playing: null,
  pending: null,
  changedAtMs: 0,
}

const readKey = (channel: CatalogChannel | undefined) => (channel ? readCanonicalStreamKey(channel) : '')
/** A station may be called like a channel. */
const readName = (channel: CatalogChannel | undefined) => {
  const name = channel?.name?.trim()
  return name ? `${channel?.streamType ?? ''}:${name}` : ''
}

export const placeOf = (channel: CatalogChannel | undefined, index: number): ChannelPlace => ({
  key: readKey(channel),
  name: readName(channel),
  index,
})

export const toPlace = (channels: CatalogChannel[], index: number) => placeOf(channels[index], index)

/** The same selection in a new list: everything stays on its channel, and a channel that is gone stops playing. */
export function followChannels(now: LiveSelection, channels: CatalogChannel[]): LiveSelection {
  const cursor = follow(channels, now.cursor)
  const preview = follow(channels, now.preview)
  const playing = now.playing && find(channels, now.playing)
  const pending = playing && now.pending && find(channels, now.pending)
  const isSame =
    cursor === now.cursor && preview === now.preview && playing === now.playing && pending === now.pending
  return isSame ? now : {...now, cursor, preview, playing, pending}
}

function follow(channels: CatalogChannel[], place: ChannelPlace): ChannelPlace {
  if (channels.length === 0 || place.index < 0) return place
  const found = find(channels, place)
  return found ?? toPlace(channels, place.key ? 0 : Math.min(place.index, channels.length - 1))
}

/**
 * A channel may be listed twice, so the one at the old position goes first. Where the company has given its channels
 * other addresses, the name tells which it was.
 */
function find<Place extends ChannelPlace>(channels: CatalogChannel[], place: Place): Place | null {
  const {key, name, index} = place
  if (channels[index] && readKey(channels[index]) === key) return place
  const moved = key ? channels.findIndex(channel => readKey(channel) === key) : -1
  if (moved >= 0) return {...place, index: moved}
  if (!key || !name) return null
  const isInPlace = readName(channels[index]) === name
  const renewed = isInPlace ? index : channels.findIndex(channel => readName(channel) === name)
  return renewed < 0 ? null : {...place, ...toPlace(channels, renewed)}
}

/** From `from` in one direction, round the end of the list; `from` itself comes last. -1 when nothing can play. */
export function findNextPlayableIndex(
  channels: CatalogChannel[],
  from: number,
  direction = 1,
  isLeftOut = (_channel: CatalogChannel) => false,
): number {
  const {length} = channels
  const step = direction < 0 ? -1 : 1
  for (let count = 1; count <= length; count++) {
    const index = (((from + step * count) % length) + length) % length
    const channel = channels[index]
    if (!channel.platformIncompatible && readKey(channel) !== '' && !isLeftOut(channel)) return index
  }
  return -1
}

/** Counts from the channel that plays, so that quick steps don't run away from what the viewer sees. */
export function stepChannel(
  now: LiveSelection,
  channels: CatalogChannel[],
  direction: number,
  atMs: number,
): LiveSelection {
  const from = now.playing ?? now.cursor
  return changeChannel(
    now,
    channels,
    findNextPlayableIndex(channels, Math.max(0, from.index), direction),
    atMs,
  )
}

export function selectChannel(
  now: LiveSelection,
  channels: CatalogChannel[],
  index: number,
  atMs: number,
): LiveSelection {
  const channel = channels[index]
  if (!channel || readKey(channel) === '' || index === now.playing?.index) return now
  const playable = channel.platformIncompatible ? findNextPlayableIndex(channels, index) : index
  return changeChannel(now, channels, playable, atMs)
}

/** Each change opens a stream, and providers refuse who opens too many: the latest of quick ones waits its turn. */
function changeChannel(
  now: LiveSelection,
  channels: CatalogChannel[],
  index: number,
  atMs: number,
): LiveSelection {
  if (index < 0) return now
  const place = toPlace(channels, index)
  const elapsedMs = atMs - now.changedAtMs
  if (!now.playing || elapsedMs >= ZAP_INTERVAL_MS) return playChannel(now, place, atMs)
  return {...now, pending: {...place, delayMs: Math.max(60, ZAP_INTERVAL_MS - elapsedMs + 30)}}
}

export function playChannel(now: LiveSelection, place: ChannelPlace | null, atMs: number): LiveSelection {
  if (!place) return now
  const {key, name, index} = place
  const playing = {key, name, index}
  return {cursor: playing, preview: playing, playing, pending: null, changedAtMs: atMs}
}

export function stopChannel(now: LiveSelection): LiveSelection {
  return now.playing ? {...now, playing: null, pending: null} : now
}
