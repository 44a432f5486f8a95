import {ImageManipulator, SaveFormat} from 'expo-image-manipulator'
import type {OpenPicture} from './openPicture.types'

const formats = {png: SaveFormat.PNG, jpeg: SaveFormat.JPEG}

export const openPicture: OpenPicture = async url => {
  const picture = await ImageManipulator.manipulate(url).renderAsync()
  const {width, height} = picture
  return {
    embed: async (longestSide, format) => {
      const size = width >= height ? {width: longestSide} : {height: longestSide}
      const isSmall = Math.max(width, height) <= longestSide
      const copy = isSmall ? picture : await ImageManipulator.manipulate(picture).resize(size).renderAsync()
      const saved = await copy.saveAsync({base64: true, compress: 0.85, format: formats[format]})
      return `data:image/${format};base64,${saved.base64}`
    },
    close: () => picture.release(),
  }
}
