import {useState} from 'react'
import {useServerData} from '../ui/console/serverData'
import {type Client, fetchClients} from './api/companies'

/** The companies that a search found last. They stay while the next search is under way, and when it fails. */
export function useFoundCompanies(limit: number) {
  const [search, setSearch] = useState('')
  const {data, isFetching, isError, refetch} = useServerData('', ['companies', 'found', search, limit], () =>
    fetchClients({search: search || null, limit, offset: 0}),
  )
  const [companies, setCompanies] = useState<readonly Client[]>()
  if (data && data !== companies) setCompanies(data)

  return {
    companies: companies ?? noCompanies,
    isLoading: isFetching,
    hasFailed: isError && !isFetching,
    setSearch,
    /** Also when it is the same search again. */
    find: (text: string) => (text === search ? void refetch() : setSearch(text)),
  }
}

const noCompanies: readonly Client[] = []
