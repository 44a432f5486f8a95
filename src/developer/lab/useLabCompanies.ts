/*
 * Loads up to 30 companies for the search text given last and hands them out with a function that
 * starts a new search.
 */
import {useRef} from 'react'
import {useServerData} from '../../ui/console/serverData'
import {type Client, fetchClients} from '../api/companies'

export type LabCompanies = {
  list: readonly Client[]
  hasFailed: boolean
  find: (text: string) => void
}

/** The companies found last. They stay when the next search fails. */
export function useLabCompanies(): LabCompanies {
  const search = useRef('')
  const {data, error, isFetching, refetch} = useServerData('', ['labCompanies'], () =>
    fetchClients({search: search.current || null, limit: 30, offset: 0}),
  )
  return {
    list: data ?? [],
    hasFailed: error !== null && !isFetching,
    // A ref has the new text at once, for the refetch on the next line; state would change only
    // with the next render.
    find: text => {
      search.current = text
      void refetch()
    },
  }
}
