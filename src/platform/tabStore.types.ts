/** What a browser's tab keeps until it closes. Devices have none: there nothing is kept, and nothing found. */
export type TabStore = {
  get: (key: string) => string | null
  set: (key: string, value: string) => void
  remove: (key: string) => void
}
