import {useEffect, useEffectEvent, useState} from 'react'
import {useServerData} from '../../ui/console/serverData'
import {fetchClients} from '../api/companies'

const SHOWN = 200
const TYPING_MS = 350

/** Finds companies while the operator types. What was found stays when a search fails. */
export function useCompanySearch() {
  const [text, setText] = useState('')
  const {data, isFetching, isError, refetch} = useServerData(
    '',
    ['companies', 'found'],
    () => fetchClients({search: text.trim() || null, limit: SHOWN, offset: 0}),
    // Each search is asked for below.
    {isEnabled: false},
  )
  const search = () => void refetch()

  const searchTyped = useEffectEvent(search)
  const sought = text.trim()
  useEffect(() => {
    const timer = setTimeout(() => searchTyped(), sought ? TYPING_MS : 0)
    return () => clearTimeout(timer)
  }, [sought])

  const hasFailed = isError && !isFetching
  return {
    text,
    setText,
    companies: data ?? [],
    isLoading: isFetching || (data === undefined && !hasFailed),
    hasFailed,
    search,
  }
}
