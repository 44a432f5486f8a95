import type {UseQueryResult} from '@tanstack/react-query'
import {useEffect, useEffectEvent} from 'react'

export type Reading = Pick<UseQueryResult, 'error' | 'errorUpdatedAt' | 'isFetchedAfterMount'>

/** Acts on each failed reading of a page; the same failure twice is told twice. */
export function useFailedReading(
  {error, errorUpdatedAt, isFetchedAfterMount}: Reading,
  onFail: (failure: Error) => void,
) {
  // Whoever comes back to the page isn't told again what failed before.
  const failure = isFetchedAfterMount ? error : null
  const fail = useEffectEvent(onFail)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the moment tells one failure from the next
  useEffect(() => {
    if (failure) fail(failure)
  }, [failure, errorUpdatedAt])
}
