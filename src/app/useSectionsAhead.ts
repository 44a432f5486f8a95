import {useEffect} from 'react'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'
import {fetchSectionsAhead} from './lazySections'

/** Fetches the sections' code while the home stands idle. */
export function useSectionsAhead(isHomeShown: boolean): void {
  useEffect(() => {
    if (!isHomeShown) return
    return scheduleIdleTask(fetchSectionsAhead, {fallbackDelayMs: 2000}).cancel
  }, [isHomeShown])
}
