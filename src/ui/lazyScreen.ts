import {type ComponentType, lazy} from 'react'

const RETRY_DELAYS_MS = [500, 1500, 3000, 6000]

/**
 * A screen whose code is fetched when it is first drawn, or ahead of that with `fetchAhead`:
 * `lazyScreen(async () => (await import('./MovieSection')).MovieSection)`.
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const Screen = lazy(async () => ({default: await loadPatiently(load)}))
  return Object.assign(Screen, {fetchAhead: () => load().then(ignore, ignore)})
}

const ignore = () => {}

/** React remembers a failure for good, and a television's network may only be waking up. */
async function loadPatiently<Screen>(load: () => Promise<Screen>): Promise<Screen> {
  for (const delayMs of RETRY_DELAYS_MS) {
    try {
      return await load()
    } catch {
      await new Promise(resolve => setTimeout(resolve, delayMs))
    }
  }
  return load()
}
