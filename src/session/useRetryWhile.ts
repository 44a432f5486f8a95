import {useEffect, useEffectEvent} from 'react'
import {listenToForeground, listenToNetworkReturn} from '../platform/appState'
import {readUptime} from '../platform/readUptime'

export const RETRY_INTERVAL_MS = 15_000

/** How often a viewer whom the company keeps out is told whether they may come in by now. */
export const CLOSED_CHECK_MS = 60_000

/** Coming back to the app after that long is a start of its own: what a company changes is asked about again. */
export const LONG_SLEEP_MS = 3_600_000

/**
 * Tries again while something couldn't be had: when the network or the app comes back, and every 15 seconds. Where
 * the waits are longer, the app's return only makes up for a try that was due meanwhile.
 * `isMissing` is false while a try runs, so that a slow one isn't cut off by the next.
 */
export function useRetryWhile(isMissing: boolean, retry: () => void, waitMs = RETRY_INTERVAL_MS): void {
  const retryNow = useEffectEvent(retry)

  useEffect(() => {
    if (isMissing) return listenToNetworkReturn(() => retryNow())
  }, [isMissing])

  useEffect(() => {
    if (!isMissing) return
    const dueAt = waitMs > RETRY_INTERVAL_MS ? readUptime() + waitMs : 0
    const timer = setInterval(() => retryNow(), waitMs)
    const stopForeground = listenToForeground(isForeground => {
      if (isForeground && readUptime() >= dueAt) retryNow()
    })
    return () => {
      clearInterval(timer)
      stopForeground()
    }
  }, [isMissing, waitMs])
}
