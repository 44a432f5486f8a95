import {useRef, useState} from 'react'
import {withTimeout} from '../platform/withTimeout'

const LONGEST_MS = 90_000

/** Fetches the catalog anew, once at a time; a backend that never answers ends the wait too. */
export function useCatalogReload(refresh: () => Promise<void>) {
  const running = useRef<Promise<void>>(undefined)
  const [pullRefreshing, setPullRefreshing] = useState(false)

  const reload = async () => {
    setPullRefreshing(true)
    await withTimeout(refresh(), LONGEST_MS).catch(() => {})
    running.current = undefined
    setPullRefreshing(false)
  }
  const onPullRefresh = () => {
    if (!running.current) running.current = reload()
    return running.current
  }
  return {pullRefreshing, onPullRefresh}
}
