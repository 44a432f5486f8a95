import {log} from '../../config/log'
import {isLostChange} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {appAlert} from '../appAlert'

export type TellUser = ReturnType<typeof createTellUser>

/** Tells a user how things went, wherever they are by then. Once they have signed out, nobody is told. */
export function createTellUser(isSignedIn: () => boolean, nameSubject = () => '') {
  const tell = (title: string, message?: string): void => {
    if (isSignedIn()) appAlert(title, [nameSubject(), message].filter(Boolean).join(': '))
  }
  return {
    isSignedIn,
    tell,
    /** Logs a failure and tells what it says, or the given text where it says nothing. */
    tellFailure: (tag: string, error: unknown, otherwise: string): void => {
      log.error(tag, error)
      tell('Error', readErrorMessage(error, otherwise))
    },
    /** The same in the page's own words, whatever the server said. A lost answer is no refusal. */
    tellRefusal: (tag: string, error: unknown, words: string): void => {
      log.error(tag, error)
      tell('Error', isLostChange(error) ? readErrorMessage(error) : words)
    },
  }
}
