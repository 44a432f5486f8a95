import {log} from '../../config/log'
import {fetchPanelUsageDashboard, type PanelUsageDashboard} from '../../config/usageStatistics'
import {type AuthEntry, type ClientAuthConfig, fetchAuthEntries, fetchClientAuthConfig} from '../accessMode'
import {fetchCustomerRecords, MAX_CUSTOMER_RECORDS} from '../customers/customerRecords'

export type DashboardMetrics = {
  customers: {total: number; byIp: number; byLogin: number; areMore: boolean}
  authEntries: readonly AuthEntry[]
  authConfig: ClientAuthConfig | null
  usage: PanelUsageDashboard | null
}

export const emptyDashboardMetrics: DashboardMetrics = {
  customers: {total: 0, byIp: 0, byLogin: 0, areMore: false},
  authEntries: [],
  authConfig: null,
  usage: null,
}

/** All figures of one moment: when one of them can't be had, none is taken. */
export async function fetchDashboardMetrics(
  companyKey: string,
  days: number,
  signal?: AbortSignal,
): Promise<DashboardMetrics> {
  try {
    const [customers, authEntries, authConfig, usage] = await Promise.all([
      fetchCustomerRecords(companyKey, {signal}),
      fetchAuthEntries(companyKey),
      fetchClientAuthConfig(companyKey),
      fetchPanelUsageDashboard(companyKey, days),
    ])
    const byIp = customers.filter(({authPreference}) => authPreference?.toLowerCase() === 'whitelist').length
    const total = customers.length
    return {
      customers: {total, byIp, byLogin: total - byIp, areMore: total >= MAX_CUSTOMER_RECORDS},
      authEntries,
      authConfig,
      usage,
    }
  } catch (error) {
    if (!signal?.aborted) log.error('refreshDashboardMetrics', error)
    throw error
  }
}

const accessLabels: Record<string, string | undefined> = {
  whitelist: 'Whitelist / IP',
  open: 'Libre',
  login: 'Login',
}

export function getAccessLabel(config: ClientAuthConfig | null): string {
  return accessLabels[config?.authMode?.toLowerCase() ?? ''] ?? 'No definido'
}
