import type {AppStateModule} from './appState.types'

const foregroundHandlers = new Set<(isForeground: boolean) => void>()
const networkHandlers = new Set<() => void>()
const returnHandlers = new Set<() => void>()

export const listenToForeground: AppStateModule['listenToForeground'] = handler => {
  foregroundHandlers.add(handler)
  return () => foregroundHandlers.delete(handler)
}

export const listenToPageReturn: AppStateModule['listenToPageReturn'] = handler => {
  returnHandlers.add(handler)
  return () => returnHandlers.delete(handler)
}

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

export function bringPageBack() {
  for (const handler of returnHandlers) handler()
}
