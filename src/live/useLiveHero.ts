import {useEffect, useEffectEvent, useState} from 'react'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {isTvDevice} from '../platform/device'
import {useStreamPreview} from '../playback/useStreamPreview'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useScreenReader} from '../ui/useScreenReader'
import type {ShellLayout} from '../ui/useShellLayout'
import {buildChannelIndexMap, resolveChannelCatalogIndex} from './channelIndexMap'
import type {LiveModuleScreenProps} from './liveModule.types'

const heroChannelsMax = 24
const autoStepMs = 20_000
const focusPreviewMs = 800

type LiveHeroInput = Pick<
  LiveModuleScreenProps,
  | 'previewChannel'
  | 'selectedChannel'
  | 'livePreviewUrl'
  | 'playbackUrl'
  | 'volume'
  | 'setListSelIndex'
  | 'setPreviewSelIndex'
  | 'setLiveFocusIndex'
> & {
  channels: CatalogChannel[]
  /** The most viewed; they come first. */
  topChannels: CatalogChannel[]
  isRadio: boolean
  /** Not under the grid, nor scrolled away. */
  isHeroSeen: boolean
  shell: ShellLayout
  /** Remote-control mode. There nothing previews and nothing moves by itself. */
  tvRemote: boolean
}

/** Which channel the hero shows, and its muted stream. */
export function useLiveHero(input: LiveHeroInput) {
  const {channels, topChannels, previewChannel, selectedChannel, isRadio, isHeroSeen, tvRemote, playbackUrl} =
    input
  const {setPreviewSelIndex, setListSelIndex, setLiveFocusIndex} = input
  const ring = listHeroChannels(channels, topChannels)
  const heroChannel = previewChannel ?? ring[0] ?? null
  const findIndex = (channel: CatalogChannel | null) =>
    resolveChannelCatalogIndex(channels, channel, buildChannelIndexMap(channels))

  const showChannel = (channel: CatalogChannel) => {
    const index = findIndex(channel)
    if (index < 0) return
    setPreviewSelIndex(index)
    setListSelIndex(index)
    setLiveFocusIndex(index)
  }

  // Held as a channel: by the time it shows, the list may be another one.
  const [focusedChannel, setFocusedChannel] = useState<CatalogChannel | null>(null)
  const showFocusedChannel = useEffectEvent(() => {
    if (focusedChannel) showChannel(focusedChannel)
    setFocusedChannel(null)
  })
  useEffect(() => {
    if (!focusedChannel) return
    const timer = setTimeout(() => showFocusedChannel(), focusPreviewMs)
    return () => clearTimeout(timer)
  }, [focusedChannel])

  const stepPreviewChannel = (step: number) => {
    setFocusedChannel(null)
    const next = findNextInRing(ring, previewChannel ?? selectedChannel, step)
    if (next) showChannel(next)
  }
  const stepForward = useEffectEvent(() => stepPreviewChannel(1))
  // The button would play another channel than the one that was just read.
  const mayStep = !useScreenReader() && !tvRemote && !isTvDevice()
  const stepsByItself = mayStep && isHeroSeen && !isRadio && !playbackUrl && channels.length > 1
  // biome-ignore lint/correctness/useExhaustiveDependencies: every move of the preview or the selection starts the wait again
  useEffect(() => {
    if (!stepsByItself) return
    const timer = setTimeout(() => stepForward(), autoStepMs)
    return () => clearTimeout(timer)
  }, [stepsByItself, previewChannel, selectedChannel, channels])

  const [previewMuted, setPreviewMuted] = useState(true)
  const preview = useStreamPreview(input.livePreviewUrl, {
    muted: previewMuted,
    // Many accounts allow one stream at a time, and the chosen channel needs it.
    suspended: !isHeroSeen || input.shell.isTVLike || tvRemote || playbackUrl !== '',
    debounceMs: 380,
    volume: input.volume,
    streamReferrer: heroChannel?.streamReferrer,
    streamUserAgent: heroChannel?.streamUserAgent,
  })

  return {
    heroChannel,
    heroChannelNumber: Math.max(1, findIndex(heroChannel) + 1),
    stepPreviewChannel,
    /** Null forgets a focused card that the hero didn't show yet. */
    previewSoon: setFocusedChannel,
    previewMuted,
    setPreviewMuted,
    ...preview,
  }
}

export function listHeroChannels(
  channels: CatalogChannel[],
  topChannels: CatalogChannel[],
): CatalogChannel[] {
  if (topChannels.length === 0) return channels.slice(0, heroChannelsMax)
  const byKey = new Map<string, CatalogChannel>()
  for (const channel of [...topChannels, ...channels]) {
    const key = channelStreamKey(channel)
    if (key && !byKey.has(key)) byKey.set(key, channel)
    if (byKey.size === heroChannelsMax) break
  }
  return [...byKey.values()]
}

/** A channel outside the ring counts as its first. */
export function findNextInRing(
  ring: CatalogChannel[],
  current: CatalogChannel | null,
  step: number,
): CatalogChannel | undefined {
  const key = channelStreamKey(current)
  const at = key ? ring.findIndex(channel => channelStreamKey(channel) === key) : 0
  return ring[(Math.max(0, at) + (step < 0 ? -1 : 1) + ring.length) % ring.length]
}
