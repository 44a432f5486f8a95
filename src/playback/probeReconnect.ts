import {stripTrailingSlashes} from '../config/normalizeApiBase'
import {connectivityUrl, probe} from '../config/useNetworkOnline'

/** Tells once when the network is back after it was seen to be away. Answers the function that ends the asking. */
export function probeReconnect(apiBase: string, onReturn: () => void): () => void {
  const base = stripTrailingSlashes(apiBase)
  let hasFailed = false
  let isStopped = false
  const ask = async () => {
    const isReachable = await (base
      ? probe(`${base}/health`, 'cors', 2800)
      : probe(connectivityUrl, 'no-cors', 2800))
    if (isStopped) return
    if (!isReachable) hasFailed = true
    else if (hasFailed) onReturn()
  }
  const timer = setInterval(ask, 2000)
  const stop = () => {
    isStopped = true
    clearInterval(timer)
  }
  void ask()
  return stop
}
