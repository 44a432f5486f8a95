import {useEffect, useEffectEvent, useState} from 'react'
import {listenToForeground, listenToNetworkReturn} from '../platform/appState'
import {readBuildSetting} from './buildSettings'
import {fetchWithTimeout} from './fetchWithTimeout'
import {stripTrailingSlashes} from './normalizeApiBase'

const CHECK_INTERVAL_MS = 8000
const FAILURES_BEFORE_OFFLINE = 3

export const connectivityUrl =
  readBuildSetting('TOVIX_CONNECTIVITY_URL') || 'https://www.gstatic.com/generate_204'

/** Turns false only after three checks in a row found neither the backend nor the internet. */
export function useNetworkOnline(apiBase = ''): boolean {
  const [isOnline, setIsOnline] = useState(true)
  const isReachable = useEffectEvent(() => isNetworkReachable(apiBase))

  useEffect(() => {
    let isStopped = false
    let failures = 0
    const check = async () => {
      const reached = await isReachable()
      if (isStopped) return
      failures = reached ? 0 : failures + 1
      if (reached) setIsOnline(true)
      else if (failures >= FAILURES_BEFORE_OFFLINE) setIsOnline(false)
    }
    void check()
    const timer = setInterval(check, CHECK_INTERVAL_MS)
    const stopListening = listenToForeground(isForeground => {
      if (isForeground) void check()
    })
    const stopNetwork = listenToNetworkReturn(check)
    return () => {
      isStopped = true
      clearInterval(timer)
      stopListening()
      stopNetwork()
    }
  }, [])

  return isOnline
}

async function isNetworkReachable(apiBase: string) {
  const base = stripTrailingSlashes(apiBase)
  return (base !== '' && (await probe(`${base}/health`))) || probe(connectivityUrl, 'no-cors')
}

/** A public endpoint doesn't let a page read its answer; that it answers is enough. */
export async function probe(url: string, mode: RequestMode = 'cors', timeoutMs = 3200) {
  const asking = new AbortController()
  try {
    const options = {cache: 'no-store', mode, signal: asking.signal} as const
    const {type, status} = await fetchWithTimeout(url, options, timeoutMs)
    return type === 'opaque' || (status >= 200 && status < 500)
  } catch {
    return false
  } finally {
    // A browser keeps each answer that nobody reads, and after a day or two of checks refuses every request.
    asking.abort()
  }
}
