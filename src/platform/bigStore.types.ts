/**
 * Big values such as catalogs. Everything rejects when the store refuses, so that the caller can tell or log it.
 * Values are plain data; a browser keeps them as they are, a device as text.
 */
export type BigStore = {
  get: <T>(key: string) => Promise<T | undefined>
  set: (key: string, value: unknown) => Promise<void>
  remove: (key: string) => Promise<void>
  keys: () => Promise<string[]>
}
