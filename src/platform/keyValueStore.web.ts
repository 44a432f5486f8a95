import type {KeyValueStore} from './keyValueStore.types'

/** A browser may forbid its storage altogether: then even naming it throws. */
function attempt<T>(work: (storage: Storage) => T, otherwise: T): T {
  try {
    return work(window.localStorage)
  } catch {
    return otherwise
  }
}

export const keyValueStore: KeyValueStore = {
  get: key => attempt(storage => storage.getItem(key), null),
  set: (key, value) =>
    attempt(storage => {
      storage.setItem(key, value)
      return true
    }, false),
  remove: key =>
    attempt(storage => {
      storage.removeItem(key)
      return true
    }, false),
  keys: () => attempt(storage => Object.keys(storage), []),
}
