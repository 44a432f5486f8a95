/** Small settings, read and written at once. Nothing here throws. */
export type KeyValueStore = {
  get: (key: string) => string | null
  /** False when the store refused: full, or forbidden by the browser. */
  set: (key: string, value: string) => boolean
  remove: (key: string) => boolean
  keys: () => string[]
}
