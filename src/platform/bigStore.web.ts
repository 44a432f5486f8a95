import {del, get, keys, set} from 'idb-keyval'
import type {BigStore} from './bigStore.types'
import {withTimeout} from './withTimeout'

/** Some browsers' databases never answer at times, and the home would wait for ever. */
const LONGEST_READ_MS = 8000

// A browser that forbids its storage throws at once: only an async function makes a rejection of that.
export const bigStore: BigStore = {
  get: async key => withTimeout(get(key), LONGEST_READ_MS),
  set: async (key, value) => set(key, value),
  remove: async key => del(key),
  keys: async () => (await keys()).map(String),
}
