import {Pressable, StyleSheet, Text, View} from 'react-native'
import {customerStatusDisplay, normalizeCustomerStatusValue} from '../../session/customerStatus'
import type {TableColumn} from '../../ui/console/console.types'
import {DataTable} from '../../ui/console/DataTable'
import {MovingRows} from '../../ui/console/MovingRows'
import {Icon} from '../../ui/Icon'
import {useShell} from '../../ui/shellContext'
import {type CustomerRecord, identifyCustomer, nameCustomer} from './customerRecords'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'

type CustomerListTableProps = {
  rows: readonly CustomerRecord[]
  onViewDetail: (row: CustomerRecord) => void
  /** As wide as its place, instead of scrolling sideways. */
  compact?: boolean
  selectionMode?: boolean
  selectedIds?: ReadonlySet<number>
  onToggleRow?: (id: number) => void
  onToggleAllVisible?: (isSelected: boolean) => void
  onActivateTvAccess?: (row: CustomerRecord) => void
  hasTvAccess?: (row: CustomerRecord) => boolean
  /** Only where viewers sign in. */
  canActivate?: boolean
}

const nobody: ReadonlySet<number> = new Set()

/** One page of customers. */
export function CustomerListTable({
  rows,
  onViewDetail,
  compact = false,
  selectionMode = false,
  selectedIds = nobody,
  onToggleRow,
  onToggleAllVisible,
  onActivateTvAccess,
  hasTvAccess = () => true,
  canActivate = true,
}: CustomerListTableProps) {
  const {width} = useShell()
  if (rows.length === 0) return null
  const isNarrow = width < 480
  const isPageSelected = rows.every(({id}) => selectedIds.has(id))

  const columns: (TableColumn<CustomerRecord> | false)[] = [
    selectionMode && {
      key: 'selection',
      title: '',
      ...(isNarrow ? {width: 40} : {flex: 0.45}),
      render: row => (
        <TickBox
          label={`Seleccionar ${nameCustomer(row)}`}
          isTicked={selectedIds.has(row.id)}
          onPress={() => onToggleRow?.(row.id)}
        />
      ),
    },
    // On a phone the names need its place beside the boxes; the status stands there in words.
    !(isNarrow && selectionMode) && {
      key: 'dot',
      title: '',
      ...(isNarrow ? {width: 34} : {flex: 0.5}),
      render: ({status}) => <StatusDot status={status} />,
    },
    !isNarrow && {key: 'document', title: 'Documento / ID', flex: 1.1, render: drawDocument},
    {
      key: 'name',
      title: 'Nombre del cliente',
      flex: isNarrow ? 2 : 1.8,
      render: row => (
        <>
          <Text numberOfLines={2} style={styles.name}>
            {row.fullName || '—'}
          </Text>
          {isNarrow && <Text style={styles.smallDocument}>{readDocument(row)}</Text>}
        </>
      ),
    },
    width >= 640 && {key: 'phone', title: 'Teléfono', flex: 1.2, render: drawPhone},
    {
      key: 'status',
      title: 'Estatus',
      ...(isNarrow ? {width: 112} : {flex: 1}),
      render: ({status}) => <StatusPill status={status} />,
    },
    {
      key: 'actions',
      title: 'Acciones',
      // The words beside the icons need their place.
      ...(isNarrow ? {width: 98} : width >= 768 ? {width: 192} : {flex: 0.7}),
      align: 'center',
      render: row => {
        if (!canActivate) return null
        const isMissing = !hasTvAccess(row)
        const title = isMissing ? 'Activar usuario' : 'Ver ficha'
        return (
          <RegistryButton
            isSmall
            kind={isMissing ? 'Green' : 'Ghost'}
            icon={isMissing ? 'person-add-outline' : 'eye-outline'}
            title={width >= 768 ? title : undefined}
            label={isMissing ? 'Crear usuario TV para este cliente' : 'Ver ficha del cliente'}
            disabled={isMissing && selectionMode}
            onPress={() => (isMissing ? onActivateTvAccess?.(row) : onViewDetail(row))}
          />
        )
      },
    },
  ]

  return (
    <MovingRows isOff={!selectionMode}>
      <DataTable
        columns={columns.filter(column => column !== false)}
        rows={rows}
        rowKey={identifyCustomer}
        onRowPress={row => (selectionMode ? onToggleRow?.(row.id) : onViewDetail(row))}
        rowStyle={({id}) => selectedIds.has(id) && styles.selected}
        minWidth={compact ? 0 : 720}
        pager={null}
        aboveRows={
          selectionMode && (
            <View style={styles.pageRow}>
              <TickBox
                label="Seleccionar esta página"
                isTicked={isPageSelected}
                onPress={() => onToggleAllVisible?.(!isPageSelected)}
              />
              <Text style={styles.pageText}>
                {isPageSelected ? 'Quitar selección de esta página' : 'Seleccionar todos en esta página'}
              </Text>
            </View>
          )
        }
      />
    </MovingRows>
  )
}

const readDocument = ({documentNumber, username}: CustomerRecord) => documentNumber || username || '—'

const drawDocument = (row: CustomerRecord) => (
  <Text numberOfLines={1} style={styles.text}>
    {readDocument(row)}
  </Text>
)

const drawPhone = ({phone}: CustomerRecord) => (
  <Text numberOfLines={1} style={styles.text}>
    {phone || '—'}
  </Text>
)

function StatusDot({status}: {status: string}) {
  const isActive = normalizeCustomerStatusValue(status) === 'active'
  return (
    <View
      role="img"
      aria-label={isActive ? 'Activo' : 'Inactivo o suspendido'}
      style={[styles.dot, isActive ? styles.activeDot : styles.otherDot]}
    />
  )
}

export function StatusPill({status}: {status: string}) {
  const {label, bg, color} = customerStatusDisplay(status)
  return <Text style={[customerRegistryStyles.pill, {backgroundColor: bg, color}]}>{label}</Text>
}

function TickBox({label, isTicked, onPress}: {label: string; isTicked: boolean; onPress: () => void}) {
  return (
    <Pressable role="checkbox" aria-checked={isTicked} aria-label={label} hitSlop={8} onPress={onPress}>
      <Icon
        name={isTicked ? 'checkbox' : 'square-outline'}
        size={22}
        color={isTicked ? CR_COLORS.brand : CR_COLORS.textMuted}
      />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  text: {color: CR_COLORS.textPrimary, fontSize: 14},
  name: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 19, fontWeight: '700'},
  smallDocument: {color: CR_COLORS.textSecondary, fontSize: 12},
  dot: {width: 10, height: 10, borderRadius: 5, borderWidth: 1},
  activeDot: {borderColor: '#bbf7d0', backgroundColor: CR_COLORS.success},
  otherDot: {borderColor: '#fecaca', backgroundColor: CR_COLORS.danger},
  selected: {backgroundColor: '#eff6ff'},
  pageRow: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    borderBottomWidth: 1,
    borderBottomColor: CR_COLORS.borderLight,
    backgroundColor: '#f8fafc',
  },
  pageText: {color: CR_COLORS.textSecondary, fontSize: 13},
})
