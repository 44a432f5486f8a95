import {cacheDirectory, writeAsStringAsync} from 'expo-file-system/legacy'
import {shareAsync} from 'expo-sharing'
import type {SaveTextFile} from './saveTextFile.types'

export const saveTextFile: SaveTextFile = async (name, text, mimeType) => {
  const uri = `${cacheDirectory ?? ''}${name}`
  await writeAsStringAsync(uri, text)
  await shareAsync(uri, {mimeType, dialogTitle: name})
}
