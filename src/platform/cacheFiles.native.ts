import {
  cacheDirectory,
  createDownloadResumable,
  deleteAsync,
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
      // Android's plain download never ends when its connection breaks on the way.
      const answer = await createDownloadResumable(url, toUri(name), {headers}).downloadAsync()
      if (!answer) throw new Error('The download was cancelled.')
      return {status: answer.status, text: await readAsStringAsync(toUri(name))}
    } finally {
      await deleteAsync(toUri(name), {idempotent: true}).catch(() => {})
    }
  },
}
