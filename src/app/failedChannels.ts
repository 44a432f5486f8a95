import {channelStreamKey} from '../catalog/channelStreamKey'
import type {CatalogChannel} from '../theme/catalogTypes'

type MaybeChannel = CatalogChannel | null | undefined

/** What a failed channel is known by. A nameless one has no name to share with others. */
export function listFailureKeys(channel: MaybeChannel): string[] {
  const name = channel?.name?.trim().toLowerCase()
  return [channelStreamKey(channel), name ? `name:${name}` : ''].filter(Boolean)
}

export function hasFailed(channel: MaybeChannel, failedKeys: ReadonlySet<string>): boolean {
  return failedKeys.size > 0 && listFailureKeys(channel).some(key => failedKeys.has(key))
}

/** The very same list while nothing failed. */
export function markFailedChannels(
  channels: CatalogChannel[],
  failedKeys: ReadonlySet<string>,
): CatalogChannel[] {
  if (failedKeys.size === 0) return channels
  return channels.map(channel =>
    hasFailed(channel, failedKeys) ? {...channel, platformIncompatible: true} : channel,
  )
}
