import {pickFreeId} from '../../catalog/liveCategories'
import {isRecord} from '../../theme/readValue'

/** `next` with everything laid over it that was changed between `before` and `now`. */
export function keepEdits<Value>(next: Value, before: Value, now: Value): Value {
  if (isSame(before, now)) return next
  if (Array.isArray(next) && Array.isArray(before) && Array.isArray(now)) {
    return keepEntries(next, before, now) as Value
  }
  if (!isRecord(next) || !isRecord(before) || !isRecord(now)) return now
  const kept = Object.keys(now).map(name => [name, keepEdits(next[name], before[name], now[name])])
  return {...next, ...Object.fromEntries(kept)}
}

/** Entries of two lists belong together by their id. What was changed here stays, though others have removed it. */
function keepEntries(next: unknown[], before: unknown[], now: unknown[]): unknown[] {
  if (isSame(next, before)) return now
  const [newest, old, edited] = [next, before, now].map(index)
  // Two people who add an entry at once may give it the same id.
  const isAnother = (id: unknown) =>
    !old.has(id) && newest.has(id) && readName(newest.get(id)) !== readName(edited.get(id))

  const kept = next.flatMap(entry => {
    const id = readId(entry)
    if (!edited.has(id)) return old.has(id) ? [] : [entry]
    return [isAnother(id) ? entry : keepEdits(entry, old.get(id), edited.get(id))]
  })
  const takenIds = new Set([...newest.keys(), ...edited.keys()].map(String))
  const added = now.flatMap(entry => {
    const id = readId(entry)
    if (isRecord(entry) && isAnother(id)) return [{...entry, id: pickFreeId(String(id), takenIds)}]
    return newest.has(id) || isSame(old.get(id), entry) ? [] : [entry]
  })
  return [...kept, ...added]
}

const readId = (entry: unknown) => (isRecord(entry) ? entry.id : entry)
const readName = (entry: unknown) => (isRecord(entry) ? entry.name : entry)
const index = (entries: unknown[]) => new Map(entries.map(entry => [readId(entry), entry]))

/** A switch that was turned and turned back is no change. */
function isSame(before: unknown, now: unknown): boolean {
  return Object.is(before, now) || JSON.stringify(before) === JSON.stringify(now)
}
