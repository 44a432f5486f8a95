import {useEffect, useState} from 'react'
import {
  fetchMovieDetailsByTitle,
  fetchSeriesDetailsByTitle,
  readTitleMetadata,
  type TitleKind,
  type TitleMetadata,
} from '../catalog/titleMetadata'

const fetchDetails = {movie: fetchMovieDetailsByTitle, series: fetchSeriesDetailsByTitle}

/** Undefined while it is being asked for, null when there is none. The caller is keyed by its title. */
export function useTitleMetadata(kind: TitleKind | 'live', title: string): TitleMetadata | null | undefined {
  const [metadata, setMetadata] = useState(() =>
    kind === 'live' || !title ? null : readTitleMetadata(kind, title),
  )
  const isWanted = metadata === undefined

  useEffect(() => {
    if (!isWanted || kind === 'live') return
    const abort = new AbortController()
    const finish = (answer: TitleMetadata | null) => {
      if (!abort.signal.aborted) setMetadata(answer)
    }
    fetchDetails[kind](title, abort.signal).then(finish, () => finish(null))
    return () => abort.abort()
  }, [isWanted, kind, title])

  return metadata
}
