import {keyValueStore} from '../platform/keyValueStore'

const WRITE_DELAY_MS = 4000

const pending = new Map<string, () => string>()
let timer: ReturnType<typeof setTimeout> | undefined

/** For small state that changes often: what was handed over last is written a few seconds later, all in order. */
export function writeSoon(key: string, value: () => string): void {
  pending.delete(key)
  pending.set(key, value)
  timer ??= setTimeout(writeNow, WRITE_DELAY_MS)
}

/** When something is left: a title, the app. */
export function writeNow(): void {
  clearTimeout(timer)
  timer = undefined
  for (const [key, value] of pending) keyValueStore.set(key, value())
  pending.clear()
}
