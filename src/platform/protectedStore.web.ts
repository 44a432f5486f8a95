import type {ProtectedStore} from './protectedStore.types'

/** A page has no store that its own scripts couldn't read; what a browser offers is how long a value lives. */
export const protectedStore: ProtectedStore = {
  get: async key => window.sessionStorage.getItem(key) ?? window.localStorage.getItem(key),
  set: async (key, value, {sessionOnly = false} = {}) => {
    const [keeps, drops] = sessionOnly
      ? [window.sessionStorage, window.localStorage]
      : [window.localStorage, window.sessionStorage]
    keeps.setItem(key, value)
    drops.removeItem(key)
  },
  remove: async key => {
    window.sessionStorage.removeItem(key)
    window.localStorage.removeItem(key)
  },
}
