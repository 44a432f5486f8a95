import {useRef, useState} from 'react'
import {LOST_CHANGE} from '../../config/lostChanges'
import {useTellUser} from '../../ui/console/serverData'
import {type CompanyAccessMode, normalizeAuthMode} from './companyAccessMode'
import {buildCredentialIndex, findCredential} from './credentialIndex'
import {type CustomerForm, emptiedByMode, emptyCustomerForm} from './customerForm'
import type {CustomerRecord} from './customerRecords'
import {listOrphanTvLogins, type RegistryRow} from './orphanLogins'
import {type CustomerFormValues, registerCustomer} from './registerCustomer'
import {createRegistryOperations, type FormFeedback} from './registryOperations'
import {useRegistryData} from './useRegistryData'

export type CustomerRegistry = ReturnType<typeof useCustomerRegistryState>

/** A company's customers and all that the registry does with them. */
export function useCustomerRegistryState(companyKey: string) {
  const data = useRegistryData(companyKey)
  const [busyCount, setBusyCount] = useState(0)
  const [form, setForm] = useState(emptyCustomerForm)
  const [formFeedback, setFormFeedback] = useState<FormFeedback | null>(null)
  const [chosenPreference, setAuthPreference] = useState<string | null>(null)

  const {companyAuthMode} = data
  const rows = data.records.items
  const credentials = data.credentials.items
  const readAccessMode = () => data.readAuthConfig().then(normalizeAuthMode)
  const company = {companyKey, readAccessMode, rows, credentials}
  const operations = createRegistryOperations({...company, data, tellUser: useTellUser()})
  const credentialIndex = buildCredentialIndex(credentials)
  const renewals = useRef<Promise<unknown>>(Promise.resolve())
  /** The customers before each registration without an answer, by its name: somebody else may come in between. */
  const lost = useRef(new Map<string, readonly CustomerRecord[]>())

  const work = <Answer>(task: Promise<Answer>): Promise<Answer> => {
    setBusyCount(count => count + 1)
    return task.finally(() => setBusyCount(count => count - 1))
  }

  return {
    rows,
    orphanRows: listOrphanTvLogins(rows, data.records.isWhole ? credentials : []),
    /** Until all customers are read, `rows` holds those that came so far. */
    isWhole: data.records.isWhole,
    isReading: data.records.isReading,
    readCount: data.records.readCount,
    /** Others may have changed what is shown. */
    isOld: data.records.isOld,
    hasFailed: data.hasFailed,
    waitForAllRows: (maxAgeMs?: number) => renewals.current.then(() => data.waitForAll(maxAgeMs)),
    renewCustomer: (row: CustomerRecord) => {
      renewals.current = Promise.all([renewals.current, operations.renewCustomer(row)])
    },
    companyAuthMode,
    /** A change is being sent. */
    isSending: busyCount > 0,
    loading: busyCount > 0 || (data.records.isReading && data.records.readCount === 0 && rows.length === 0),
    reloadCustomerList: data.reload,

    credentialIndex,
    /** Without them nobody knows who has a TV login. */
    areCredentialsKnown: data.credentials.isWhole,
    resolveCredentialForRow: (row: RegistryRow | null | undefined) => findCredential(credentialIndex, row),

    form,
    changeForm: (change: Partial<CustomerForm>) => setForm(now => ({...now, ...change})),
    formFeedback,
    /** How the next customer gets in: as the company's mode says, unless it was set. */
    authPreference: chosenPreference ?? companyAuthMode ?? 'login',
    setAuthPreference,

    addRecord: () => {
      setFormFeedback(null)
      const name = form.fullName.trim()
      const rowsBefore = lost.current.get(name)
      const adding = operations.addRecord(form, rowsBefore).then(feedback => {
        setFormFeedback(feedback)
        if (feedback.message === LOST_CHANGE) lost.current.set(name, rowsBefore ?? rows)
        if (feedback.type === 'error') return
        lost.current.delete(name)
        setForm(emptyCustomerForm)
        setAuthPreference(null)
      })
      return work(adding)
    },
    /** What an import hands to each of its rows. */
    readAccessMode,
    /** Throws what is to be shown, and adds nothing to the list here. */
    addRecordFromValues: async (values: CustomerFormValues, mode?: CompanyAccessMode) => {
      const known = mode ? {...company, readAccessMode: async () => mode} : company
      return (await registerCustomer(known, values)).record
    },
    updateRecord: (edit: Parameters<typeof operations.updateRecord>[0]) =>
      work(operations.updateRecord(edit)),
    updateCustomerStatus: (id: number, status: string) => work(operations.updateCustomerStatus(id, status)),
    removeRecord: (id: number) => work(operations.removeRecord(id)),
    bulkRemoveRecords: (ids: readonly unknown[], onProgress?: (done: number, total: number) => void) =>
      work(operations.bulkRemoveRecords(ids, onProgress)),
    createTvAccessForRecord: (row: {id: unknown}, access: {username: string; clave: string}) =>
      work(operations.createTvAccessForRecord(row, access)),
    forgetTvLogin: operations.forgetTvLogin,
    removeOrphanTvLogin: (loginId: number) => work(operations.removeOrphanTvLogin(loginId)),
    updateLoginClave: (loginId: number, clave: string) => work(operations.updateLoginClave(loginId, clave)),
    setCompanyAccessMode: (mode: CompanyAccessMode) => {
      const changing = operations.setCompanyAccessMode(mode).then(isChanged => {
        if (!isChanged) return false
        setForm(now => ({...now, ...emptiedByMode[mode]}))
        setAuthPreference(null)
        return true
      })
      return work(changing)
    },
  }
}
