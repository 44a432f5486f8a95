import {isRecord, type JsonRecord} from '../../theme/readValue'

/** `next` with everything laid over it that was changed between `before` and `now`. */
export function keepEdits<Value>(next: Value, before: Value, now: Value): Value {
  if (isSame(before, now)) return next
  if (!holdsFields(next) || !holdsFields(before) || !holdsFields(now)) return now
  const kept = Object.keys(now).map(name => [name, keepEdits(next[name], before[name], now[name])])
  return {...next, ...Object.fromEntries(kept)}
}

/** Of two lists nobody can tell which entries belong together: one goes whole, with what is said about it. */
export function holdsFields(value: unknown): value is JsonRecord {
  return isRecord(value) && !Object.values(value).some(Array.isArray)
}

/** A switch that was turned and turned back is no change. */
function isSame(before: unknown, now: unknown): boolean {
  return Object.is(before, now) || JSON.stringify(before) === JSON.stringify(now)
}
