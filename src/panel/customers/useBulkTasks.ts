import {useState} from 'react'
import {isBrowser} from '../../platform/device'
import {saveTextFile} from '../../platform/saveTextFile'
import {askFirst} from '../../ui/askFirst'
import {useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {useMeantPress} from '../../ui/useMeantPress'
import {writeCustomersCsv} from './customerCsvExport'
import {type CustomerRecord, nameCustomer} from './customerRecords'
import type {BulkRemoval, FormFeedback} from './registryOperations'
import type {CustomerRegistry} from './useCustomerRegistryState'

type BulkTasksOptions = {
  registry: CustomerRegistry
  /** What passes the search and the filter. */
  filter: (rows: readonly CustomerRecord[]) => readonly CustomerRecord[]
  fileKey: string
  reloadTvUsers: () => Promise<unknown>
  showFeedback: (feedback: FormFeedback) => void
}

/** So many are named before they are removed. */
const MOST_NAMED = 3
const LONGEST_NAME = 120
const UNCOUNTED = 'No se sabe cuántos clientes se eliminaron: compruébelo en la lista antes de repetirlo.'
const SPREADSHEET_MARK = '\uFEFF'

/** What concerns many customers waits until all of them are read. */
export function useBulkTasks({registry, filter, fileKey, reloadTvUsers, showFeedback}: BulkTasksOptions) {
  const [selectionMode, setSelectionMode] = useState(false)
  /** As they were when they were selected. */
  const [chosen, setChosen] = useState<ReadonlyMap<number, CustomerRecord>>(new Map())
  // Who was removed meanwhile, here or by a colleague, can't be removed again.
  const selectedIds = new Set(chosen.size > 0 ? listIds(registry.rows).filter(id => chosen.has(id)) : [])
  /** What is under way, to be shown beside how far it is. */
  const [task, setTask] = useState('')
  const isHere = useIsHere()
  const {tell, isSignedIn} = useTellUser()
  const {isMeant, noteMove} = useMeantPress()

  const clearSelection = () => setChosen(new Map())
  const select = (rows: readonly CustomerRecord[], isSelected: boolean) =>
    setChosen(now => {
      const next = new Map(now)
      for (const row of rows) {
        if (isSelected) next.set(row.id, row)
        else next.delete(row.id)
      }
      return next
    })

  /** Null where the list can't be had: that was told already. */
  const readAllRows = async (name: string, maxAgeMs?: number) => {
    setTask(name)
    const rows = await registry.waitForAllRows(maxAgeMs).catch(() => null)
    setTask('')
    return rows
  }
  const withAllRows = async (
    name: string,
    act: (rows: readonly CustomerRecord[]) => unknown,
    maxAgeMs?: number,
  ) => {
    const rows = await readAllRows(name, maxAgeMs)
    if (rows && isHere()) act(rows)
  }
  /** A colleague may have changed them a moment ago. */
  const withNewestRows = (name: string, act: (rows: readonly CustomerRecord[]) => unknown) =>
    withAllRows(name, act, 0)

  const remove = async (rows: readonly CustomerRecord[]) => {
    const result = await registry.bulkRemoveRecords(listIds(rows), (done, total) =>
      setTask(`Eliminando clientes: ${done} de ${total}`),
    )
    setTask('')
    // Who was selected meanwhile stays so.
    select(rows, false)
    await reloadTvUsers()
    if (!result) return showFeedback({type: 'error', message: UNCOUNTED})
    const message = describeRemoval(result)
    showFeedback({type: result.failed > 0 ? 'error' : 'success', message})
    tell(result.failed > 0 ? 'Eliminación parcial' : 'Eliminación completada', message)
  }
  const confirm = (title: string, message: string, rows: readonly CustomerRecord[]) => {
    const known = rows.filter(({id}) => id)
    if (known.length === 0) return
    const question = `${message} Esta acción no se puede deshacer.`
    const names = known.length > MOST_NAMED ? [] : known.map(nameCustomer).map(cutName)
    askFirst(title, [question, ...names].join('\n\n'), 'Eliminar', () => void remove(known))
  }

  /** Who was selected long ago may have paid since, or somebody else may stand in their record. */
  const askForSelected = (rows: readonly CustomerRecord[]) => {
    const found = rows.filter(({id}) => chosen.has(id))
    const changed = found.filter(row => !isSameRecord(row, chosen.get(row.id)))
    if (changed.length > 0) {
      select(changed, false)
      return tell('Clientes modificados', describeChanged(changed))
    }
    const question = `¿Eliminar ${found.length} cliente(s) seleccionado(s) y su acceso TV?`
    confirm('Eliminar seleccionados', question, found)
  }

  return {
    task,
    selectionMode,
    selectedIds,
    clearSelection,
    toggleSelectionMode: () => {
      setSelectionMode(!selectionMode)
      clearSelection()
    },
    select,
    selectAllFiltered: () =>
      withAllRows('Seleccionando clientes', rows => {
        clearSelection()
        select(filter(rows), true)
      }),
    deleteSelected: () => {
      if (registry.isOld()) void withAllRows('Eliminar seleccionados', askForSelected)
      else askForSelected(registry.rows)
    },
    deleteFiltered: () =>
      withNewestRows('Eliminar visibles', all => {
        const found = filter(all)
        confirm('Eliminar visibles', `¿Eliminar los ${found.length} cliente(s) del filtro actual?`, found)
      }),
    deleteAll: () =>
      withNewestRows('Eliminar todos', all =>
        confirm(
          'Eliminar todos los clientes',
          `¿Eliminar los ${all.length} cliente(s) registrados de esta empresa?`,
          all,
        ),
      ),
    /** The file comes wherever one is by then. */
    handleExport: async () => {
      if (!isMeant()) return
      const rows = await readAllRows('Preparando la exportación')
      if (!rows || !isBrowser || !isSignedIn()) return
      const text = writeCustomersCsv(rows, registry.companyAuthMode ?? 'login')
      void saveTextFile(`clientes_${fileKey}.csv`, SPREADSHEET_MARK + text, 'text/csv')
      // A second press waits while a long list is written.
      noteMove()
    },
  }
}

/** A text that somebody pasted as a name would push the others out of sight. */
const cutName = (name: string) => (name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}…` : name)

const listIds = (rows: readonly CustomerRecord[]) => rows.map(({id}) => id)

const isSameRecord = (one: CustomerRecord, other?: CustomerRecord) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)

function describeChanged(changed: readonly CustomerRecord[]) {
  const names = changed.slice(0, 5).map(nameCustomer)
  const others = changed.length > names.length ? ` y ${changed.length - names.length} más` : ''
  return `Sus datos cambiaron desde que los seleccionó, así que ya no están seleccionados: ${names.join(', ')}${others}.`
}

function describeRemoval({deleted, failed, errors, isCounted}: NonNullable<BulkRemoval>) {
  const sums = `Eliminados: ${deleted}. ${isCounted ? 'Siguen en la lista' : 'Fallidos'}: ${failed}.`
  return errors.length > 0 ? `${sums}\n\nEjemplos:\n${errors.slice(0, 5).join('\n')}` : sums
}
