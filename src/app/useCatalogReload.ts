import {useRef, useState} from 'react'

const LONGEST_MS = 90_000

/** Fetches the catalog anew, once at a time; a backend that never answers ends the wait too. */
export function useCatalogReload(refresh: () => Promise<void>) {
  const running = useRef<Promise<void>>(undefined)
  const [pullRefreshing, setPullRefreshing] = useState(false)

  const reload = async () => {
    setPullRefreshing(true)
    let timer: ReturnType<typeof setTimeout> | undefined
    const tooLong = new Promise<void>(resolve => {
      timer = setTimeout(resolve, LONGEST_MS)
    })
    await Promise.race([refresh().catch(() => {}), tooLong])
    clearTimeout(timer)
    running.current = undefined
    setPullRefreshing(false)
  }
  const onPullRefresh = () => {
    if (!running.current) running.current = reload()
    return running.current
  }
  return {pullRefreshing, onPullRefresh}
}
