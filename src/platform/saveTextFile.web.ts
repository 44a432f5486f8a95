import type {SaveTextFile} from './saveTextFile.types'

export const saveTextFile: SaveTextFile = async (name, text, mimeType) => {
  const url = URL.createObjectURL(new Blob([text], {type: mimeType}))
  const link = document.createElement('a')
  link.href = url
  link.download = name
  link.click()
  // The browser reads the address after the click: revoking it at once cancels the download.
  setTimeout(() => URL.revokeObjectURL(url), 60_000)
}
