import {useEffect} from 'react'
import {listenToForeground} from '../platform/appState'
import {
  primeScreenOrientationPortrait,
  schedulePrimeScreenOrientationPortrait,
} from '../playback/screenOrientation'

/** Other apps leave a phone's screen turned as they needed it. */
export function useUprightScreen(): void {
  useEffect(() => {
    schedulePrimeScreenOrientationPortrait()
    return listenToForeground(isForeground => {
      if (isForeground) primeScreenOrientationPortrait()
    })
  }, [])
}
