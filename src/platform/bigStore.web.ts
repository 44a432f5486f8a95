import {del, get, keys, set} from 'idb-keyval'
import type {BigStore} from './bigStore.types'

export const bigStore: BigStore = {
  get: key => get(key),
  set: (key, value) => set(key, value),
  remove: key => del(key),
  keys: async () => (await keys()).map(String),
}
