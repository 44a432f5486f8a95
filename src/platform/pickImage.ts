import {launchImageLibraryAsync} from 'expo-image-picker'

/** The picked image as an inline image URL; null when the user picked none. */
export async function pickImage(): Promise<string | null> {
  const answer = await launchImageLibraryAsync({mediaTypes: ['images'], base64: true, quality: 0.9})
  const image = answer.canceled ? undefined : answer.assets[0]
  if (!image) return null
  // In a browser the address is an inline image already.
  if (image.uri.startsWith('data:')) return image.uri
  return image.base64 ? `data:${image.mimeType ?? 'image/jpeg'};base64,${image.base64}` : null
}
