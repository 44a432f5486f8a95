/** Engines keep a list's whole text alive for as long as any part cut from it is used; a copy stands alone. */
export function detachText(part: string): string {
  return ` ${part}`.slice(1)
}
