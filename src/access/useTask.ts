import {useRef, useState} from 'react'
import {explainFailure} from './explainFailure'

/** One piece of work at a time: presses that come meanwhile do nothing. */
export function useTask() {
  const isRunning = useRef(false)
  const [isBusy, setIsBusy] = useState(false)

  /** Answers what went wrong, empty when nothing did; undefined while other work runs. */
  const run = async (work: () => Promise<unknown>, otherwise: string) => {
    if (isRunning.current) return undefined
    isRunning.current = true
    setIsBusy(true)
    const failure = await explainFailure(work, otherwise)
    isRunning.current = false
    setIsBusy(false)
    return failure
  }
  return {isBusy, run}
}
