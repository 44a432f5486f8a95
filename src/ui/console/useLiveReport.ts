import {useState} from 'react'
import {askFirst} from '../askFirst'
import {useServerData, useServerReload, useTellUser} from './serverData'

export const LIVE_CONNECTIONS_REFRESH_MS = 30_000

type Ending = {
  /** What is marked while it ends. */
  key: string
  end: () => Promise<unknown>
  title: string
  question: string
  confirm: string
  failed: string
}

/** What is open at this moment, read again every 30 seconds, and the ending of what the user picks. */
export function useLiveReport<Report>(
  companyKey: string,
  parts: readonly [kind: string, ...unknown[]],
  read: () => Promise<Report>,
  isEnabled = true,
) {
  const [isAuto, setIsAuto] = useState(true)
  const everyMs = isAuto ? LIVE_CONNECTIONS_REFRESH_MS : undefined
  const reading = useServerData(companyKey, parts, read, {isEnabled, everyMs})
  const reload = useServerReload(companyKey)
  const {tellFailure} = useTellUser()
  const {data, isSuccess, isFetchedAfterMount, isFetching, error} = reading

  // The last one stays while the next is read and where it can't be. What an earlier visit read is too old.
  const [report, setReport] = useState<Report>()
  if (isSuccess && isFetchedAfterMount && data !== report) setReport(data)

  const [ending, setEnding] = useState<readonly string[]>([])
  const askAndEnd = ({key, end, title, question, confirm, failed}: Ending) =>
    askFirst(title, question, confirm, () => {
      setEnding(now => [...now, key])
      end()
        .then(
          () => reload(parts[0]),
          cause => tellFailure('useLiveReport', cause, failed),
        )
        .finally(() => setEnding(now => now.filter(other => other !== key)))
    })

  return {
    report,
    error,
    isFetching,
    refresh: () => void reading.refetch(),
    isAuto,
    setIsAuto,
    ending,
    askAndEnd,
  }
}
