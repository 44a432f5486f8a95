import {useEffect, useEffectEvent} from 'react'
import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {appAlert} from '../../ui/appAlert'
import {useServerData, useShowSaved, useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {useServerList} from '../../ui/console/useServerList'
import {type ClientAuthConfig, fetchClientAuthConfig} from '../accessMode'
import {normalizeAuthMode} from './companyAccessMode'
import {fetchPanelCustomerCredentials, type PanelCustomerCredential} from './customerCredentials'
import {type CustomerRecord, identifyCustomer, readCustomerPages} from './customerRecords'
import {prepareSearch} from './customerSearch'

export const MOST_LISTED = 50_000
/** Later pages are drawn a few at a time. */
const PART_SIZE = 2000

const UNREADABLE = 'No se pudieron cargar los registros de clientes'

/** What the registry knows of a company: its customers, their TV logins and how viewers get in. */
export function useRegistryData(companyKey: string) {
  const records = useServerList<CustomerRecord>(companyKey, ['customers'], (onPart, signal) =>
    readCustomers(companyKey, onPart, signal),
  )
  const credentials = useServerList<PanelCustomerCredential>(
    companyKey,
    ['credentials'],
    async (onPart, signal) => onPart(await fetchPanelCustomerCredentials(companyKey, {signal})),
  )
  const mode = useServerData(companyKey, ['accessMode'], () => fetchClientAuthConfig(companyKey))
  const showSaved = useShowSaved(companyKey)
  const setAuthConfig = (config: ClientAuthConfig | null) => showSaved(['accessMode'], () => config)

  const failure = records.error ?? (mode.isFetching ? null : mode.error)
  const hasFailed = failure !== null
  const tellFailure = useEffectEvent(() => {
    log.error('fetchRows error', failure)
    appAlert('Error', UNREADABLE)
  })
  useEffect(() => {
    // Both may fail, one after the other.
    if (hasFailed) tellFailure()
  }, [hasFailed])
  const isHere = useIsHere()
  const {tell} = useTellUser()
  const {error: credentialsError} = credentials
  useEffect(() => {
    if (credentialsError) log.warn('panelCustomerCredentials:', readErrorMessage(credentialsError))
  }, [credentialsError])

  return {
    records,
    credentials,
    /** Null until it is known. */
    companyAuthMode: mode.data === undefined ? null : normalizeAuthMode(mode.data),
    authConfig: mode.data ?? null,
    setAuthConfig,
    /** As it is by now: a colleague may have changed it. The page shows it from then on. */
    readAuthConfig: async () => {
      const config = await fetchClientAuthConfig(companyKey, {asksAnew: true})
      setAuthConfig(config)
      return config
    },
    hasFailed,
    /** Throws when the customers can't be had. Whoever has left the page by then is told so, too. */
    waitForAll: (maxAgeMs?: number) =>
      records.waitForAll(maxAgeMs).catch(error => {
        if (!isHere()) tell('Error', UNREADABLE)
        throw error
      }),
    /** Reads all of it anew; what is shown stays until then. */
    reload: () => Promise.all([records.reload(), credentials.reload(), mode.refetch()]),
  }
}

/** The first page at once, the others in larger parts. A page that fails is asked for once more. */
async function readCustomers(
  companyKey: string,
  onPart: (records: readonly CustomerRecord[]) => void,
  signal: AbortSignal,
) {
  let read = 0
  let part: CustomerRecord[] = []
  const known = new Set<string>()
  // Whoever is registered meanwhile moves the others on, into the page that comes next.
  const isNew = (record: CustomerRecord) => {
    const key = identifyCustomer(record)
    return !known.has(key) && known.add(key)
  }
  const readFrom = (startOffset: number) =>
    readCustomerPages(
      companyKey,
      page => {
        prepareSearch(page)
        part.push(...page.filter(isNew))
        const isFirst = read === 0
        read += page.length
        if (isFirst || part.length >= PART_SIZE) {
          onPart(part)
          part = []
        }
        return read < MOST_LISTED
      },
      {startOffset, signal},
    )
  for (let failedAt = -1; ; ) {
    try {
      await readFrom(read)
      break
    } catch (error) {
      if (signal.aborted || failedAt === read) throw error
      failedAt = read
    }
  }
  onPart(part)
}
