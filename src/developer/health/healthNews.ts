import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'

/** What the page tells under its start button. */
export type HealthNews = {failure: {text: string} | null; notice: string}

/** Each failure is news, also one that says the same as the last. */
export function tellable(tag: string, failure: unknown, otherwise: string): HealthNews['failure'] {
  log.error(tag, failure)
  return {text: readErrorMessage(failure, otherwise)}
}
