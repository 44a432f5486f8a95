import type {GiveLoopTurn} from '../platform/giveLoopTurn.types'

/**
 * For what is worked out of a whole catalog, once. Ahead of its use it comes in slices, so that a television hears its
 * remote meanwhile; whoever needs it before it is ready gets the rest at once.
 */
export function deriveInSlices<Source extends object, Result>(
  derive: (source: Source) => Generator<void, Result>,
) {
  const results = new WeakMap<Source, Result>()
  const begun = new WeakMap<Source, Generator<void, Result>>()

  const workOn = (source: Source) => {
    const work = begun.get(source) ?? derive(source)
    // One that fails begins anew the next time.
    begun.delete(source)
    const {done, value} = work.next()
    if (done) results.set(source, value)
    else begun.set(source, work)
  }
  return {
    isReady: (source: Source) => results.has(source),
    read: (source: Source): Result => {
      while (!results.has(source)) workOn(source)
      return results.get(source) as Result
    },
    /**
     * Never rejects: a failure is for who reads it. The turns are handed over, since benchmarks run this in Node, which
     * finds no platform's files.
     */
    prepare: async (source: Source, giveLoopTurn: GiveLoopTurn): Promise<void> => {
      try {
        while (!results.has(source)) {
          workOn(source)
          await giveLoopTurn()
        }
      } catch {}
    },
  }
}

/** Few enough for a television to hear its remote between them. */
export const ENTRIES_IN_SLICE = 400
