import type {Utf8DecoderClass} from './Utf8Decoder.types'

export type TextReader = InstanceType<Utf8DecoderClass>

/** Text files in the device's cache directory. Everything rejects when the file system refuses. */
export type CacheFiles = {
  /** Null when there is no such file. */
  read: (name: string) => Promise<string | null>
  write: (name: string, text: string) => Promise<void>
  remove: (name: string) => Promise<void>
  /**
   * The answer's status and body; what was downloaded is gone again when this answers or rejects. The body is read as
   * UTF-8, and once more by `reader` if a "�" stands in it then.
   */
  download: (
    url: string,
    name: string,
    headers?: Record<string, string>,
    reader?: TextReader,
  ) => Promise<{status: number; text: string}>
}
