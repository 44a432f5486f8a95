/** Made once: making a collator costs more than thousands of comparisons with it. */
const byLetters = new Intl.Collator('es', {sensitivity: 'base'})

/** Case and accents don't count. */
export function compareSpanish(first: string, second: string): number {
  return byLetters.compare(first, second)
}

/**
 * A new list in the order of `compareSpanish`, with "2" before "10". On a device every comparison leaves the script
 * engine, which takes seconds for thousands of titles. So the titles are compared as plain texts, in which whatever
 * isn't a plain letter is rewritten to stand where the collator puts it.
 */
export function sortByTitle<Item extends {title: string}>(items: readonly Item[]): Item[] {
  const titles = items.map(({title}) => title.toLowerCase().normalize())
  const rewritten = rewriteSigns(titles)
  return items
    .map((item, index) => ({
      item,
      key: titles[index].replace(NUMBER_OR_SIGN, (sign, number?: string) =>
        // A longer number is the larger one.
        number ? `0${String.fromCharCode(number.length)}${number}` : (rewritten.get(sign) ?? ''),
      ),
    }))
    .sort((first, second) => (first.key < second.key ? -1 : first.key === second.key ? 0 : 1))
    .map(({item}) => item)
}

const NUMBER_OR_SIGN = /0*(\d+)|[^a-z ]/gu
const PLAIN_LETTERS = [...'abcdefghijklmnopqrstuvwxyz']

function rewriteSigns(titles: string[]): Map<string, string> {
  const signs = new Set(titles.flatMap(title => title.match(/[^a-z\d ]/gu) ?? []))
  const rewritten = new Map<string, string>()
  let place = 0
  let former = ''
  for (const sign of [...signs].sort(compareSpanish)) {
    if (compareSpanish(former, sign) !== 0) place++
    former = sign
    const letter = PLAIN_LETTERS.findLast(plain => compareSpanish(plain, sign) <= 0)
    if (letter && compareSpanish(letter, sign) === 0) rewritten.set(sign, letter)
    // After all that begins with the letter before it; before the numbers when there is none.
    else if (place > 0) rewritten.set(sign, (letter ? `${letter}\uffff` : '!') + String.fromCharCode(place))
  }
  return rewritten
}
