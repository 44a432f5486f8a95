/** Tokens and other secrets. Rejects when the store refuses. */
export type ProtectedStore = {
  get: (key: string) => Promise<string | null>
  /** `sessionOnly`: in a browser gone when it closes; devices have no such end and keep it. */
  set: (key: string, value: string, options?: {sessionOnly?: boolean}) => Promise<void>
  remove: (key: string) => Promise<void>
}
