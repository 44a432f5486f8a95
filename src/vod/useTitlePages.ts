import {useState} from 'react'

/** The grid of one genre, or of all titles with the search ready. */
export type OpenGrid = {genre: string; title: string; isSearch: boolean}

export type TitlePages<Details> = ReturnType<typeof useTitlePages<Details>>

/**
 * What lies over a section's rails: a genre's grid, and over that the details of a title. Both stay open behind the
 * player, so that leaving it leads back to them.
 */
export function useTitlePages<Details>(isPlaying: boolean) {
  const [grid, setGrid] = useState<OpenGrid | null>(null)
  const [details, setDetails] = useState<Details | null>(null)
  const [hasPlayed, setHasPlayed] = useState(false)
  if (isPlaying && !hasPlayed) setHasPlayed(true)

  return {
    isPlaying,
    grid,
    openGrid: setGrid,
    closeGrid: () => setGrid(null),
    details,
    openDetails: (next: Details) => {
      setHasPlayed(false)
      setDetails(next)
    },
    closeDetails: () => setDetails(null),
    /** The details are back from the player, and needn't come in again. */
    isBack: hasPlayed,
  }
}
