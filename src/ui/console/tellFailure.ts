import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {appAlert} from '../appAlert'

/** Logs a failure and tells the user what it says, or the given text where it says nothing. */
export function tellFailure(tag: string, error: unknown, otherwise: string): void {
  log.error(tag, error)
  appAlert('Error', readErrorMessage(error, otherwise))
}
