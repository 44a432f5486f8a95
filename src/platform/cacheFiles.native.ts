import {File, FileMode} from 'expo-file-system'
import {
  cacheDirectory,
  createDownloadResumable,
  deleteAsync,
  getInfoAsync,
  readAsStringAsync,
  writeAsStringAsync,
} from 'expo-file-system/legacy'
import type {CacheFiles, TextReader} from './cacheFiles.types'
import {giveLoopTurn} from './giveLoopTurn'

const PIECE_LENGTH = 250_000

const toUri = (name: string) => `${cacheDirectory ?? ''}${name}`

export const cacheFiles: CacheFiles | null = {
  read: async name => {
    const {exists} = await getInfoAsync(toUri(name))
    return exists ? readAsStringAsync(toUri(name)) : null
  },
  write: (name, text) => writeAsStringAsync(toUri(name), text),
  remove: name => deleteAsync(toUri(name), {idempotent: true}),
  download: async (url, name, headers, reader) => {
    try {
      // Android's plain download never ends when its connection breaks on the way.
      const answer = await createDownloadResumable(url, toUri(name), {headers}).downloadAsync()
      if (!answer) throw new Error('The download was cancelled.')
      const text = await readAsStringAsync(toUri(name))
      const isReadable = !reader || !text.includes('\ufffd')
      return {status: answer.status, text: isReadable ? text : await readInPieces(toUri(name), reader)}
    } finally {
      await deleteAsync(toUri(name), {idempotent: true}).catch(() => {})
    }
  },
}

async function readInPieces(uri: string, reader: TextReader) {
  const file = new File(uri).open(FileMode.ReadOnly)
  try {
    let text = ''
    for (let bytes = file.readBytes(PIECE_LENGTH); bytes.length > 0; bytes = file.readBytes(PIECE_LENGTH)) {
      text += reader.decode(bytes, {stream: true})
      await giveLoopTurn()
    }
    return text + reader.decode()
  } finally {
    file.close()
  }
}
