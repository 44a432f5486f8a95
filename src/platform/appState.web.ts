import type {AppStateModule} from './appState.types'

export const listenToForeground: AppStateModule['listenToForeground'] = handler => {
  const onChange = () => handler(document.visibilityState === 'visible')
  document.addEventListener('visibilitychange', onChange)
  return () => document.removeEventListener('visibilitychange', onChange)
}

export const listenToNetworkReturn: AppStateModule['listenToNetworkReturn'] = handler => {
  window.addEventListener('online', handler)
  return () => window.removeEventListener('online', handler)
}
