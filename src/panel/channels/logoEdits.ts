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

export function readOwnLogo(channel: CatalogChannel & {logo?: string | null}): string {
  return [channel.tvgLogo, channel.logoUrl, channel.logo].map(logo => logo?.trim()).find(Boolean) ?? ''
}
