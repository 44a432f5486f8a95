import {useEffect, useState} from 'react'
import {listenToScreenReader} from '../platform/screenReader'

/** Whether the device reads its screen aloud: then nothing may leave or change by itself. */
export function useScreenReader() {
  const [isOn, setIsOn] = useState(false)
  useEffect(() => listenToScreenReader(setIsOn), [])
  return isOn
}
