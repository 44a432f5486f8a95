import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {canonicalStreamKey, channelStreamKey} from './channelStreamKey'
import {balancePersonalCatalogByKind} from './personalM3uQuotas'

const ENTRIES_BETWEEN_TURNS = 2000

/**
 * All entries of the viewer's lists, within the limit: small lists come whole, the others share the room that is left.
 * What the viewer has seen or chosen, by canonical keys, comes in any case.
 */
export async function joinPersonalLists(
  lists: CatalogChannel[][],
  limit: number,
  knownKeys: ReadonlySet<string> = new Set(),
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
  const knownNames = new Set([...knownKeys].map(readFileName))
  const entries: CatalogChannel[] = []
  for (const list of distinct) {
    const share = shares.get(list)
    const kept = share ? balancePersonalCatalogByKind(list, share) : []
    for (const entry of kept) entries.push(entry)
    if (knownKeys.size > 0) {
      const keptKeys = new Set(kept.map(channelStreamKey))
      for (const [index, entry] of list.entries()) {
        if (index % ENTRIES_BETWEEN_TURNS === 0) await giveLoopTurn()
        const key = channelStreamKey(entry)
        const mayBeKnown = knownNames.has(readFileName(key)) && !keptKeys.has(key)
        if (mayBeKnown && knownKeys.has(canonicalStreamKey(key))) entries.push(entry)
      }
    }
    await giveLoopTurn()
  }
  return entries
}

/** The same in every form of an address. A television needs seconds for the canonical keys of so many. */
function readFileName(key: string): string {
  const [path] = key.split(/[?#]/, 1)
  const end = path.endsWith('/') ? -1 : path.length
  return path.slice(path.lastIndexOf('/', path.length - 2) + 1, end).split('.', 1)[0]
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
