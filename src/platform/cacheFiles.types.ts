/** Text files in the device's cache directory. Everything rejects when the file system refuses. */
export type CacheFiles = {
  /** Null when there is no such file. */
  read: (name: string) => Promise<string | null>
  write: (name: string, text: string) => Promise<void>
  remove: (name: string) => Promise<void>
  /** The answer's status and body; what was downloaded is gone again when this answers or rejects. */
  download: (
    url: string,
    name: string,
    headers?: Record<string, string>,
  ) => Promise<{status: number; text: string}>
}
