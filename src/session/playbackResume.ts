import {keyValueStore} from '../platform/keyValueStore'
import {isRecord} from '../theme/readValue'
import {claimViewerRecord, keepViewerRecord} from './viewerRecord'

/** Where the viewer was when the app ended. */
export type TvPlaybackResume = {
  homeSection: 'live' | 'radio' | 'movie' | 'series'
  /** Position of the playing channel in its list; -1 for none. */
  livePlaybackIndex: number
  listSelIndex: number
  /** Stream URLs of the selected movie and episode. */
  movieKey: string
  seriesKey: string
  /** How far the playing one had come; 0 when it showed nothing yet. */
  positionMillis: number
  durationMillis: number
}

const BASE_KEY = 'tovix_tv_playback_resume_v1'
const VALID_FOR_MS = 604_800_000
const sections = ['live', 'radio', 'movie', 'series']

export function saveTvPlaybackResume(
  viewer: string,
  resume: Omit<TvPlaybackResume, 'homeSection'> & {homeSection: string},
): void {
  const homeSection = resume.homeSection.trim()
  if (!sections.includes(homeSection)) return
  const {livePlaybackIndex, listSelIndex, movieKey, seriesKey, positionMillis, durationMillis} = resume
  const record = {
    v: 1,
    at: Date.now(),
    homeSection,
    livePlaybackIndex: Number(livePlaybackIndex),
    listSelIndex: Number(listSelIndex),
    movieKey: movieKey.trim(),
    seriesKey: seriesKey.trim(),
    positionMillis,
    durationMillis,
  }
  keepViewerRecord(claimViewerRecord(BASE_KEY, viewer), record)
}

export function loadTvPlaybackResume(viewer: string): TvPlaybackResume | null {
  try {
    const stored: unknown = JSON.parse(keyValueStore.get(claimViewerRecord(BASE_KEY, viewer)) || 'null')
    if (!isRecord(stored)) return null
    // biome-ignore lint/plugin: a box that has lost its time begins in 1970, and what it kept lies ahead
    if (Date.now() - (Number(stored.at) || 0) > VALID_FOR_MS) return null
    const homeSection = String(stored.homeSection ?? '').trim()
    if (!sections.includes(homeSection)) return null
    return {
      homeSection: homeSection as TvPlaybackResume['homeSection'],
      livePlaybackIndex: readNumber(stored.livePlaybackIndex, -1),
      listSelIndex: readNumber(stored.listSelIndex, 0),
      movieKey: String(stored.movieKey ?? '').trim(),
      seriesKey: String(stored.seriesKey ?? '').trim(),
      positionMillis: readNumber(stored.positionMillis, 0),
      durationMillis: readNumber(stored.durationMillis, 0),
    }
  } catch {
    return null
  }
}

function readNumber(value: unknown, fallback: number) {
  return typeof value === 'number' && Number.isFinite(value) ? value : fallback
}
