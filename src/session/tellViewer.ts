import {appAlert, dropAppAlerts} from '../ui/appAlert'

let signedIn = ''

/** Answers the function that signs the viewer out: what they were asked or told isn't for the next one. */
export function signInForAlerts(tvJwt: string): () => void {
  signedIn = tvJwt
  return () => {
    signedIn = ''
    if (tvJwt) dropAppAlerts()
  }
}

/** Tells how a change of the account ended, unless its viewer has signed out meanwhile. */
export function tellViewer(tvJwt: string, title: string, message: string): void {
  if (tvJwt === signedIn) appAlert(title, message)
}
