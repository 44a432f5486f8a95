import {useEffect} from 'react'
import {log} from '../../config/log'
import {useServerData} from '../../ui/console/serverData'
import {fetchDeveloperIptvOverview} from '../api/lists'

/** How the companies' lists stand; read again by each page that opens with it. */
export function useIptvOverview() {
  const {data, error, isFetching, refetch} = useServerData('', ['iptvOverview'], fetchDeveloperIptvOverview)
  useEffect(() => {
    if (error) log.error('fetchIptvOverview', error)
  }, [error])
  return {
    rows: error ? [] : (data ?? []),
    isKnown: !error && data !== undefined,
    isLoading: isFetching,
    failure: error ? 'No se pudieron cargar las empresas del servidor.' : '',
    refresh: () => void refetch(),
  }
}
