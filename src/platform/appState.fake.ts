import type {AppStateModule} from './appState.types'

const foregroundHandlers = new Set<(isForeground: boolean) => void>()
const networkHandlers = new Set<() => void>()

export const listenToForeground: AppStateModule['listenToForeground'] = handler => {
  foregroundHandlers.add(handler)
  return () => foregroundHandlers.delete(handler)
}

export const listenToPageReturn: AppStateModule['listenToPageReturn'] = () => () => {}

export const listenToWindowFocus: AppStateModule['listenToWindowFocus'] = () => () => {}

export const listenToNetworkReturn: AppStateModule['listenToNetworkReturn'] = handler => {
  networkHandlers.add(handler)
  return () => networkHandlers.delete(handler)
}

export function setForeground(isForeground: boolean) {
  for (const handler of foregroundHandlers) handler(isForeground)
}

export function bringNetworkBack() {
  for (const handler of networkHandlers) handler()
}
