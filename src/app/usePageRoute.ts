import {useEffect, useEffectEvent} from 'react'
import {startBackSteps} from '../platform/backSteps'
import {listenToPageBack, readPageAddress} from '../platform/pageAddress'
import {resolveRouteFromPath} from '../session/webRoute'
import type {ClientCompany} from './useClientCompany'

/** The browser's back button closes what is open, and leads from the home to the back office that was left for it. */
export function usePageRoute({setRoute, accessPreviewMode}: ClientCompany): void {
  const followPath = useEffectEvent(() => setRoute(resolveRouteFromPath(readPageAddress()?.pathname ?? '/')))
  useEffect(() => listenToPageBack(() => followPath()), [])
  useEffect(() => {
    // The panel's preview shares its history with the panel, which would keep the entries after it.
    if (!accessPreviewMode) return startBackSteps()
  }, [accessPreviewMode])
}
