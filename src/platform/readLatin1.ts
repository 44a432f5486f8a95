// More arguments than these are too many for one call.
const SLICE_LENGTH = 4096

/** Each byte as the letter that has its number. */
export function readLatin1(bytes: Uint8Array): string {
  const parts: string[] = []
  for (let start = 0; start < bytes.length; start += SLICE_LENGTH) {
    const slice = bytes.subarray(start, start + SLICE_LENGTH)
    parts.push(String.fromCharCode.apply(null, slice as unknown as number[]))
  }
  return parts.join('')
}
