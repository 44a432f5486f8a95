/*
 * Turns catalog names and metadata into the texts of a title's page: clean titles, badges,
 * runtimes, season counts and episode names. `collapse` tidies the spacing for both titles and
 * episode names. A missing value becomes an empty text, which `listTitleBadges` filters out and
 * `nameEpisode` replaces with its next choice.
 */
import {QUALITY_TAG} from '../catalog/cleanTitle'
import {removeSeasonEpisode, type SeriesEpisode, type SeriesSeason} from '../catalog/seriesEpisodes'
import type {TitleMetadata} from '../catalog/titleMetadata'

const SEPARATORS_FIRST = /^[|·\-–:—\s]+/

/** A name as people read it: what stood in brackets stays, without them. */
export function cleanDisplayTitle(name: string | null | undefined): string {
  // Both replacements leave a space, so that "Faro(2011)" reads "Faro 2011" and not "Faro2011".
  return collapse((name ?? '').replace(QUALITY_TAG, ' ').replace(/[[\]{}()]/g, ' '))
}

function collapse(text: string) {
  return text.replace(/\s{2,}/g, ' ').trim()
}

const kindNames = {movie: 'Película', series: 'Serie', live: 'Canal'}

export function listTitleBadges(
  kind: keyof typeof kindNames,
  metadata: TitleMetadata | null | undefined,
  genre: string | null | undefined,
): string[] {
  const {releaseYear = '', voteAverage = 0, runtime = 0} = metadata ?? {}
  const rating = voteAverage > 0 ? `${voteAverage.toFixed(1)} ★` : ''
  return [kindNames[kind], releaseYear, rating, formatRuntime(runtime), genre?.trim() ?? ''].filter(Boolean)
}

export function formatRuntime(minutes: number): string {
  // Written as a negation so that NaN ends here too, along with zero and negatives.
  if (!(minutes > 0)) return ''
  const whole = Math.trunc(minutes)
  return whole < 60 ? `${whole} min` : `${Math.trunc(whole / 60)}h ${whole % 60}m`
}

export function countOf(count: number, one: string, many: string): string {
  return `${count} ${count === 1 ? one : many}`
}

export function summarizeSeasons(seasons: SeriesSeason[], {season, episodes}: SeriesSeason): string {
  const counts = `${countOf(seasons.length, 'temporada', 'temporadas')} · ${countOf(episodes.length, 'episodio', 'episodios')}`
  return seasons.length > 1 ? `${counts} en T${season}` : counts
}

export type EpisodeTexts = {title: string; subtitle: string}

/** An episode without a number is called by its own name: a made-up number would be another episode's. */
export function nameEpisode(
  {entry, episode}: SeriesEpisode,
  season: number,
  seriesTitles: string[],
): EpisodeTexts {
  const name = entry.name?.trim() ?? ''
  // An empty title would match every name, so it is skipped. With "Río Negro" as the title, "río
  // negro S02E05 El puente" loses its first nine characters.
  const prefix = seriesTitles.find(title => title && name.toLowerCase().startsWith(title.toLowerCase()))
  const rest = removeSeasonEpisode(name.slice(prefix?.length ?? 0))
  // "- El puente" becomes "El puente"; hyphens further in stay.
  const ownName = collapse(collapse(rest).replace(SEPARATORS_FIRST, ''))
  const ofSeason = `Temporada ${season}`
  // Null and 0 both go on to the names below.
  if (episode) return {title: `Episodio ${episode}`, subtitle: ownName || ofSeason}
  // A number that is left says nothing without the series' name.
  const titles = [/\D/.test(ownName) ? ownName : '', name].map(cleanDisplayTitle)
  return {title: titles.find(Boolean) || 'Episodio', subtitle: ofSeason}
}
