import {del, get, keys, set} from 'idb-keyval'
import type {BigStore} from './bigStore.types'

// A browser that forbids its storage throws at once: only an async function makes a rejection of that.
export const bigStore: BigStore = {
  get: async key => get(key),
  set: async (key, value) => set(key, value),
  remove: async key => del(key),
  keys: async () => (await keys()).map(String),
}
