import {useEffect, useEffectEvent} from 'react'
import {listenToForeground, listenToNetworkReturn} from '../platform/appState'

const RETRY_INTERVAL_MS = 15_000

/**
 * Tries again while something couldn't be had: when the network or the app comes back, and every 15 seconds.
 * `isMissing` is false while a try runs, so that a slow one isn't cut off by the next.
 */
export function useRetryWhile(isMissing: boolean, retry: () => void): void {
  const retryNow = useEffectEvent(retry)

  useEffect(() => {
    if (!isMissing) return
    const timer = setInterval(() => retryNow(), RETRY_INTERVAL_MS)
    const stopNetwork = listenToNetworkReturn(() => retryNow())
    const stopForeground = listenToForeground(isForeground => {
      if (isForeground) retryNow()
    })
    return () => {
      clearInterval(timer)
      stopNetwork()
      stopForeground()
    }
  }, [isMissing])
}
