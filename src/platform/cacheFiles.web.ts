import type {CacheFiles} from './cacheFiles.types'

/** A browser has no files of ours: callers take another way. */
export const cacheFiles = null as CacheFiles | null
