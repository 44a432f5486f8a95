import {useEffect, useState} from 'react'
import {AccessibilityInfo} from 'react-native'
import {isBrowser} from '../platform/device'

/** Whether a device reads the screen aloud. No browser tells. */
export function useScreenReader() {
  const [isOn, setIsOn] = useState(false)
  useEffect(() => {
    if (isBrowser) return
    void AccessibilityInfo.isScreenReaderEnabled().then(setIsOn)
    const changes = AccessibilityInfo.addEventListener('screenReaderChanged', setIsOn)
    return () => changes.remove()
  }, [])
  return isOn
}
