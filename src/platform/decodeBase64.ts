/** Throws for a text that isn't base64. */
export function decodeBase64(text: string): Uint8Array {
  return Uint8Array.from(atob(text), letter => letter.charCodeAt(0))
}
