const COMBINING_MARKS = /[\u0300-\u036f]/g
const ACCENTED = /[\u00c0-\u017f\u212b]|[\u0300-\u036f]/g
const BEYOND_ASCII = /[^\x00-\x7f]/

const plainLetters = new Map<string, string>()

function toPlain(letter: string): string {
  let plain = plainLetters.get(letter)
  if (plain === undefined) {
    plain = dropMarks(letter.toLowerCase())
    plainLetters.set(letter, plain)
  }
  return plain
}

const dropMarks = (text: string) => text.normalize('NFD').replace(COMBINING_MARKS, '')

/**
 * Lower case, and Latin letters without accents. They go first and one by one: on devices `normalize` leaves the script
 * engine, and so does `toLowerCase` for any text beyond ASCII.
 */
export const foldLatin = (text: string): string => text.replace(ACCENTED, toPlain).toLowerCase()

/** Lower case without accents, so that "Película" and "pelicula" are the same. */
export function foldText(text: string): string {
  if (!BEYOND_ASCII.test(text)) return text.toLowerCase()
  const folded = foldLatin(text)
  return BEYOND_ASCII.test(folded) ? dropMarks(folded) : folded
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
