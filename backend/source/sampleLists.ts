/*
 * Finds a sample list by name, makes it on the first request and hands the same object to later
 * callers.
 */
import {makeBrumalList} from './brumalList'
import {channel} from './entryMakers'
import {makeGrandeList} from './grandeList'
import {makeNuberaList} from './nuberaList'
import type {SampleList} from './sampleList.types'

const makers: Record<string, () => SampleList> = {
  brumal: makeBrumalList,
  brumal2: () => {
    // Goes through the cache, so both lists share the entry objects of `brumal`.
    const brumal = getSampleList('brumal')!
    return {...brumal, entries: [channel('Alba Nueva', '/tv/alba-nueva.m3u8', 'Noticias'), ...brumal.entries]}
  },
  nubera: makeNuberaList,
  grande: makeGrandeList,
  vacia: () => ({entries: [], guide: () => []}),
}

const made = new Map<string, SampleList>()

/** Lists are made when somebody first asks: the largest would hold up every start. */
export function getSampleList(name: string): SampleList | undefined {
  // `hasOwn` keeps inherited names such as `constructor` from being called as makers.
  if (!made.has(name) && Object.hasOwn(makers, name)) made.set(name, makers[name]())
  return made.get(name)
}
