import {useState} from 'react'

const kept = new Map<string, unknown>()

/**
 * Outlives its screen. A network that is away for a moment takes the whole home from the window, and whoever logs in
 * meanwhile goes on where they were.
 */
export function useKeptState<Value>(name: string, initial: Value) {
  const [value, setValue] = useState(() => (kept.has(name) ? (kept.get(name) as Value) : initial))
  const keep = (next: Value) => {
    kept.set(name, next)
    setValue(next)
  }
  return [value, keep] as const
}

/** The next one to log in on this device finds nothing of the last. */
export const forgetKeptState = () => kept.clear()
