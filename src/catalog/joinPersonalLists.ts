import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {channelStreamKey} from './channelStreamKey'
import type {MatchEntry} from './matchKnownEntries'
import {balancePersonalCatalogByKind} from './personalM3uQuotas'

/**
 * All entries of the viewer's lists, within the limit: small lists come whole, the others share the room that is left.
 * What the viewer has seen or chosen comes in any case.
 */
export async function joinPersonalLists(
  lists: CatalogChannel[][],
  limit: number,
  isKnown?: MatchEntry,
): Promise<CatalogChannel[]> {
  if (countEntries(lists) <= limit) return lists.flat()

  const distinct = await leaveOutRepeated(lists)
  const shares = new Map<CatalogChannel[], number>()
  let room = limit
  const smallFirst = [...distinct].sort((one, other) => one.length - other.length)
  for (const [rank, list] of smallFirst.entries()) {
    const share = Math.min(list.length, Math.floor(room / (distinct.length - rank)))
    shares.set(list, share)
    room -= share
  }
  const entries: CatalogChannel[] = []
  for (const list of distinct) {
    const share = shares.get(list)
    if (share) for (const entry of balancePersonalCatalogByKind(list, share, isKnown)) entries.push(entry)
    await giveLoopTurn()
  }
  return entries
}

const countEntries = (lists: CatalogChannel[][]) => lists.reduce((count, list) => count + list.length, 0)

/** Two lists of one account have the same streams, which would take up their room twice. The later list's entries stay. */
async function leaveOutRepeated(lists: CatalogChannel[][]): Promise<CatalogChannel[][]> {
  const streamKeys = new Set<string>()
  const distinct: CatalogChannel[][] = []
  for (const list of [...lists].reverse()) {
    const fresh = list.filter(entry => !streamKeys.has(channelStreamKey(entry)))
    for (const entry of fresh) streamKeys.add(channelStreamKey(entry))
    distinct.unshift(fresh)
    await giveLoopTurn()
  }
  return distinct
}
