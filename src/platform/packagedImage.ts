import {Asset} from 'expo-asset'

/** The address of an image that is packaged with the app; empty when it can't be found. */
export function resolvePackagedImageUri(image: number): string {
  try {
    return Asset.fromModule(image).uri
  } catch {
    return ''
  }
}

/** In pixels; 0 by 0 when the image can't be found. */
export function readPackagedImageSize(image: number): {width: number; height: number} {
  try {
    const {width, height} = Asset.fromModule(image)
    return {width: width ?? 0, height: height ?? 0}
  } catch {
    return {width: 0, height: 0}
  }
}
