import {AppState} from 'react-native'
import type {AppStateModule} from './appState.types'

export const listenToForeground: AppStateModule['listenToForeground'] = handler => {
  const subscription = AppState.addEventListener('change', state => {
    // "inactive" is a passing state, such as the task switcher.
    if (state !== 'inactive') handler(state === 'active')
  })
  return () => subscription.remove()
}

export const listenToPageReturn: AppStateModule['listenToPageReturn'] = () => () => {}

export const listenToWindowFocus: AppStateModule['listenToWindowFocus'] = () => () => {}

export const listenToNetworkReturn: AppStateModule['listenToNetworkReturn'] = () => () => {}
