const WRITE_DELAY_MS = 4000

const pending = new Map<string, () => void>()
let timer: ReturnType<typeof setTimeout> | undefined

/** For small state that changes often: what was handed over last for a key is written a few seconds later, all in order. */
export function writeSoon(key: string, write: () => void): void {
  pending.delete(key)
  pending.set(key, write)
  timer ??= setTimeout(writeNow, WRITE_DELAY_MS)
}

/** When something is left: a title, the app. */
export function writeNow(): void {
  clearTimeout(timer)
  timer = undefined
  for (const write of pending.values()) write()
  pending.clear()
}
