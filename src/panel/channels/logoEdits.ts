import {channelStreamKey} from '../../catalog/channelStreamKey'
import type {CatalogChannel} from '../../theme/catalogTypes'
import type {ChannelLogoUpdate} from '../companyOperations'

/** Logos that wait to be saved, by their channel's key. An empty one takes the company's own away. */
export type LogoEdits = Readonly<Record<string, string>>

export function listLogoUpdates(channels: readonly CatalogChannel[], edits: LogoEdits): ChannelLogoUpdate[] {
  return channels
    .filter(channel => channelStreamKey(channel) in edits && channel.streamUrl?.trim())
    .map(channel => ({
      streamUrl: channel.streamUrl.trim(),
      logoUrl: edits[channelStreamKey(channel)] || null,
    }))
}

/** What was typed while the others were saved goes on waiting. */
export function dropSentLogos(edits: LogoEdits, sent: LogoEdits): LogoEdits {
  return Object.fromEntries(Object.entries(edits).filter(([key, logo]) => sent[key] !== logo))
}

/**
 * Which of the sent logos are there. The server finds no channel for an address that the list no longer has; whose those
 * are, only the newest one says. Null where that can't be read.
 */
export function listSavedLogos(
  updates: readonly ChannelLogoUpdate[],
  savedCount: number,
  newest: readonly CatalogChannel[] | null,
): LogoEdits {
  const keys = new Set(newest?.map(channelStreamKey))
  const isSaved = (key: string) => savedCount >= updates.length || (newest ? keys.has(key) : savedCount !== 0)
  const logos = updates.map(update => [channelStreamKey(update), update.logoUrl ?? ''])
  return Object.fromEntries(logos.filter(([key]) => isSaved(key)))
}

/**
 * What still waits once the list was read anew. A channel that has another address by then is found by its name; a logo
 * that is there was saved, though nobody heard of it.
 */
export function followChannels(
  edits: LogoEdits,
  before: readonly CatalogChannel[],
  after: readonly CatalogChannel[],
): LogoEdits {
  const [former, newest] = [before, after].map(
    channels => new Map(channels.map(channel => [channelStreamKey(channel), channel])),
  )
  const added = after.filter(channel => !former.has(channelStreamKey(channel)))
  const waiting = Object.entries(edits).flatMap(([key, logo]) => {
    const channel = newest.get(key) ?? added.find(({name}) => name === former.get(key)?.name)
    if (!channel) return [[key, logo]]
    return readOwnLogo(channel) === logo ? [] : [[channelStreamKey(channel), logo]]
  })
  return Object.fromEntries(waiting)
}

/**
 * Channels whose emptied logo is there as before: it came with the list, and only another one can take its place. Where
 * it is another than before, the company's own was taken away.
 */
export function listUnremovedLogos(
  updates: readonly ChannelLogoUpdate[],
  before: readonly CatalogChannel[],
  after: readonly CatalogChannel[],
): CatalogChannel[] {
  const emptied = new Set(updates.filter(({logoUrl}) => !logoUrl).map(channelStreamKey))
  const shown = new Map(before.map(channel => [channelStreamKey(channel), readOwnLogo(channel)]))
  return after.filter(channel => {
    const key = channelStreamKey(channel)
    const logo = emptied.has(key) && readOwnLogo(channel)
    return logo && logo === shown.get(key)
  })
}

export function describeUnremoved(channels: readonly CatalogChannel[]): string {
  if (!channels.length) return ''
  return channels.length === 1
    ? `El logo de «${channels[0].name}» viene con la lista IPTV: no se puede quitar, solo sustituir por otro.`
    : `Los logos de ${channels.length} canales vienen con la lista IPTV: no se pueden quitar, solo sustituir por otros.`
}

export function readOwnLogo(channel: CatalogChannel & {logo?: string | null}): string {
  return [channel.tvgLogo, channel.logoUrl, channel.logo].map(logo => logo?.trim()).find(Boolean) ?? ''
}
