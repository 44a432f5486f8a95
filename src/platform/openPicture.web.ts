import type {OpenedPicture, OpenPicture, PictureFormat} from './openPicture.types'

export const openPicture: OpenPicture = async url => {
  const bitmap = await readBitmap(url).catch(() => null)
  if (!bitmap) return describePicture(await readElement(url), () => {})
  return describePicture(bitmap, () => bitmap.close())
}

function describePicture(image: ImageBitmap | HTMLImageElement, close: () => void): OpenedPicture {
  return {embed: async (longestSide, format) => drawPicture(image, longestSide, format), close}
}

/** Phones store photos as the sensor saw them, with a note on how to turn them. */
async function readBitmap(url: string) {
  const file = await (await fetch(url)).blob()
  return createImageBitmap(file, {imageOrientation: 'from-image'})
}

/** Drawings have no bitmap, and some browsers refuse the note. */
async function readElement(url: string) {
  const image = new Image()
  image.src = url
  await image.decode()
  return image
}

function drawPicture(image: ImageBitmap | HTMLImageElement, longestSide: number, format: PictureFormat) {
  const width = ('naturalWidth' in image ? image.naturalWidth : image.width) || longestSide
  const height = ('naturalHeight' in image ? image.naturalHeight : image.height) || longestSide
  const scale = Math.min(1, longestSide / Math.max(width, height, 1))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('This browser draws no pictures.')
  if (format === 'jpeg') {
    // Without it what was transparent turns black.
    context.fillStyle = '#FFFFFF'
    context.fillRect(0, 0, canvas.width, canvas.height)
  }
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL(`image/${format}`, 0.85)
}
