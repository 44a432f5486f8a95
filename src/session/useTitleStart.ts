import {useState} from 'react'
import type {CatalogChannel} from '../theme/catalogTypes'
import {readStreamKey} from './continueWatching'

type SelectedTitle = {
  homeSection: string
  selectedMovieChannel: CatalogChannel | null | undefined
  selectedSeriesChannel: CatalogChannel | null | undefined
}

export type TitleStart = ReturnType<typeof useTitleStart>

export const nowhere = {streamKey: '', positionMillis: 0, durationMillis: 0}

/** The open film or episode, and where it begins. The player has to know that before it opens the stream. */
export function useTitleStart({homeSection, selectedMovieChannel, selectedSeriesChannel}: SelectedTitle) {
  const openChannel =
    (homeSection === 'movie' && selectedMovieChannel) ||
    (homeSection === 'series' && selectedSeriesChannel) ||
    null
  const openKey = readStreamKey(openChannel)
  const [start, setStart] = useState(nowhere)
  const {positionMillis, durationMillis} = start.streamKey === openKey ? start : nowhere
  return {
    openChannel,
    openKey,
    startPositionMillis: positionMillis,
    storedDurationMillis: durationMillis,
    setStart,
  }
}
