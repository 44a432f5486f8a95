/** Made once: making a collator costs more than thousands of comparisons with it. */
const byLetters = new Intl.Collator('es', {sensitivity: 'base'})

/** Case and accents don't count. */
export function compareSpanish(first: string, second: string): number {
  return byLetters.compare(first, second)
}

/**
 * A new list in the order of `compareSpanish`, with "2" before "10". On a device every comparison leaves the script
 * engine, which takes seconds for thousands of titles: so it only orders the letters that occur, and the titles are
 * compared as texts made of their letters' places.
 */
export function sortByTitle<Item extends {title: string}>(items: readonly Item[]): Item[] {
  const titles = items.map(({title}) => title.normalize())
  const places = placeLetters(titles)
  return items
    .map((item, index) => ({item, key: toPlaces(titles[index], places)}))
    .sort((first, second) => (first.key < second.key ? -1 : first.key === second.key ? 0 : 1))
    .map(({item}) => item)
}

/** Letters that differ in case or accent share a place; those that don't count have none. */
function placeLetters(titles: string[]): Map<string, string> {
  const letters = new Set('0')
  for (const title of titles) for (const letter of title) letters.add(letter)
  const places = new Map<string, string>()
  let place = 0
  let former = ''
  for (const letter of [...letters].sort(compareSpanish)) {
    if (compareSpanish(former, letter) !== 0) place++
    places.set(letter, place === 0 ? '' : String.fromCharCode(place))
    former = letter
  }
  return places
}

function toPlaces(title: string, places: Map<string, string>): string {
  let key = ''
  for (const part of title.split(/0*(\d+)/)) {
    // A longer number is the larger one.
    if (/^\d/.test(part)) key += places.get('0') + String.fromCharCode(part.length) + part
    else for (const letter of part) key += places.get(letter)
  }
  return key
}
