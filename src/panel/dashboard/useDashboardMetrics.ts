import {useState} from 'react'
import {readErrorMessage} from '../../config/readErrorMessage'
import {useServerData} from '../../ui/console/serverData'
import {usePanel} from '../panelContext'
import {emptyDashboardMetrics, fetchDashboardMetrics} from './dashboardMetrics'

/** The figures of the chosen period. Until they come, and when they don't, the former ones stay. */
export function useDashboardMetrics() {
  const {companyKey, dashboardPeriodDays: days} = usePanel()
  const {data, error, isFetching, refetch} = useServerData(
    companyKey,
    ['dashboard', days],
    signal => fetchDashboardMetrics(companyKey, days, signal),
    {isEnabled: Boolean(companyKey), isKept: true},
  )
  const [former, setFormer] = useState(data)
  if (data && data !== former) setFormer(data)

  return {
    metrics: data ?? former ?? emptyDashboardMetrics,
    isLoading: isFetching,
    error: error && !isFetching ? readErrorMessage(error, 'No se pudo cargar el dashboard') : '',
    refresh: refetch,
  }
}
