import {AccessibilityInfo} from 'react-native'
import type {ListenToScreenReader} from './screenReader.types'

export const listenToScreenReader: ListenToScreenReader = handler => {
  void AccessibilityInfo.isScreenReaderEnabled().then(handler)
  const changes = AccessibilityInfo.addEventListener('screenReaderChanged', handler)
  return () => changes.remove()
}
