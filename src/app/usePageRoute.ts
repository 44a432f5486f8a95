import {useEffect, useEffectEvent} from 'react'
import {startBackSteps} from '../platform/backSteps'
import {listenToPageBack, readPageAddress} from '../platform/pageAddress'
import {resolveRouteFromPath, type WebRoute} from '../session/webRoute'

/** The browser's back button closes what is open, and leads from the home to the back office that was left for it. */
export function usePageRoute(setRoute: (route: WebRoute) => void): void {
  const followPath = useEffectEvent(() => setRoute(resolveRouteFromPath(readPageAddress()?.pathname ?? '/')))
  useEffect(() => listenToPageBack(() => followPath()), [])
  useEffect(startBackSteps, [])
}
