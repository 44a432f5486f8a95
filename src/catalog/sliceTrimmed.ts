/** `slice` and `trim` for the many texts that need no trimming. */
export function sliceTrimmed(text: string, start: number, end: number): string {
  const part = text.slice(start, end)
  return isBlankOrRare(part.charCodeAt(0)) || isBlankOrRare(part.charCodeAt(part.length - 1))
    ? part.trim()
    : part
}

const isBlankOrRare = (code: number) => code <= 32 || code >= 160
