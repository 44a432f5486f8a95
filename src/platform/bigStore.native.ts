import Storage from 'expo-sqlite/kv-store'
import type {BigStore} from './bigStore.types'

const PREFIX = 'big:'

export const bigStore: BigStore = {
  get: async <T>(key: string) => {
    const text = await Storage.getItemAsync(PREFIX + key)
    return text === null ? undefined : (JSON.parse(text) as T)
  },
  set: async (key, value) => Storage.setItemAsync(PREFIX + key, JSON.stringify(value)),
  remove: async key => {
    await Storage.removeItemAsync(PREFIX + key)
  },
  keys: async () => {
    const keys = await Storage.getAllKeysAsync()
    return keys.filter(key => key.startsWith(PREFIX)).map(key => key.slice(PREFIX.length))
  },
}
