import {foldText} from '../config/foldText'
import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import {readStreamUrl, type StreamEntry} from './channelStreamKey'
import {detachText} from './detachText'
import {SPELLED_MARK} from './episodeMarks'
import {isVideoFileUrl, looksLikeLinearStreamUrl, readKindOfUrl} from './streamUrlKinds'

/** What classification reads of an entry; any of it may be missing. */
type ClassifiableEntry = StreamEntry &
  Partial<Pick<CatalogChannel, 'streamType' | 'groupTitle'>> & {name?: string | null}

type MaybeText = string | null | undefined

const DIGIT = /\d/
const EPISODE_CODE = /^s\d+e\d+|\b\d{1,2}x\d{2,3}\b/i
const FOLDED_EPISODE_CODE = /\b(?:temporada|season|episodio|episode)\s*\d|\bcap\.\s*\d{1,3}\b/
/** Folding is dear: what stands right before the number rules most names out. */
const MAYBE_FOLDED_EPISODE_CODE = /(?:d\D{1,4}|s\D{2,4}|\.)\s*\d/i
const EPISODE_WORD = /\b(?:temporada|season|episodio|episode)\s*\d/
const CHAPTER = /\b(?:capitulo|chapter)\s*\d+\b/

export function looksLikeEpisodeName(name: MaybeText): boolean {
  if (!name || !DIGIT.test(name)) return false
  const trimmed = name.trim()
  if (SPELLED_MARK.test(trimmed) || EPISODE_CODE.test(trimmed)) return true
  return MAYBE_FOLDED_EPISODE_CODE.test(trimmed) && FOLDED_EPISODE_CODE.test(foldText(trimmed))
}

const ENDS_WITH_YEAR = /(?:\(\s*(?:19|20)\d{2}\s*\)|\b(?:19|20)\d{2})$/

export function looksLikeYearEndingTitle(name: MaybeText): boolean {
  const trimmed = name?.trim() ?? ''
  return ENDS_WITH_YEAR.test(trimmed) && !looksLikeEpisodeName(trimmed)
}

const SERIES_GROUP_WORD =
  /\b(?:series?|temporadas?|novelas?|doramas?|tv\s*shows?|episodios?|capitulos?)\b|^shows?\b|[|\-_/]\s*series?|series?\s*[|\-_/]/

const MOVIE_GROUP_WORD = /\b(?:peliculas?|pelis?|movies?|films?|filmografia|filmoteca|videoclub|cinerama)\b/
const ON_DEMAND_WORD = /\bvod\b|\bv\.o\.d\.|\b(?:video\s*)?on\s*demand\b/
const PREMIERE_WORD = /\b(?:estrenos?|hollywood|box\s*office)\b/
const CINEMA_START = /^(?:cine|cinema)(?:[\s|\-_/]|$)/
const SERIES_WORD = /\bseries?\b/
const LINEAR_WORD = /\b(?:canal|tv|en\s*vivo|live|24|series?)\b/

const SHARED_GENRE_WORD =
  /\b(?:accion|action|aventuras?|adventures?|comedia|comedy|terror|horror|drama|thriller|suspenso|fantasia|fantasy|ciencia\s*ficcion|sci-?fi|western|romance|belico|guerra|wars?|musical|crimen|misterio|mystery|anime|animacion|animation|clasicos?|classics?|independientes?|documentales|documentaries|familia|family|kids|infantil|superheroes?|marvel|coleccion|collection|4k|uhd)\b/
const NO_SHARED_GENRE_WORD =
  /\b(?:deportes?|sports?|noticias?|news|musica|music|religio|xx+|adultos?|24\s*h|en\s*vivo|live\s*tv)\b/

const RADIO = /radio|fm|emisora/i

type GroupTraits = {series: boolean; strongMovie: boolean; sharedGenre: boolean; radio: boolean}

const NO_GROUP: GroupTraits = {series: false, strongMovie: false, sharedGenre: false, radio: false}
const GROUPS_REMEMBERED = 4000
let traitsByGroup = new Map<string, GroupTraits>()

/** A catalog of 50,000 entries has some dozens of groups: each is looked at once. */
function readGroup(group: MaybeText): GroupTraits {
  if (!group) return NO_GROUP
  const known = traitsByGroup.get(group)
  if (known) return known

  const folded = foldText(group)
  const series = SERIES_GROUP_WORD.test(folded)
  const strongMovie = !series && isStrongMovieGroup(folded)
  const sharedGenre =
    !series && !strongMovie && SHARED_GENRE_WORD.test(folded) && !NO_SHARED_GENRE_WORD.test(folded)
  const traits = {series, strongMovie, sharedGenre, radio: RADIO.test(group)}
  if (traitsByGroup.size >= GROUPS_REMEMBERED) traitsByGroup = new Map()
  traitsByGroup.set(detachText(group), traits)
  return traits
}

function isStrongMovieGroup(folded: string): boolean {
  if (MOVIE_GROUP_WORD.test(folded)) return true
  if (ON_DEMAND_WORD.test(folded) && !SERIES_WORD.test(folded)) return true
  return (PREMIERE_WORD.test(folded) || CINEMA_START.test(folded)) && !LINEAR_WORD.test(folded)
}

export function inferContentCategory(
  name?: MaybeText,
  streamType?: MaybeText,
  entry?: ClassifiableEntry | null,
): ContentKind {
  const url = readStreamUrl(entry)
  const kindOfUrl = readKindOfUrl(url)
  if (kindOfUrl) return kindOfUrl

  const title = (name || entry?.name || '').trim()
  const type = (streamType || entry?.streamType || '').toLowerCase()
  const group = readGroup(entry?.groupTitle)

  if (looksLikeEpisodeName(title)) return 'series'
  const endsWithYear = ENDS_WITH_YEAR.test(title)
  if (group.series && !endsWithYear) return 'series'

  if (type.includes('series') || type.includes('tvshow')) {
    if (endsWithYear || group.strongMovie || namesChapter(title)) return 'movie'
    return looksLikeLinearStreamUrl(url) ? 'live' : 'series'
  }

  if (isVideoFileUrl(url)) return group.series ? 'series' : 'movie'
  if (group.strongMovie || endsWithYear || group.sharedGenre) return 'movie'
  if (!entry?.groupTitle?.trim() && namesChapter(title)) return 'movie'
  if (type.includes('movie')) return 'movie'
  if (type.includes('radio')) return 'radio'
  if (type.includes('live')) return 'live'

  if (group.radio || RADIO.test(title)) return 'radio'
  if (looksLikeLinearStreamUrl(url)) return 'live'
  return EPISODE_WORD.test(foldText(`${title} ${entry?.groupTitle ?? ''}`)) ? 'series' : 'live'
}

function namesChapter(title: string): boolean {
  return DIGIT.test(title) && CHAPTER.test(foldText(title))
}

/** For entries that have no kind yet. */
export function detectPlaylistStreamKind(entry: ClassifiableEntry): ContentKind {
  return inferContentCategory(entry.name, entry.streamType, entry)
}

const KINDS = new Set<string>(['live', 'movie', 'series', 'radio'])

/**
 * The one rule for what an entry is: its stored kind when it has one, else what it looks like. Some lists call all they
 * have live; then a film's address knows better, and without an address its name.
 */
export function resolveCatalogEntryKind(entry: ClassifiableEntry): ContentKind {
  const kind = readStoredKind(entry.streamType)
  const isFilmCalledLive = kind === 'live' && !hasLinearUrl(entry) && isExplicitVodMovieOrSeries(entry)
  return kind && !isFilmCalledLive ? kind : inferContentCategory(entry.name, entry.streamType, entry)
}

function readStoredKind(stored: MaybeText): ContentKind | undefined {
  if (!stored || KINDS.has(stored)) return (stored as ContentKind) || undefined
  const trimmed = stored.trim().toLowerCase()
  return KINDS.has(trimmed) ? (trimmed as ContentKind) : undefined
}

function hasLinearUrl(entry: ClassifiableEntry) {
  const url = readStreamUrl(entry)
  if (!url || isVideoFileUrl(url)) return false
  const kind = readKindOfUrl(url)
  return kind !== 'movie' && kind !== 'series'
}

/** A movie or an episode without a doubt, whatever kind is stored for it. */
export function isExplicitVodMovieOrSeries(entry: ClassifiableEntry | null | undefined): boolean {
  if (!entry) return false
  const type = (entry.streamType ?? '').toLowerCase()
  const url = readStreamUrl(entry)
  if (/\/live\/|type=live/i.test(url)) return false
  const kindOfUrl = readKindOfUrl(url)
  if (kindOfUrl === 'movie' || kindOfUrl === 'series' || type.includes('movie')) return true

  const group = readGroup(entry.groupTitle)
  if (looksLikeEpisodeName(entry.name) || group.series || isVideoFileUrl(url)) return true
  if (group.strongMovie || group.sharedGenre || looksLikeYearEndingTitle(entry.name)) return true
  if (type.includes('series') || type.includes('tvshow')) return !looksLikeLinearStreamUrl(url)
  return /temporada|episodio|episode|season/i.test(`${entry.name ?? ''} ${entry.groupTitle ?? ''}`)
}
