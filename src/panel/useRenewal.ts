import {useEffect, useEffectEvent} from 'react'
import {onLostChange} from '../config/lostChanges'
import {readUptime} from '../platform/readUptime'
import {listenToReturn} from '../ui/console/listenToReturn'
import {OLD_MS} from '../ui/console/serverData'

/** Reads anew what the panel keeps beside its queries, whenever those are. `read` answers nothing where it failed. */
export function useRenewal(read: () => Promise<unknown>): void {
  const readNow = useEffectEvent(read)
  useEffect(() => {
    let readAt = readUptime()
    const readAnew = async () => {
      // A tab that comes to the front calls twice.
      readAt = readUptime()
      if (!(await readNow())) readAt = 0
    }
    const stopListening = listenToReturn(() => {
      if (readUptime() - readAt > OLD_MS) void readAnew()
    })
    const forgetLost = onLostChange(() => void readAnew())
    return () => {
      stopListening()
      forgetLost()
    }
  }, [])
}
