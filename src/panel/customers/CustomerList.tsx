import {useEffect, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {type CustomerStatus, normalizeCustomerStatusValue} from '../../session/customerStatus'
import {askFirst} from '../../ui/askFirst'
import {useReadOld} from '../../ui/console/serverData'
import {useShell} from '../../ui/shellContext'
import {AddCustomerServiceModal} from './AddCustomerServiceModal'
import {ClientListPagination} from './ClientListPagination'
import {CreateTvAccessModal} from './CreateTvAccessModal'
import {CustomerBulkManageBar} from './CustomerBulkManageBar'
import {CustomerDetailModal} from './CustomerDetailModal'
import {CustomerListTable} from './CustomerListTable'
import {CustomerListToolbar} from './CustomerListToolbar'
import {CustomerReadingLine} from './CustomerReadingLine'
import type {CustomerRecord} from './customerRecords'
import {findCustomers} from './customerSearch'
import {OrphanTvLoginsPanel} from './OrphanTvLoginsPanel'
import {isOrphanRow, type RegistryRow} from './orphanLogins'
import {RegistryBanner} from './RegistryBanner'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'
import type {CustomerEdit, FormFeedback} from './registryOperations'
import {useBulkTasks} from './useBulkTasks'
import type {CustomerRegistry} from './useCustomerRegistryState'
import {usePages} from './usePages'
import {useTvUsers} from './useTvUsers'

type CustomerListProps = {
  companyKey: string
  registry: CustomerRegistry
  /** Names the exported file. */
  fileKey: string
  /** Without it only the logins that belong to nobody show. */
  hasTable: boolean
  onRegister: () => void
  onClose: () => void
}

/** The customers, and what can be done with one or many of them. */
export function CustomerList({
  companyKey,
  registry,
  fileKey,
  hasTable,
  onRegister,
  onClose,
}: CustomerListProps) {
  const {width} = useShell()
  const {rows, orphanRows, companyAuthMode, loading} = registry
  const [typed, setTyped] = useState('')
  const [search, setSearch] = useState('')
  const [statusFilter, setStatusFilter] = useState<CustomerStatus | ''>('')
  const [listBanner, setListBanner] = useState<FormFeedback | null>(null)
  const readOld = useReadOld()
  useEffect(() => {
    const timer = setTimeout(() => setSearch(typed), 150)
    return () => clearTimeout(timer)
  }, [typed])

  const filter = (all: readonly CustomerRecord[]) => {
    const found = findCustomers(all, search)
    return statusFilter
      ? found.filter(({status}) => normalizeCustomerStatusValue(status) === statusFilter)
      : found
  }
  const filtered = filter(rows)
  const {pageRows, pager} = usePages(filtered, search)
  const tvUsers = useTvUsers({companyKey, registry, pageRows})
  const bulk = useBulkTasks({
    ...{registry, filter, fileKey},
    reloadTvUsers: () => tvUsers.reloadTvUsers(),
    showFeedback: setListBanner,
  })
  const isBusy = loading || bulk.task !== ''

  const [cardOf, setCardOf] = useState<CustomerRecord | null>(null)
  // It lies over the card that it was opened from: what was typed there stays.
  const [adding, setAdding] = useState<{what: 'login' | 'service'; to: CustomerRecord} | null>(null)
  // What ends late closes only the window that it was about: another one may be open by then.
  const closeAdding = () => setAdding(now => (now === adding ? null : now))
  // The list may have been read anew since.
  const findNewest = (row: CustomerRecord) => rows.find(({id}) => id === row.id) ?? row
  const customer = cardOf && findNewest(cardOf)
  const addedTo = adding && findNewest(adding.to)
  const openDetail = (row: CustomerRecord) => {
    setCardOf(row)
    void tvUsers.lookUpCustomer(row)
  }
  const openCreateTvAccess = (row: CustomerRecord) => {
    if (companyAuthMode === 'login') setAdding({what: 'login', to: row})
  }
  const removeRow = (row: RegistryRow) =>
    confirmRemoveCustomer(registry, row, () => {
      void tvUsers.reloadTvUsers()
      setCardOf(now => (now?.id === row.id ? null : now))
      setAdding(now => (now?.to.id === row.id ? null : now))
    })
  const handleDetailSave = async (edit: CustomerEdit) => {
    if (!(await registry.updateRecord(edit))) return false
    void registry.reloadCustomerList()
    return true
  }
  const reloadTv = (row: CustomerRecord) => {
    registry.renewCustomer(row)
    return tvUsers.reloadTvUsers(row)
  }

  return (
    <>
      {hasTable && (
        <>
          <View style={customerRegistryStyles.line}>
            <RegistryButton kind="Grey" title="Cerrar" onPress={onClose} />
          </View>
          <RegistryBanner feedback={listBanner} />
          <CustomerListToolbar
            search={typed}
            onSearchChange={text => {
              setTyped(text)
              // Who isn't found may have been registered since.
              readOld()
            }}
            onRefresh={() => {
              void registry.reloadCustomerList()
              void tvUsers.reloadTvUsers()
            }}
            onExport={bulk.handleExport}
            {...{statusFilter}}
            onStatusFilterChange={setStatusFilter}
            totalCount={registry.isWhole || rows.length > 0 ? rows.length : null}
            filteredCount={filtered.length}
            loading={isBusy}
          />
          {/* Beside each other: a line that comes and goes above the button would move it under the finger. */}
          <View style={customerRegistryStyles.line}>
            <View style={[styles.reading, registry.hasFailed && styles.failure]}>
              <CustomerReadingLine {...{registry}} task={bulk.task} />
              {tvUsers.isLoading && <Text style={customerRegistryStyles.hint}>Actualizando datos TV…</Text>}
            </View>
            <RegistryButton kind="Teal" title="+ Registrar cliente" disabled={loading} onPress={onRegister} />
          </View>
          <CustomerBulkManageBar
            selectionMode={bulk.selectionMode}
            onToggleSelectionMode={bulk.toggleSelectionMode}
            selectedCount={bulk.selectedIds.size}
            filteredCount={filtered.length}
            totalCount={rows.length}
            onSelectFiltered={bulk.selectAllFiltered}
            onClearSelection={bulk.clearSelection}
            onDeleteSelected={bulk.deleteSelected}
            onDeleteFiltered={bulk.deleteFiltered}
            onDeleteAll={bulk.deleteAll}
            busy={isBusy}
          />
          {orphanRows.length > 0 && (
            <Text style={customerRegistryStyles.hint}>
              {orphanRows.length} acceso{orphanRows.length === 1 ? '' : 's'} TV sin ficha (ver panel inferior)
            </Text>
          )}
          {filtered.length === 0 ? (
            <Text style={styles.empty}>{describeEmptyList(registry)}</Text>
          ) : (
            <>
              <ClientListPagination {...pager} />
              <CustomerListTable
                rows={pageRows}
                compact={width < 480}
                onViewDetail={openDetail}
                onActivateTvAccess={openCreateTvAccess}
                selectionMode={bulk.selectionMode}
                selectedIds={bulk.selectedIds}
                onToggleRow={id =>
                  bulk.select(
                    pageRows.filter(row => row.id === id),
                    !bulk.selectedIds.has(id),
                  )
                }
                onToggleAllVisible={isSelected => bulk.select(pageRows, isSelected)}
                hasTvAccess={row =>
                  !registry.areCredentialsKnown || !!registry.resolveCredentialForRow(row)?.loginId
                }
                canActivate={companyAuthMode === 'login'}
              />
              <ClientListPagination {...pager} bottom />
            </>
          )}
        </>
      )}
      <OrphanTvLoginsPanel
        {...{registry, search}}
        isOnlyHope={search.trim() !== '' && filtered.length === 0}
        onRemove={removeRow}
      />
      {customer && (
        <CustomerDetailModal
          key={customer.id}
          {...{companyKey, customer, companyAuthMode, loading}}
          credential={registry.resolveCredentialForRow(customer)}
          areCredentialsKnown={registry.areCredentialsKnown}
          tvUsers={tvUsers.tvUsersForCustomer(customer)}
          onClose={() => setCardOf(null)}
          onSave={handleDetailSave}
          onDelete={removeRow}
          onReloadTv={deletedLoginId => {
            if (deletedLoginId) registry.forgetTvLogin(deletedLoginId)
            return reloadTv(customer)
          }}
          onAddService={row => setAdding({what: 'service', to: row})}
          onUpdateLoginClave={registry.updateLoginClave}
          onCreateTvAccess={openCreateTvAccess}
        />
      )}
      {addedTo && adding?.what === 'login' && (
        <CreateTvAccessModal
          registry={registry}
          customer={addedTo}
          onClose={closeAdding}
          onCreated={username => {
            setListBanner({type: 'success', message: `Usuario TV «${username}» creado correctamente.`})
            closeAdding()
            void registry.reloadCustomerList()
            void tvUsers.reloadTvUsers()
          }}
        />
      )}
      {addedTo && adding?.what === 'service' && (
        <AddCustomerServiceModal
          companyKey={companyKey}
          customer={addedTo}
          tvUsers={tvUsers.tvUsersForCustomer(addedTo)}
          onClose={closeAdding}
          onSaved={() => void reloadTv(addedTo)}
        />
      )}
    </>
  )
}

function describeEmptyList({rows, orphanRows, isWhole, hasFailed}: CustomerRegistry) {
  if (!isWhole) return hasFailed ? '' : 'Buscando clientes…'
  if (rows.length > 0) return 'No hay resultados para esta búsqueda o filtro.'
  if (orphanRows.length > 0) {
    return 'No hay fichas de cliente completas. Expanda «Accesos TV sin ficha» abajo o registre un cliente nuevo.'
  }
  return 'No hay clientes registrados todavía.'
}

/** Asks before a row is removed. `onDone` follows, however it ended. */
export function confirmRemoveCustomer(registry: CustomerRegistry, row: RegistryRow, onDone: () => void) {
  const [title, message, label, remove] = isOrphanRow(row)
    ? ([
        'Eliminar acceso TV',
        `¿Eliminar el acceso TV del usuario «${row.username || row.fullName}»? Podrá volver a registrarlo con una ficha completa.`,
        'Eliminar acceso TV',
        () => registry.removeOrphanTvLogin(row.loginId),
      ] as const)
    : ([
        'Eliminar cliente',
        `¿Eliminar a ${row.fullName || 'este cliente'} y su acceso TV?`,
        'Eliminar',
        () => registry.removeRecord(row.id),
      ] as const)
  askFirst(title, message, label, () => void remove().then(onDone))
}

const styles = StyleSheet.create({
  reading: {flexGrow: 1, flexShrink: 1, flexBasis: 120},
  failure: {flexBasis: 'auto'},
  empty: {padding: 32, color: CR_COLORS.textSecondary, fontSize: 14, textAlign: 'center'},
})
