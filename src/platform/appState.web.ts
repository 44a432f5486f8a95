import type {AppStateModule} from './appState.types'

export const listenToForeground: AppStateModule['listenToForeground'] = handler => {
  const onChange = () => handler(document.visibilityState === 'visible')
  document.addEventListener('visibilitychange', onChange)
  return () => document.removeEventListener('visibilitychange', onChange)
}

export const listenToPageReturn: AppStateModule['listenToPageReturn'] = handler => {
  const onShow = ({persisted}: PageTransitionEvent) => persisted && handler()
  window.addEventListener('pageshow', onShow)
  return () => window.removeEventListener('pageshow', onShow)
}

export const listenToWindowFocus: AppStateModule['listenToWindowFocus'] = handler => {
  window.addEventListener('focus', handler)
  return () => window.removeEventListener('focus', handler)
}

export const listenToNetworkReturn: AppStateModule['listenToNetworkReturn'] = handler => {
  window.addEventListener('online', handler)
  return () => window.removeEventListener('online', handler)
}
