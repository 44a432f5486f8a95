import {Text, View} from 'react-native'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'

type CustomerBulkManageBarProps = {
  selectionMode: boolean
  onToggleSelectionMode: () => void
  selectedCount: number
  filteredCount: number
  totalCount: number
  onSelectFiltered: () => void
  onClearSelection: () => void
  onDeleteSelected: () => void
  onDeleteFiltered: () => void
  onDeleteAll: () => void
  busy: boolean
}

/** It asks for no confirmation: whoever removes does. */
export function CustomerBulkManageBar({
  selectionMode,
  onToggleSelectionMode,
  selectedCount,
  filteredCount,
  totalCount,
  busy,
  ...actions
}: CustomerBulkManageBarProps) {
  const chips = [
    {title: 'Seleccionar visibles', count: filteredCount, act: actions.onSelectFiltered},
    {title: 'Limpiar selección', count: selectedCount, act: actions.onClearSelection},
    {title: 'Eliminar seleccionados', count: selectedCount, act: actions.onDeleteSelected, isDanger: true},
    {title: 'Eliminar visibles', count: filteredCount, act: actions.onDeleteFiltered, isDanger: true},
    {title: 'Eliminar todos', count: totalCount, act: actions.onDeleteAll, isDanger: true},
  ]
  return (
    <View style={customerRegistryStyles.card}>
      <View style={customerRegistryStyles.line}>
        <RegistryButton
          title={selectionMode ? 'Cancelar selección' : 'Gestión por lotes'}
          icon={selectionMode ? 'checkbox' : 'square-outline'}
          isOn={selectionMode}
          disabled={busy}
          onPress={onToggleSelectionMode}
        />
        <Text
          style={[customerRegistryStyles.hint, {flex: 1, minWidth: 200}, !selectionMode && {color: muted}]}
        >
          {selectionMode
            ? `${selectedCount} seleccionado${selectedCount === 1 ? '' : 's'} · ${filteredCount} visibles · ${totalCount} en total`
            : 'Seleccione clientes para eliminar en lote o use acciones masivas sobre el filtro actual.'}
        </Text>
      </View>
      {selectionMode && (
        <View style={customerRegistryStyles.line}>
          {chips.map(({title, count, act, isDanger}) => (
            <RegistryButton
              key={title}
              isSmall
              kind={isDanger ? 'SoftDanger' : 'Plain'}
              title={isDanger ? `${title} (${count})` : title}
              disabled={busy || count === 0}
              onPress={act}
            />
          ))}
        </View>
      )}
    </View>
  )
}

const muted = CR_COLORS.textMuted
