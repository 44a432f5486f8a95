import {channelStreamKey} from '../catalog/channelStreamKey'
import type {CatalogChannel} from '../theme/catalogTypes'

/** Positions in one list by stream key and by name; the first entry of a key holds it. */
export type ChannelIndexMap = ReadonlyMap<string, number>

type MaybeChannel = CatalogChannel | null | undefined
type MaybeChannels = CatalogChannel[] | null | undefined

const emptyMap: ChannelIndexMap = new Map()
const mapsByList = new WeakMap<CatalogChannel[], ChannelIndexMap>()

export function buildChannelIndexMap(channels: MaybeChannels): ChannelIndexMap {
  if (!Array.isArray(channels)) return emptyMap
  const known = mapsByList.get(channels)
  if (known) return known
  const positions = new Map<string, number>()
  channels.forEach((channel, position) => {
    for (const key of [channelStreamKey(channel), readNameKey(channel)]) {
      if (key && !positions.has(key)) positions.set(key, position)
    }
  })
  mapsByList.set(channels, positions)
  return positions
}

/** The channel's position in the list that the map was built of, or -1. */
export function resolveChannelCatalogIndex(
  channels: CatalogChannel[],
  channel: MaybeChannel,
  positions: ChannelIndexMap = emptyMap,
): number {
  if (!channel) return -1
  const mapped = positions.get(channelStreamKey(channel)) ?? positions.get(readNameKey(channel))
  return mapped ?? resolveChannelFullCatalogIndex(channels, channel)
}

/** The same object, else the same stream, else the only channel of that name, else -1. */
export function resolveChannelFullCatalogIndex(channels: MaybeChannels, channel: MaybeChannel): number {
  if (!channel || !Array.isArray(channels)) return -1
  const same = channels.indexOf(channel)
  if (same >= 0) return same

  const key = channelStreamKey(channel)
  const byStream = key ? channels.findIndex(entry => channelStreamKey(entry) === key) : -1
  if (byStream >= 0) return byStream

  const name = readNameKey(channel)
  if (!name) return -1
  const first = channels.findIndex(entry => readNameKey(entry) === name)
  const isShared = channels.some((entry, position) => position > first && readNameKey(entry) === name)
  return isShared ? -1 : first
}

function readNameKey(channel: MaybeChannel) {
  const name = channel?.name?.trim().toLowerCase()
  return name ? `name:${name}` : ''
}
