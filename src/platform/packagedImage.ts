import {Asset} from 'expo-asset'

/** The address of an image that is packaged with the app; empty when it can't be found. */
export function resolvePackagedImageUri(image: number): string {
  try {
    return Asset.fromModule(image).uri
  } catch {
    return ''
  }
}
