import type {PageNewsModule} from './pageNews.types'

export const listenToStoredChange: PageNewsModule['listenToStoredChange'] = handler => {
  const onStorage = (event: StorageEvent) => {
    if (event.key) handler(event.key)
  }
  window.addEventListener('storage', onStorage)
  return () => window.removeEventListener('storage', onStorage)
}

export const listenToPageMessage: PageNewsModule['listenToPageMessage'] = handler => {
  const onMessage = (event: MessageEvent) => {
    if (event.origin === window.location.origin) handler(event.data)
  }
  window.addEventListener('message', onMessage)
  return () => window.removeEventListener('message', onMessage)
}
