import type {BigStore} from './bigStore.types'
import type {KeyValueStore} from './keyValueStore.types'
import type {ProtectedStore} from './protectedStore.types'

/** What the device keeps, in one place that a test can read and clear. */
export const stored = new Map<string, unknown>()

export const keyValueStore: KeyValueStore = {
  get: key => (stored.get(key) as string | undefined) ?? null,
  set: (key, value) => {
    stored.set(key, value)
    return true
  },
  remove: key => {
    stored.delete(key)
    return true
  },
  keys: () => [...stored.keys()],
}

export const protectedStore: ProtectedStore = {
  get: async key => (stored.get(key) as string | undefined) ?? null,
  set: async (key, value) => {
    stored.set(key, value)
  },
  remove: async key => {
    stored.delete(key)
  },
}

/** Copies, as the real ones do. */
export const bigStore: BigStore = {
  get: async <T>(key: string) => structuredClone(stored.get(key)) as T | undefined,
  set: async (key, value) => {
    stored.set(key, structuredClone(value))
  },
  remove: async key => {
    stored.delete(key)
  },
  keys: async () => [...stored.keys()],
}
