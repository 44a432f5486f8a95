import Storage from 'expo-sqlite/kv-store'
import type {KeyValueStore} from './keyValueStore.types'

function attempt<T>(work: () => T, otherwise: T): T {
  try {
    return work()
  } catch {
    return otherwise
  }
}

export const keyValueStore: KeyValueStore = {
  get: key => attempt(() => Storage.getItemSync(key), null),
  set: (key, value) =>
    attempt(() => {
      Storage.setItemSync(key, value)
      return true
    }, false),
  remove: key =>
    attempt(() => {
      Storage.removeItemSync(key)
      return true
    }, false),
  keys: () => attempt(() => Storage.getAllKeysSync(), []),
}
