import {log} from '../../config/log'
import {isLostChange} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {normalizeCustomerStatusValue} from '../../session/customerStatus'
import {appAlert} from '../../ui/appAlert'
import type {TellUser} from '../../ui/console/tellUser'
import {ACCESS_OUTDATED, saveAccess} from '../saveAccess'
import {type CompanyAccessMode, normalizeAuthMode} from './companyAccessMode'
import {fetchPanelCustomerCredentials} from './customerCredentials'
import {
  type BulkRemoveResult,
  bulkRemoveCustomerRecords,
  type CustomerRecord,
  fetchCustomerRecords,
  listRecordIds,
  removeCustomerRecord,
  updateCustomerRecord,
} from './customerRecords'
import {listOrphanTvLogins} from './orphanLogins'
import {
  type CustomerFormValues,
  createTvAccess,
  describeRegistration,
  describeRegistrationFailure,
  type KnownCompany,
  registerCustomer,
  textOrNull,
  trimText,
} from './registerCustomer'
import {deletePanelTvUser, updatePanelTvUserPassword} from './tvUsers'
import type {useRegistryData} from './useRegistryData'

export type FormFeedback = {
  type: 'success' | 'error'
  message: string
  /** Of the field to type on in, where it isn't the first one. */
  label?: string
}

/** What was changed of a customer; the rest stays as it is by now. */
export type CustomerEdit = {id: number} & Partial<
  Pick<CustomerRecord, 'fullName' | 'email' | 'phone' | 'documentNumber' | 'plan' | 'note' | 'status'>
>

/** Null: an answer got lost, and the list that would tell can't be read. */
export type BulkRemoval = (BulkRemoveResult & {isCounted?: boolean}) | null

const CHUNK = 200
const MOST_ERRORS = 20

type Registry = KnownCompany & {data: ReturnType<typeof useRegistryData>; tellUser: TellUser}

/** Each operation tells how it ended, except those that throw what is to be shown. */
export function createRegistryOperations({data, tellUser, ...company}: Registry) {
  const {tell, tellFailure, tellRefusal} = tellUser
  const {companyKey, rows} = company

  const forgetCustomers = (ids: ReadonlySet<number>) => {
    const keys = new Set(rows.filter(({id}) => ids.has(id)).map(({customerKey}) => customerKey))
    data.records.correct(records => records.filter(({id}) => !ids.has(id)))
    data.credentials.correct(logins =>
      logins.filter(({customerKey}) => !customerKey || !keys.has(customerKey)),
    )
  }

  /** A login made just now is known before the whole list of them is read again. */
  const learnCredential = async (usuarioCi: string) => {
    const found = await fetchPanelCustomerCredentials(companyKey, {usuarioCi}).catch(() => [])
    data.credentials.correct(known => {
      const ids = new Set(known.map(({loginId}) => Number(loginId)))
      return [...known, ...found.filter(({loginId}) => !ids.has(Number(loginId)))]
    })
  }

  const forgetTvLogin = (id: number) =>
    data.credentials.correct(known => known.filter(({loginId}) => Number(loginId) !== Number(id)))

  /** A colleague may have given the login to a customer, who would be locked out. */
  const refuseOwned = async (id: number) => {
    const shown = data.credentials.items.find(({loginId}) => Number(loginId) === Number(id))
    const name = shown?.usuarioCi
    if (!name) return
    const [logins, owners] = await Promise.all([
      fetchPanelCustomerCredentials(companyKey, {usuarioCi: name}),
      fetchCustomerRecords(companyKey, {search: name}),
    ])
    const login = logins.filter(({loginId}) => Number(loginId) === Number(id))
    if (login.length > 0 && listOrphanTvLogins(owners, login).length === 0) {
      throw new Error('Este acceso TV ya pertenece a un cliente, así que no se eliminó.')
    }
  }

  const updateRecord = async ({id, ...edit}: CustomerEdit): Promise<boolean | undefined> => {
    if (!id) return appAlert('Registro inválido') as undefined
    if ('fullName' in edit && !trimText(edit.fullName)) return appAlert('Nombre requerido') as undefined
    const change = Object.entries(edit).map(([name, value]) => [
      name,
      name === 'status' ? normalizeCustomerStatusValue(value) : textOrNull(value),
    ])
    try {
      const record = await updateCustomerRecord({...Object.fromEntries(change), id})
      if (!record) throw new Error('The server has no such customer.')
      data.records.correct(records => records.map(known => (known.id === record.id ? record : known)))
      tell('Cliente actualizado', `${trimText(record.fullName)} guardado correctamente.`)
      return true
    } catch (error) {
      tellRefusal('updateRecord error', error, 'No se pudo actualizar el registro')
      return false
    }
  }

  /** After a lost answer only the list tells who is gone. */
  const countRemoved = async (ids: readonly number[], errors: string[]): Promise<BulkRemoval> => {
    const records = await data.records.waitForAll(0).catch(() => null)
    if (!records) return null
    const left = new Set(records.map(({id}) => id))
    const gone = ids.filter(id => !left.has(id))
    forgetCustomers(new Set(gone))
    return {deleted: gone.length, failed: ids.length - gone.length, errors, isCounted: true}
  }

  return {
    updateRecord,
    /** Reads one customer anew, whose screens or services were changed with their TV login. */
    renewCustomer: async ({id, documentNumber, username, fullName}: CustomerRecord) => {
      const search = documentNumber || username || fullName
      const found = await fetchCustomerRecords(companyKey, {search}).catch(() => [])
      const record = found.find(row => row.id === id)
      if (!record) return void (await data.records.reload())
      data.records.correct(records => records.map(known => (known.id === id ? record : known)))
    },
    /** One that was deleted elsewhere. */
    forgetTvLogin,

    /** Answers what the form shows of it. */
    addRecord: async (
      values: CustomerFormValues,
      rowsBefore?: readonly CustomerRecord[],
    ): Promise<FormFeedback> => {
      try {
        const forget = (id: number) => forgetCustomers(new Set([id]))
        const {record, mode} = await registerCustomer({...company, rowsBefore}, values, forget)
        // The list may have been read since they were made.
        data.records.correct(records => [record, ...records.filter(({id}) => id !== record.id)])
        const learning = mode === 'login' ? learnCredential(trimText(values.username)) : Promise.resolve()
        void learning.then(data.reload)
        const told = describeRegistration(mode, values, record)
        tell('Cliente creado', told.alert)
        return {type: 'success', message: told.feedback}
      } catch (error) {
        const {title, text, isDuplicate} = describeRegistrationFailure(error)
        if (isDuplicate) void data.reload()
        if (title === 'Error') log.error('addRecord error', error)
        tell(title, text)
        return {type: 'error', message: text, ...(isDuplicate && {label: 'Usuario login'})}
      }
    },

    updateCustomerStatus: async (id: number, status: string) => {
      const row = rows.find(known => known.id === id)
      if (!row) return appAlert('Registro inválido') as undefined
      if (normalizeCustomerStatusValue(status) === normalizeCustomerStatusValue(row.status)) return true
      return updateRecord({id, status})
    },

    removeRecord: async (id: number) => {
      try {
        await removeCustomerRecord(id)
        forgetCustomers(new Set([id]))
        tell('Cliente eliminado', 'El registro se eliminó correctamente.')
      } catch (error) {
        tellRefusal('removeRecord error', error, 'No se pudo eliminar el registro')
        // A colleague may have removed them before.
        if (!isLostChange(error)) void data.reload()
      }
    },

    bulkRemoveRecords: async (
      asked: readonly unknown[],
      onProgress?: (done: number, total: number) => void,
    ): Promise<BulkRemoval> => {
      const ids = listRecordIds(asked)
      const result: BulkRemoveResult = {deleted: 0, failed: 0, errors: []}
      if (ids.length === 0) {
        appAlert('Sin selección', 'No hay clientes seleccionados para eliminar.')
        return result
      }
      const gone = new Set<number>()
      const addErrors = (errors: readonly unknown[] = []) =>
        result.errors.push(...errors.map(String).slice(0, MOST_ERRORS - result.errors.length))
      try {
        for (let start = 0; start < ids.length; start += CHUNK) {
          onProgress?.(start, ids.length)
          const chunk = ids.slice(start, start + CHUNK)
          const answer = await bulkRemoveCustomerRecords(companyKey, chunk)
          result.deleted += Number(answer.deleted) || 0
          result.failed += Number(answer.failed) || 0
          addErrors(answer.errors ?? [])
          if (!Number(answer.failed)) for (const id of chunk) gone.add(id)
        }
      } catch (error) {
        if (isLostChange(error)) {
          tellFailure('bulkRemoveRecords error', error, '')
          // The list may not be had.
          forgetCustomers(gone)
          return countRemoved(ids, result.errors)
        }
        // What the earlier parts removed is gone all the same.
        result.failed = ids.length - result.deleted
        addErrors([readErrorMessage(error, 'No se pudo completar la eliminación masiva')])
        tellFailure('bulkRemoveRecords error', error, 'No se pudo completar la eliminación masiva')
      }
      forgetCustomers(gone)
      void data.reload()
      return result
    },

    createTvAccessForRecord: async (row: {id: unknown}, access: {username: string; clave: string}) => {
      const added = await createTvAccess(company, row.id, access).catch(error => {
        // A colleague may have given them one.
        if (!isLostChange(error)) void data.credentials.reload()
        throw error
      })
      await learnCredential(access.username.trim())
      return added
    },

    removeOrphanTvLogin: async (id: number) => {
      if (!(Number(id) > 0)) {
        appAlert('Error', 'Acceso TV no válido')
        return false
      }
      try {
        await refuseOwned(id)
        await deletePanelTvUser(id)
        forgetTvLogin(id)
        void data.reload()
        tell('Acceso TV eliminado', 'Ya puede registrar de nuevo ese usuario TV con una ficha de cliente.')
        return true
      } catch (error) {
        tellFailure('removeOrphanTvLogin error', error, 'No se pudo eliminar el acceso TV')
        if (!isLostChange(error)) void data.reload()
        return false
      }
    },

    updateLoginClave: async (loginId: number, typed: string): Promise<boolean | undefined> => {
      const clave = typed.trim()
      if (!(Number(loginId) > 0)) return appAlert('Error', 'Usuario TV no vinculado') as undefined
      if (!clave) return appAlert('Clave requerida', 'Escriba la nueva contraseña') as undefined
      try {
        await updatePanelTvUserPassword(loginId, clave)
        data.credentials.correct(known =>
          known.map(login =>
            Number(login.loginId) === Number(loginId) ? {...login, hasPassword: true} : login,
          ),
        )
        void data.credentials.reload()
        return true
      } catch (error) {
        tellFailure('updateLoginClave error', error, 'No se pudo actualizar la clave')
        return false
      }
    },

    setCompanyAccessMode: async (mode: CompanyAccessMode) => {
      const shown = data.authConfig
      const hasLists = mode === 'whitelist'
      // Where a list decides already, the other one may have been switched off on purpose.
      const isSet = hasLists && shown?.authMode === mode && (shown.whitelistEnabled || shown.blacklistEnabled)
      const lists = isSet ? {} : {whitelistEnabled: hasLists, blacklistEnabled: hasLists}
      try {
        const {isOutdated, config: saved} = await saveAccess({
          clientKey: companyKey,
          shown,
          pressed: {authMode: mode, ...lists},
        })
        if (isOutdated) {
          data.setAuthConfig(saved)
          tell(...ACCESS_OUTDATED)
          return false
        }
        if (!saved) throw new Error('The server has no such company.')
        data.setAuthConfig(saved)
        tell(
          'Modo de acceso actualizado',
          `La empresa usará acceso: ${modeLabels[normalizeAuthMode(saved)]}.`,
        )
        return true
      } catch (error) {
        tellRefusal('setCompanyAccessMode error', error, 'No se pudo cambiar el modo de acceso de la empresa')
        return false
      }
    },
  }
}

const modeLabels: Record<CompanyAccessMode, string> = {
  whitelist: 'Whitelist / IP',
  login: 'Login',
  open: 'Libre',
}
