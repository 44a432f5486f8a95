import {isLostChange} from '../config/lostChanges'
import {readUptime} from '../platform/readUptime'

/** What a try without an answer has made: it stands there now, and didn't before. */
export function findMade<Item extends {id: unknown}>(
  now: readonly Item[],
  before: readonly Item[],
  isAsSent: (item: Item) => boolean,
): Item | undefined {
  const known = new Set(before.map(({id}) => id))
  return now.find(item => !known.has(item.id) && isAsSent(item))
}

/** Presses that were to raise a number and got no answer, with the number before each. */
const lostRaises = new Map<string, {count: number; at: number}>()
/** So long a slow server may still be at work. */
const SETTLE_MS = 10_000

/** Reads a number that grows, and tells whether the same press before this one raised it although its answer got lost. */
export async function findRaised<Read extends {count: number}>(press: string, read: () => Promise<Read>) {
  const lost = lostRaises.get(press)
  let newest = await read()
  while (lost && newest.count <= lost.count && readUptime() - lost.at < SETTLE_MS) {
    await new Promise(resolve => setTimeout(resolve, 1000))
    newest = await read()
  }
  lostRaises.delete(press)
  return {...newest, isRaised: !!lost && newest.count > lost.count}
}

export function noteFailedRaise(press: string, count: number, error: unknown) {
  if (isLostChange(error)) lostRaises.set(press, {count, at: readUptime()})
}

export const findLostPress = (ofPress: string) =>
  [...lostRaises.keys()].find(press => press.startsWith(ofPress))

/** What else raises the same number isn't taken for a lost press. */
export function noteOtherRaise(ofPress: string) {
  for (const [press, lost] of lostRaises) if (press.startsWith(ofPress)) lost.count++
}
