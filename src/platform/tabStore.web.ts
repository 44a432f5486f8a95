import type {TabStore} from './tabStore.types'

/** A browser may forbid its storage altogether: then even naming it throws. */
function attempt<T>(work: (storage: Storage) => T, otherwise: T): T {
  try {
    return work(window.sessionStorage)
  } catch {
    return otherwise
  }
}

export const tabStore: TabStore = {
  get: key => attempt(storage => storage.getItem(key), null),
  set: (key, value) => attempt(storage => storage.setItem(key, value), undefined),
  remove: key => attempt(storage => storage.removeItem(key), undefined),
}
