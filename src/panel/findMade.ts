/** What a try without an answer has made: it stands there now, and didn't before. */
export function findMade<Item extends {id: unknown}>(
  now: readonly Item[],
  before: readonly Item[],
  isAsSent: (item: Item) => boolean,
): Item | undefined {
  const known = new Set(before.map(({id}) => id))
  return now.find(item => !known.has(item.id) && isAsSent(item))
}
