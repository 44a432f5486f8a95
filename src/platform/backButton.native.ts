import {BackHandler} from 'react-native'
import type {ListenToBackButton} from './backButton.types'

export const listenToBackButton: ListenToBackButton = handler => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
