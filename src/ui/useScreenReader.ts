import {useEffect, useState} from 'react'
import {AccessibilityInfo} from 'react-native'
import {isBrowser} from '../platform/device'

/** Whether the device reads its screen aloud: then nothing may leave or change by itself. No browser tells. */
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
