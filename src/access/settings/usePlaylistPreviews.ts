import {useEffect, useState} from 'react'
import {getPersonalPlaylistPreviewForUrl} from '../../catalog/personalPlaylistCache'
import type {PersonalPlaylistSummary} from '../../catalog/personalPlaylistSummary'
import {useI18n} from '../../ui/LanguageProvider'
import {waitForIdleTask} from '../../ui/scheduleIdleTask'
import {explainFailure} from '../explainFailure'

type Previews = {urls: string[]; byUrl: Map<string, PersonalPlaylistSummary>; error: string}

/** Reading a list that isn't in memory takes a slow device long. */
const MOST_PREVIEWS = 2

/** What the first lists hold, as far as it is known without a download. */
export function usePlaylistPreviews(urls: string[], isShown: boolean) {
  const {t} = useI18n()
  const [previews, setPreviews] = useState<Previews | null>(null)
  const previewFailed = t('tv.settings.playlistPreviewFailed')

  useEffect(() => {
    if (!isShown || urls.length === 0) return
    let isAbandoned = false
    const byUrl: Previews['byUrl'] = new Map()
    void explainFailure(async () => {
      await waitForIdleTask(120)
      const read = async (url: string) => {
        const summary = await getPersonalPlaylistPreviewForUrl(url)
        if (summary) byUrl.set(url, summary)
      }
      await Promise.all(urls.slice(0, MOST_PREVIEWS).map(read))
    }, previewFailed).then(failure => {
      if (!isAbandoned) setPreviews({urls, byUrl, error: failure && previewFailed})
    })
    return () => {
      isAbandoned = true
    }
  }, [urls, isShown, previewFailed])

  const isCurrent = isShown && previews?.urls === urls
  return {
    isLoading: isShown && !isCurrent,
    error: isCurrent ? previews.error : '',
    get: (url: string) => (isCurrent ? previews.byUrl.get(url) : undefined),
  }
}
