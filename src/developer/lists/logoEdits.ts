import type {ChannelLogoByNameInput, CompanyChannel} from '../api/lists'

/** Logos that were typed and not saved. */
export type LogoEdits = ReadonlyMap<string, {channel: CompanyChannel; url: string}>

export const noEdits: LogoEdits = new Map()

/** As the server finds them. By its place an edit would slip to another channel when the list is read anew. */
const keyOf = ({tvgId, name}: Pick<CompanyChannel, 'tvgId' | 'name'>) => `${tvgId}|${name}`

export const readLogo = (edits: LogoEdits, channel: CompanyChannel) =>
  edits.get(keyOf(channel))?.url ?? channel.logoUrl

export const editLogo = (edits: LogoEdits, channel: CompanyChannel, text: string): LogoEdits =>
  new Map(edits).set(keyOf(channel), {channel, url: text.trim()})

/**
 * In the list's order. An emptied field sends nothing: a logo can't be taken away here. Nor does one that shows the list's
 * own logo again: a colleague may have changed that since.
 */
export function collectLogos(
  edits: LogoEdits,
  channels: readonly CompanyChannel[],
): ChannelLogoByNameInput[] {
  const unchanged = new Set(channels.map(keyOf))
  for (const channel of channels) {
    if (readLogo(edits, channel) !== channel.logoUrl) unchanged.delete(keyOf(channel))
  }
  return [...edits.values()]
    .filter(({channel, url}) => url && !unchanged.has(keyOf(channel)))
    .sort((a, b) => a.channel.number - b.channel.number)
    .map(({channel: {name, tvgId}, url}) => ({name, logoUrl: url, ...(tvgId && {tvgId})}))
}

/** What was typed again while it was saved stays. */
export const dropSaved = (edits: LogoEdits, saved: LogoEdits): LogoEdits =>
  new Map([...edits].filter(([key, edit]) => saved.get(key) !== edit))

/** The list as it is with them, before it was read again. */
export const takeSaved = (channels: readonly CompanyChannel[], saved: LogoEdits): CompanyChannel[] =>
  channels.map(channel => ({...channel, logoUrl: readLogo(saved, channel) || channel.logoUrl}))
