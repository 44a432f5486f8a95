import {useTellUser} from './serverData'
import {type Reading, useFailedReading} from './useFailedReading'

/** Tells each failed reading of a page. */
export function useTellFailure(reading: Reading, tag: string, otherwise: string) {
  const {tellFailure} = useTellUser()
  useFailedReading(reading, failure => tellFailure(tag, failure, otherwise))
}
