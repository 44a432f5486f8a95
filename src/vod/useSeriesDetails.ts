import {useEffect, useState} from 'react'
import {fetchCompanySeriesEpisodes} from '../catalog/fetchCompanySeriesEpisodes'
import type {CatalogChannel} from '../theme/catalogTypes'
import {type SeriesDetails, showSeries, type TitleDetails} from './seriesDetails'

type FullList = {series: SeriesDetails | null; episodes: CatalogChannel[]}

/**
 * The page of the open series, with the backend's list of episodes once that is there and longer than the catalog's.
 * A list that comes while the player covers the page is there when the same series comes back.
 */
export function useSeriesDetails(open: SeriesDetails | null, companyKey: string): TitleDetails | null {
  const [lastOpen, setLastOpen] = useState(open)
  const [full, setFull] = useState<FullList>({series: null, episodes: []})
  if (open && open !== lastOpen) setLastOpen(open)

  useEffect(() => {
    if (!lastOpen) return
    let isLatest = true
    void fetchCompanySeriesEpisodes(companyKey, lastOpen.title).then(episodes => {
      if (isLatest) setFull({series: lastOpen, episodes})
    })
    return () => {
      isLatest = false
    }
  }, [lastOpen, companyKey])

  if (!open) return null
  const isLonger = full.series === open && full.episodes.length > open.episodes.length
  return showSeries(open, isLonger ? full.episodes : open.episodes)
}
