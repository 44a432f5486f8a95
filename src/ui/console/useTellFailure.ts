import type {UseQueryResult} from '@tanstack/react-query'
import {useEffect} from 'react'
import {useTellUser} from './serverData'

type Reading = Pick<UseQueryResult, 'error' | 'errorUpdatedAt' | 'isFetchedAfterMount'>

/** Tells each failed reading of a page; the same failure twice is told twice. */
export function useTellFailure(
  {error, errorUpdatedAt, isFetchedAfterMount}: Reading,
  tag: string,
  otherwise: string,
) {
  const {tellFailure} = useTellUser()
  // Whoever comes back to the page isn't told again what failed before.
  const failure = isFetchedAfterMount ? error : null
  // biome-ignore lint/correctness/useExhaustiveDependencies: the moment tells one failure from the next
  useEffect(() => {
    if (failure) tellFailure(tag, failure, otherwise)
  }, [failure, errorUpdatedAt, tag, otherwise, tellFailure])
}
