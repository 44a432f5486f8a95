/** What other windows of this site do. Devices have none: nothing is ever told there. */
export type PageNewsModule = {
  /** Another window wrote or removed this key of the key-value store. */
  listenToStoredChange: (handler: (key: string) => void) => () => void
  /** Another window of the same origin posted a message to this one. */
  listenToPageMessage: (handler: (message: unknown) => void) => () => void
}
