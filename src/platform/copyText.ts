import {setStringAsync} from 'expo-clipboard'

/** False when the browser or the device refused. */
export async function copyText(text: string): Promise<boolean> {
  try {
    return await setStringAsync(text)
  } catch {
    return false
  }
}
