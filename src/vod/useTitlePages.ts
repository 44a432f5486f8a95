import {useState} from 'react'
import {channelStreamKey} from '../catalog/channelStreamKey'
import type {CatalogChannel} from '../theme/catalogTypes'

/** The grid of one genre, or of all titles with the search ready. */
export type OpenGrid = {genre: string; title: string; isSearch: boolean}

export type TitlePages<Details> = ReturnType<typeof useTitlePages<Details>>

/**
 * What lies over a section's rails: a genre's grid, and over that the details of a title. Both stay open behind the
 * player, so that leaving it leads back to them.
 */
export function useTitlePages<Details>(selected: CatalogChannel | null) {
  const [grid, setGrid] = useState<OpenGrid | null>(null)
  const [details, setDetails] = useState<Details | null>(null)
  const [lastPlayed, setLastPlayed] = useState('')
  const playing = channelStreamKey(selected)
  if (playing && playing !== lastPlayed) setLastPlayed(playing)

  return {
    isPlaying: selected !== null,
    grid,
    openGrid: setGrid,
    closeGrid: () => setGrid(null),
    details,
    openDetails: (next: Details) => {
      setLastPlayed('')
      setDetails(next)
    },
    /** Of what plays: they show when the player is left, at this episode. */
    openDetailsBehind: setDetails,
    closeDetails: () => setDetails(null),
    /** What played since the details opened, by its stream: they are back from the player, at this episode. */
    lastPlayed,
  }
}
