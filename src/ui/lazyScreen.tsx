import {type ComponentType, lazy, useState} from 'react'

const RETRY_DELAYS_MS = [500, 1500, 3000, 6000]

/**
 * A screen whose code is fetched when it is first drawn, or ahead of that with `fetchAhead`:
 * `lazyScreen(async () => (await import('./MovieSection')).MovieSection)`.
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const Awaited = lazy(async () => ({default: await loadPatiently(load)})) as ComponentType<Props>
  let fetched: ComponentType<Props> | undefined

  // What is here needs no Suspense, which would draw nothing first and may hold the screen back for 300 ms.
  // biome-ignore lint/correctness/noComponentHookFactories: it is made once, as its module runs
  function Screen(props: Props) {
    const [Shown] = useState(() => fetched ?? Awaited)
    return <Shown {...props} />
  }
  const fetchAhead = async () => {
    fetched ??= await load().catch(() => undefined)
  }
  return Object.assign(Screen, {fetchAhead})
}

/** React remembers a failure for good, and a television's network may only be waking up. */
export async function loadPatiently<Code>(load: () => Promise<Code>): Promise<Code> {
  for (const delayMs of RETRY_DELAYS_MS) {
    try {
      return await load()
    } catch {
      await new Promise(resolve => setTimeout(resolve, delayMs))
    }
  }
  return load()
}
