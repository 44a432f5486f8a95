import {useEffect, useEffectEvent} from 'react'
import {extractSeriesBaseTitle} from '../catalog/extractSeriesBaseTitle'
import type {PlaybackPositionStore} from '../playback/playbackController.types'
import type {ContentKind} from '../theme/catalogTypes'
import {reportWatchProgress} from './reportWatchProgress'
import {getOrCreateTvDeviceId} from './tvDevice'
import {isPositionOf} from './useContinueWatching'

type WatchProgressInput = {
  /** The viewer is let in to the company's home, and this is no preview. */
  isActive: boolean
  companyKey: string
  tvJwt: string
  homeSection: string
  /** The playing entry's stream URL, after the root screen's short delay. */
  debouncedStreamUrl: string
  /** The programme on air. */
  epgTitle: string
  movieName: string
  seriesName: string
  liveName: string
  positionStore: PlaybackPositionStore
}

const REPORT_INTERVAL_MS = 45_000
const kinds = ['movie', 'series', 'live', 'radio']

/** Tells the backend every 45 seconds what plays and how far it has come. */
export function useWatchProgressReport(input: WatchProgressInput): void {
  const report = useEffectEvent(async () => {
    const {homeSection, companyKey, tvJwt} = input
    const streamUrl = input.debouncedStreamUrl.trim()
    const position = input.positionStore.getSnapshot()
    if (!input.isActive || !companyKey || !kinds.includes(homeSection)) return
    if (!isPositionOf(position, streamUrl)) return

    const positionSec = Math.floor(position.positionMillis / 1000)
    const durationSec = position.durationMillis > 1000 ? Math.floor(position.durationMillis / 1000) : null
    if (durationSec && positionSec / durationSec >= 0.99) return
    const title = nameContent(input)
    const deviceId = await getOrCreateTvDeviceId()
    reportWatchProgress({
      companyKey,
      deviceId,
      contentKind: homeSection as ContentKind,
      streamKey: streamUrl.slice(0, 512),
      title: title.slice(0, 512),
      positionSec,
      durationSec,
      tvJwt,
    })
  })

  useEffect(() => {
    void report()
    const timer = setInterval(() => report(), REPORT_INTERVAL_MS)
    return () => clearInterval(timer)
  }, [])
}

function nameContent({epgTitle, movieName, seriesName, liveName, homeSection}: WatchProgressInput) {
  const title = epgTitle.trim() || (movieName || seriesName || liveName).trim() || 'Contenido'
  return (homeSection === 'series' && extractSeriesBaseTitle(title)) || title
}
