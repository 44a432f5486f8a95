/*
 * Keeps two selections, each bound to its own section: a render that finds one outside that
 * section drops it. The answer of closeTitle tells the caller whether the step back was used up
 * here.
 */
import {useState} from 'react'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeSections} from './useHomeSections'

export type SelectedTitles = ReturnType<typeof useSelectedTitles>

/** The film and the episode that play in their sections. Leaving the section closes them. */
export function useSelectedTitles({
  homeSection,
  setHomeSection,
}: Pick<HomeSections, 'homeSection' | 'setHomeSection'>) {
  const [movie, setMovie] = useState<CatalogChannel | null>(null)
  const [episode, setEpisode] = useState<CatalogChannel | null>(null)
  // Set while rendering, not in an effect, so React renders again before a stale title is drawn.
  if (movie && homeSection !== 'movie') setMovie(null)
  if (episode && homeSection !== 'series') setEpisode(null)

  return {
    selectedMovieChannel: movie,
    selectedSeriesChannel: episode,
    onSelectMovieChannel: setMovie,
    onSelectSeriesChannel: setEpisode,
    openTitle: (kind: 'movie' | 'series', channel: CatalogChannel) => {
      // Section and title have to change together: a film set while another section stays open is
      // dropped by the next render.
      setHomeSection(kind)
      if (kind === 'movie') setMovie(channel)
      else setEpisode(channel)
    },
    /** False when none was open. */
    closeTitle: () => {
      if (!movie && !episode) return false
      setMovie(null)
      setEpisode(null)
      return true
    },
  }
}
