import {useEffect, useState} from 'react'
import {pickCurrentEpgTitle} from '../catalog/epgProgrammes'
import {inferStreamTransportHeaders} from '../catalog/inferStreamTransportHeaders'
import {ensureLiveStreamManifestUrl} from '../catalog/streamUrls'
import type {HomeSection} from '../home/homeSection'
import type {PlaybackController} from '../playback/playbackController.types'
import {
  pickNativeLivePreviewUrl,
  resolveNativePlaybackTransports,
} from '../playback/resolveNativePlaybackTransports'
import {usePlaybackController} from '../playback/usePlaybackController'
import {readStreamKey} from '../session/continueWatching'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'

export type PlaybackWiringInput = {
  homeSection: HomeSection
  /** False behind a login or gate and in preview: then the controller gets no URL at all. */
  mayPlay: boolean
  selectedMovieChannel: CatalogChannel | null
  selectedSeriesChannel: CatalogChannel | null
  playbackChannel: CatalogChannel | null
  previewChannel: CatalogChannel | null
  homeTheme: HomeTheme
  apiBase: string
  streamReconnectDelaySec: number
  networkOnline: boolean
  tvRemote: boolean
  startPositionMillis: number
  storedDurationMillis?: number
}

type PlaybackWiring = {
  controller: PlaybackController
  /** The selected entry's stream; empty while nothing is open. */
  playbackUrl: string
  /** Debounced stream URL of that entry, as watch progress reports it. */
  debouncedStreamUrl: string
  epgTitle: string
  /** What the live hero plays muted; empty while a channel plays. */
  livePreviewUrl: string
}

/** Turns what is selected in the open section into what the one player plays. */
export function usePlaybackWiring(input: PlaybackWiringInput): PlaybackWiring {
  const {homeSection, mayPlay, apiBase} = input
  const entry = pickSectionEntry(input)
  const pendingStreamUrl = mayPlay ? readStreamKey(entry) : ''
  const debouncedStreamUrl = useEpisodeDebounce(pendingStreamUrl, homeSection, input.tvRemote ? 90 : 80)
  const playbackUrl = ensureLiveStreamManifestUrl(debouncedStreamUrl)

  const controller = usePlaybackController({
    playbackUrl,
    pendingStreamUrl,
    isTitle: homeSection === 'movie' || homeSection === 'series',
    catalogDurationSec: readCatalogDurationSec(homeSection, entry),
    startPositionMillis: input.startPositionMillis,
    storedDurationMillis: input.storedDurationMillis,
    streamApiBase: apiBase,
    playbackStreamHeaders: readStreamHeaders(playbackUrl, entry),
    streamReconnectDelaySec: Number(input.streamReconnectDelaySec) || 30,
    networkOnline: input.networkOnline,
  })

  // Many accounts allow one stream at a time: the preview must not hold it against the channel that was chosen.
  const isPreviewOn = mayPlay && isLiveSection(homeSection) && pendingStreamUrl === ''
  const {previewChannel} = input
  return {
    controller,
    playbackUrl,
    debouncedStreamUrl,
    epgTitle: useEpgTitle(input.homeTheme, entry),
    livePreviewUrl: isPreviewOn
      ? pickNativeLivePreviewUrl(
          resolveNativePlaybackTransports(readStreamKey(previewChannel), {apiBase, channel: previewChannel}),
        )
      : '',
  }
}

const isLiveSection = (section: HomeSection) => section === 'live' || section === 'radio'

function pickSectionEntry(input: PlaybackWiringInput): CatalogChannel | null {
  if (input.homeSection === 'movie') return input.selectedMovieChannel
  if (input.homeSection === 'series') return input.selectedSeriesChannel
  return isLiveSection(input.homeSection) ? input.playbackChannel : null
}

/** Whoever steps quickly through episodes opens only the last. All else plays without delay. */
function useEpisodeDebounce(pendingUrl: string, homeSection: HomeSection, delayMs: number): string {
  const episodeUrl = homeSection === 'series' ? pendingUrl : ''
  const [settledUrl, setSettledUrl] = useState(episodeUrl)
  const mustWait = episodeUrl !== '' && settledUrl !== '' && episodeUrl !== settledUrl
  if (!mustWait && settledUrl !== episodeUrl) setSettledUrl(episodeUrl)

  useEffect(() => {
    if (!mustWait) return
    const timer = setTimeout(() => setSettledUrl(episodeUrl), delayMs)
    return () => clearTimeout(timer)
  }, [mustWait, episodeUrl, delayMs])
  return mustWait ? settledUrl : pendingUrl
}

function readStreamHeaders(streamUrl: string, entry: CatalogChannel | null) {
  if (!streamUrl) return {streamReferrer: '', streamUserAgent: ''}
  const playbackTransport = entry?.playbackTransport?.trim() || undefined
  return {...inferStreamTransportHeaders(streamUrl, entry), playbackTransport}
}

type TimedEntry = {
  _continueDurationMs?: unknown
  durationMillis?: unknown
  runtime?: unknown
  tmdbRuntime?: unknown
}

/** A film's length as the catalog or the watch history tells it; 0 when neither does. */
function readCatalogDurationSec(homeSection: HomeSection, entry: CatalogChannel | null): number {
  if (!entry || (homeSection !== 'movie' && homeSection !== 'series')) return 0
  const {_continueDurationMs, durationMillis, runtime, tmdbRuntime} = entry as TimedEntry
  const millis = Number(_continueDurationMs || durationMillis)
  if (millis > 60_000) return millis / 1000
  const minutes = Number(runtime || tmdbRuntime)
  return minutes > 1 ? minutes * 60 : 0
}

/** What is on air, looked up again while the entry plays: programmes end before viewers leave. */
function useEpgTitle({epgPrograms}: HomeTheme, entry: CatalogChannel | null): string {
  const [now, setNow] = useState(() => Date.now())
  const isPlaying = entry !== null
  useEffect(() => {
    if (!isPlaying) return
    setNow(Date.now())
    const timer = setInterval(() => setNow(Date.now()), 30_000)
    return () => clearInterval(timer)
  }, [isPlaying])
  return (entry && pickCurrentEpgTitle(epgPrograms, entry.tvgId, entry.name, now)) || ''
}
