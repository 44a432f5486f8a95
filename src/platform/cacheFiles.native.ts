import {
  cacheDirectory,
  deleteAsync,
  downloadAsync,
  getInfoAsync,
  readAsStringAsync,
  writeAsStringAsync,
} from 'expo-file-system/legacy'
import type {CacheFiles} from './cacheFiles.types'

const toUri = (name: string) => `${cacheDirectory ?? ''}${name}`

export const cacheFiles: CacheFiles | null = {
  read: async name => {
    const {exists} = await getInfoAsync(toUri(name))
    return exists ? readAsStringAsync(toUri(name)) : null
  },
  write: (name, text) => writeAsStringAsync(toUri(name), text),
  remove: name => deleteAsync(toUri(name), {idempotent: true}),
  download: async (url, name, headers) => {
    try {
      const {status} = await downloadAsync(url, toUri(name), {headers})
      return {status, text: await readAsStringAsync(toUri(name))}
    } finally {
      await deleteAsync(toUri(name), {idempotent: true}).catch(() => {})
    }
  },
}
