/** Made once: making a collator costs more than thousands of comparisons with it. */
const byLetters = new Intl.Collator('es', {sensitivity: 'base'})
const byLettersAndNumbers = new Intl.Collator('es', {sensitivity: 'base', numeric: true})

/** Case and accents don't count. */
export function compareSpanish(first: string, second: string): number {
  return byLetters.compare(first, second)
}

/** Like `compareSpanish`, with "2" before "10". */
export function compareSpanishTitles(first: string, second: string): number {
  return byLettersAndNumbers.compare(first, second)
}
