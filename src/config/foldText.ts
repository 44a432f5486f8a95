const COMBINING_MARKS = /[\u0300-\u036f]/g
const BEYOND_ASCII = /[^\x00-\x7f]/

/** Lower case without accents, so that "Película" and "pelicula" are the same. */
export function foldText(text: string): string {
  const lower = text.toLowerCase()
  return BEYOND_ASCII.test(lower) ? lower.normalize('NFD').replace(COMBINING_MARKS, '') : lower
}

/** Words are compared without the spaces around them and without case. */
export function foldWord(value: unknown): string {
  return String(value ?? '')
    .trim()
    .toLowerCase()
}

/** "Ñandú TV" → "nandu-tv" */
export function slugify(name: string): string {
  return foldText(name)
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}
