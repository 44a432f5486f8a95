/*
 * Finds films and series at TMDB by their cleaned title and keeps the answers in memory under kind
 * and name. Art needs one search: callers for the same title share a look-up, only a few run at
 * once, and listeners of the store hear of new pictures. Details need a search and then a request
 * by id; they are neither queued nor shared. Failed details are simply not kept, while failed art
 * counts as "no picture" for some minutes. Without a key or an origin neither path sends a
 * request.
 */
import {readBuildSetting} from '../config/buildSettings'
import {fetchWithTimeout, readTextWithTimeout} from '../config/fetchWithTimeout'
import {readUptime} from '../platform/readUptime'
import {cleanTitle} from './cleanTitle'

export type TitleKind = 'movie' | 'series'

/** Empty texts where the service has no picture. */
export type TitleArt = {poster: string; backdrop: string}

export type TitleMetadata = {
  tmdbId: number
  title: string
  overview: string
  backdropUrl: string
  posterUrl: string
  releaseDate: string
  releaseYear: string
  /** In minutes; 0 when unknown. */
  runtime: number
  voteAverage: number
  cast: {id: number; name: string; character: string}[]
  directors: string[]
}

type Person = {id: number; name?: string; character?: string; job?: string}

/** A film has a title and a release date where a series has a name and its first evening. */
type ServiceTitle = {
  id?: number
  title?: string
  name?: string
  overview?: string
  poster_path?: string | null
  backdrop_path?: string | null
  release_date?: string
  first_air_date?: string
  runtime?: number
  episode_run_time?: number[]
  vote_average?: number
  created_by?: Person[]
  credits?: {cast?: Person[]; crew?: Person[]}
}

const API_KEY = readBuildSetting('TMDB_API_KEY')
const API_ORIGIN = readBuildSetting('TMDB_API_BASE')
const IMAGE_ORIGIN = readBuildSetting('TMDB_IMAGE_BASE')
export const TMDB_IMAGE_ORIGINAL = `${IMAGE_ORIGIN}/t/p/original`
export const TMDB_IMAGE_POSTER = `${IMAGE_ORIGIN}/t/p/w500`
export const TMDB_IMAGE_BACKDROP = `${IMAGE_ORIGIN}/t/p/w780`

const LANGUAGE = 'es-MX'
/**
 * Cards come into view again and again; this keeps a service that is away from being asked each
 * time.
 */
const FORGET_FAILURE_MS = 5 * 60_000
const MOST_ART_REQUESTS = 3
const SERVICE_KIND = {movie: 'movie', series: 'tv'}
const NO_ART: TitleArt = {poster: '', backdrop: ''}

/**
 * The image origin doesn't count here: without it look-ups still run, but their picture addresses
 * come out empty.
 */
const hasService = API_KEY !== '' && API_ORIGIN !== ''

/**
 * The path brings its own leading slash, so "/faro.png" is simply put behind the size's address. A
 * missing or blank path gives an empty text, not a broken address.
 */
export function imageUrl(path: string | null | undefined, size = TMDB_IMAGE_ORIGINAL): string {
  const name = path?.trim()
  return name && IMAGE_ORIGIN ? size + name : ''
}

export async function fetchTmdbJson<Answer>(
  path: string,
  parameters: Record<string, string | number>,
  signal?: AbortSignal,
): Promise<Answer> {
  const query = new URLSearchParams({api_key: API_KEY, language: LANGUAGE})
  // Only empty texts are left out; a 0 is sent. A parameter named like one of the two defaults
  // replaces it.
  for (const [name, value] of Object.entries(parameters)) if (value !== '') query.set(name, String(value))
  const response = await fetchWithTimeout(`${API_ORIGIN}/3${path}?${query}`, {signal})
  // The body is read before the status is looked at, because the error quotes its first 120
  // characters. A body that isn't JSON rejects as well, even with a good status.
  const text = await readTextWithTimeout(response)
  if (response.ok) return JSON.parse(text)
  throw new Error(`TMDB ${response.status}: ${text.slice(0, 120)}`)
}

async function findTitle(kind: TitleKind, query: string, signal?: AbortSignal) {
  const parameters = {query, include_adult: 'false', page: 1}
  const path = `/search/${SERVICE_KIND[kind]}`
  const {results} = await fetchTmdbJson<{results?: ServiceTitle[]}>(path, parameters, signal)
  // The service's first hit is taken without comparing its name. No hits and a malformed list both
  // give undefined, which callers treat as an unknown title.
  return Array.isArray(results) ? results[0] : undefined
}

// Art

type KnownArt = {art: TitleArt; until: number}

/**
 * `until` is in uptime, not in clock time: infinite for an answer, five minutes ahead for a
 * failure.
 */
const knownArt = new Map<string, KnownArt>()
const artListeners = new Set<() => void>()
/** Under way or waiting for its turn. */
const lookUps = new Map<string, Promise<void>>()
const waitingForTurn: (() => void)[] = []
let artRequests = 0

/**
 * Made for useSyncExternalStore: `read` has to return the same object until something changes,
 * hence the stored art or the one shared NO_ART. A fresh object on each call would make React
 * render without end.
 */
export const titleArtStore = {
  read: (kind: TitleKind, title: string): TitleArt =>
    knownArt.get(toKey(kind, cleanTitle(title)))?.art ?? NO_ART,
  subscribe: (listener: () => void) => {
    artListeners.add(listener)
    return () => {
      artListeners.delete(listener)
    }
  },
}

export const fetchMovieArtByTitle = (title: string, signal?: AbortSignal) => fetchArt('movie', title, signal)
export const fetchSeriesArtByTitle = (title: string, signal?: AbortSignal) =>
  fetchArt('series', title, signal)

/** Fails only when the caller called it off; a title without art and a service that is away give none. */
async function fetchArt(kind: TitleKind, title: string, signal?: AbortSignal): Promise<TitleArt> {
  const name = cleanTitle(title)
  if (!name || !hasService) return NO_ART
  const key = toKey(kind, name)
  // A title never asked for counts as 0 and so as unknown; a failure becomes unknown again once
  // its time is over.
  const isKnown = () => (knownArt.get(key)?.until ?? 0) > readUptime()
  // Who waited for somebody else's look-up asks again when that one was called off.
  while (!isKnown()) {
    // Checked before each round, so a caller who left while waiting doesn't start a look-up of its
    // own. Art that is already known is returned even to one who called it off.
    if (signal?.aborted) throw new Error('aborted')
    const lookUp = lookUps.get(key) ?? lookUpArt(kind, name, key, signal)
    // Nothing is awaited between reading and setting the map, so two callers can't both start. The
    // look-up always waits at least once in takeTurn, so its own delete comes after this set;
    // otherwise a finished promise would stay here and the loop would spin on it.
    lookUps.set(key, lookUp)
    await lookUp
  }
  return knownArt.get(key)?.art ?? NO_ART
}

async function lookUpArt(kind: TitleKind, name: string, key: string, signal?: AbortSignal) {
  await takeTurn()
  try {
    // The caller may have left while this stood in the queue. Nothing is stored then, and
    // `finally` still passes the place on.
    if (signal?.aborted) return
    const found = await findTitle(kind, name, signal)
    const art = {
      poster: imageUrl(found?.poster_path, TMDB_IMAGE_POSTER),
      backdrop: imageUrl(found?.backdrop_path, TMDB_IMAGE_BACKDROP),
    }
    // Also reached when the search found nothing: empty art is then remembered for good.
    knownArt.set(key, {art, until: Number.POSITIVE_INFINITY})
    // Listeners aren't told of failures: the store gave NO_ART before and gives it still.
    for (const listener of artListeners) listener()
  } catch {
    // Calling off isn't a failure of the service. With nothing stored, others who waited for this
    // look-up find the title unknown and ask themselves.
    if (!signal?.aborted) knownArt.set(key, {art: NO_ART, until: readUptime() + FORGET_FAILURE_MS})
  } finally {
    // Has to happen before the promise resolves, or waiting callers would pick up this same
    // finished look-up again.
    lookUps.delete(key)
    endTurn()
  }
}

async function takeTurn() {
  // One who waits doesn't count itself: it inherits the count of the one that wakes it.
  if (artRequests < MOST_ART_REQUESTS) artRequests++
  else await new Promise<void>(resolve => waitingForTurn.push(resolve))
}

/** The next one takes the place over. */
function endTurn() {
  // With three running and one waiting, the end of one wakes the fourth and the count stays 3. It
  // falls only when nobody waits; lowering it on a handover would let too many run at once.
  const next = waitingForTurn.shift()
  if (next) next()
  else artRequests--
}

function toKey(kind: TitleKind, name: string) {
  // The kind is part of the key, since a film and a series may share a name.
  return `${kind}:${name.toLowerCase()}`
}

// Details

/** Null for a title that the service doesn't know. */
const knownDetails = new Map<string, TitleMetadata | null>()

/** Undefined for a title that wasn't asked for, or whose answer failed. */
export const readTitleMetadata = (kind: TitleKind, title: string): TitleMetadata | null | undefined =>
  hasService ? knownDetails.get(toKey(kind, cleanTitle(title))) : null

export const fetchMovieDetailsByTitle = (title: string, signal?: AbortSignal) =>
  fetchDetails('movie', title, signal)
export const fetchSeriesDetailsByTitle = (title: string, signal?: AbortSignal) =>
  fetchDetails('series', title, signal)

async function fetchDetails(
  kind: TitleKind,
  title: string,
  signal?: AbortSignal,
): Promise<TitleMetadata | null> {
  const name = cleanTitle(title)
  if (!name || !hasService) return null
  const key = toKey(kind, name)
  let details = knownDetails.get(key)
  // Null is a remembered answer and isn't asked for again; only undefined leads to the service.
  if (details === undefined) {
    // If this or the next request rejects, the line that stores is never reached, so a later call
    // tries afresh. Two calls at the same time each send their own requests.
    const found = await findTitle(kind, name, signal)
    details = found?.id ? readDetails(await askDetails(kind, found.id, signal), found, name) : null
    knownDetails.set(key, details)
  }
  return details
}

function askDetails(kind: TitleKind, id: number, signal?: AbortSignal) {
  // The credits are appended to the same answer, which saves a second request for cast and
  // directors.
  const path = `/${SERVICE_KIND[kind]}/${id}`
  return fetchTmdbJson<ServiceTitle>(path, {append_to_response: 'credits'}, signal)
}

function readDetails(details: ServiceTitle, found: ServiceTitle, name: string): TitleMetadata {
  // A series has no release_date and falls through to its first evening. "2011-05-03" gives the
  // year "2011"; no date at all gives two empty texts.
  const releaseDate = (details.release_date ?? details.first_air_date ?? '').trim()
  const directors = (details.credits?.crew ?? []).filter(({job}) => job?.toLowerCase() === 'director')
  // Creators stand before directors, so they survive the cut. An answer that carries this list,
  // even an empty one, may give four names, any other three.
  const creators = details.created_by ?? []
  return {
    tmdbId: details.id ?? found.id ?? 0,
    title: details.title || details.name || found.title || found.name || name,
    overview: details.overview?.trim() ?? '',
    backdropUrl: imageUrl(details.backdrop_path),
    posterUrl: imageUrl(details.poster_path),
    releaseDate,
    releaseYear: releaseDate.slice(0, 4),
    runtime: details.runtime ?? details.episode_run_time?.[0] ?? 0,
    voteAverage: details.vote_average ?? 0,
    cast: (details.credits?.cast ?? [])
      .slice(0, 10)
      .map(person => ({id: person.id, name: person.name ?? '', character: person.character ?? ''})),
    directors: [...creators, ...directors]
      .map(person => person.name ?? '')
      .filter(Boolean)
      .slice(0, details.created_by ? 4 : 3),
  }
}
