import {del, get, keys, set} from 'idb-keyval'
import type {BigStore} from './bigStore.types'

// A browser that forbids its storage throws at once: only an async function makes a rejection of that.
export const bigStore: BigStore = {
  get: async key => orRejectLate(get(key)),
  set: async (key, value) => set(key, value),
  remove: async key => del(key),
  keys: async () => (await keys()).map(String),
}

/** Some browsers' databases never answer at times, and the home would wait for ever. */
function orRejectLate<T>(answer: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The browser’s database does not answer.')), 8000)
  })
  return Promise.race([answer, late]).finally(() => clearTimeout(timer))
}
