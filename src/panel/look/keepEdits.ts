import {isRecord} from '../../theme/readValue'

/** `next` with everything laid over it that was changed between `before` and `now`. */
export function keepEdits<Value>(next: Value, before: Value, now: Value): Value {
  if (Object.is(before, now)) return next
  if (!isRecord(next) || !isRecord(before) || !isRecord(now)) return now
  const kept = Object.keys(now).map(name => [name, keepEdits(next[name], before[name], now[name])])
  return {...next, ...Object.fromEntries(kept)}
}
