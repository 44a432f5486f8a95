import {createContext, useContext, useState} from 'react'

/** Logos that failed. They aren't asked for again while the screen that holds the set is open. */
export const FailedCoversContext = createContext(new Set<string>())

/** The logo, or an empty text once it failed; and what to call when it fails. */
export function useCover(url: string): [string, () => void] {
  const failedCovers = useContext(FailedCoversContext)
  const [failedUrl, setFailedUrl] = useState(() => (failedCovers.has(url) ? url : ''))
  const markFailed = () => {
    failedCovers.add(url)
    setFailedUrl(url)
  }
  return [url === failedUrl ? '' : url, markFailed]
}
