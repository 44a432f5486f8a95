import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {useServerData} from '../../ui/console/serverData'
import type {CustomerRecord} from './customerRecords'
import {fetchPanelTvUsers, findPanelTvUsers, type LoginClienteEmpresa, mergePanelTvUsers} from './tvUsers'
import {findTvUsersForCustomer, indexTvUsers, readTvName} from './tvUsersForCustomer'
import type {CustomerRegistry} from './useCustomerRegistryState'

const MOST_AT_ONCE = 500

type Found = {
  users: readonly LoginClienteEmpresa[]
  /** When the first 500 had been read by then. */
  over: number
}

type TvUsersOptions = {
  companyKey: string
  registry: CustomerRegistry
  /** The customers in sight: their accounts are there before a card is opened. */
  pageRows: readonly CustomerRecord[]
}

/** The company's TV login accounts: the first 500, and those of the customers that are looked at. */
export function useTvUsers({companyKey, registry, pageRows}: TvUsersOptions) {
  const all = useServerData(
    companyKey,
    ['tvUsers'],
    () => fetchPanelTvUsers(companyKey, {limit: MOST_AT_ONCE}),
    {isEnabled: companyKey !== ''},
  )
  const {error, dataUpdatedAt: readAt} = all
  useEffect(() => {
    if (error) log.warn('fetchPanelTvUsers', readErrorMessage(error))
  }, [error])

  // Looked up by name, each answer for what it was asked for. Newer than the first 500 until those are read again.
  const [found, setFound] = useState<ReadonlyMap<string, Found>>(new Map())
  const pickFound = (isNewer: boolean) =>
    [...found.values()].flatMap(({users, over}) => ((over === readAt) === isNewer ? users : []))
  const index = indexTvUsers(
    [pickFound(false), all.data ?? [], pickFound(true)].reduce<readonly LoginClienteEmpresa[]>(
      mergePanelTvUsers,
      [],
    ),
  )

  const lookUp = async (names: readonly string[]) => {
    const answers = await Promise.all(
      names.map(async name => {
        const users = await findPanelTvUsers(companyKey, name)
        return [name, {users, over: readAt}] as const
      }),
    )
    setFound(known => new Map([...known, ...answers]))
  }
  const isKnown = (name: string, loginId: number) =>
    index.has(`id:${loginId}`) || index.has(`ui:${name.toLowerCase()}`)
  const missing = pageRows.flatMap(row => {
    const credential = registry.resolveCredentialForRow(row)
    const name = readTvName(row, credential)
    const former = found.get(name)
    if (former) return former.over === readAt ? [] : [name]
    return credential?.loginId && name && !isKnown(name, credential.loginId) ? [name] : []
  })

  const asked = useRef(new Set<string>())
  const lookUpMissing = useEffectEvent(() => {
    const names = [...new Set(missing)].filter(name => !asked.current.has(`${readAt} ${name}`))
    for (const name of names) asked.current.add(`${readAt} ${name}`)
    if (names.length === 0) return
    lookUp(names).catch(cause => log.warn('loadTvUsersForPage', readErrorMessage(cause)))
  })
  const missingKey = all.isFetched && missing.length > 0 ? [readAt, ...missing].join('\n') : ''
  useEffect(() => {
    if (missingKey) lookUpMissing()
  }, [missingKey])

  const lookUpCustomer = async (customer?: CustomerRecord) => {
    const name = customer ? readTvName(customer, registry.resolveCredentialForRow(customer)) : ''
    if (companyKey && name) await lookUp([name]).catch(() => {})
  }
  return {
    isLoading: all.isFetching,
    /** Reads the accounts anew; that of a changed customer by itself, since it may be beyond the first 500. */
    reloadTvUsers: (changed?: CustomerRecord) => Promise.all([all.refetch(), lookUpCustomer(changed)]),
    lookUpCustomer,
    tvUsersForCustomer: (customer: CustomerRecord) =>
      findTvUsersForCustomer(index, companyKey, customer, registry.resolveCredentialForRow(customer)),
  }
}
