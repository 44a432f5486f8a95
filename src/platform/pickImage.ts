import {launchImageLibraryAsync, requestMediaLibraryPermissionsAsync} from 'expo-image-picker'

export async function mayReadPhotos(): Promise<boolean> {
  return (await requestMediaLibraryPermissionsAsync()).status === 'granted'
}

/** The picked image's address, which only this session can open; null when the user picked none. Devices offer to crop. */
export async function pickImage(aspect: readonly [number, number] = [4, 3]): Promise<string | null> {
  const answer = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: true,
    aspect: [...aspect],
    quality: 0.85,
  })
  return (answer.canceled ? undefined : answer.assets[0]?.uri) ?? null
}
