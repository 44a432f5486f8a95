import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {CUSTOMER_STATUS_OPTIONS, type CustomerStatus} from '../../session/customerStatus'
import {AppTextInput} from '../../ui/AppTextInput'
import {ChoiceChips} from '../../ui/form/ChoiceChips'
import {Icon} from '../../ui/Icon'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'

type CustomerListToolbarProps = {
  search: string
  onSearchChange: (text: string) => void
  onRefresh: () => void
  onExport: () => void
  onImport?: () => void
  /** Empty for all customers. */
  statusFilter: CustomerStatus | ''
  onStatusFilterChange: (status: CustomerStatus | '') => void
  /** Null until one is known. */
  totalCount: number | null
  filteredCount: number
  loading?: boolean
}

const statuses = [{value: '', label: 'Todos'}, ...CUSTOMER_STATUS_OPTIONS]

export function CustomerListToolbar({
  search,
  onSearchChange,
  onRefresh,
  onExport,
  onImport,
  statusFilter,
  onStatusFilterChange,
  totalCount,
  filteredCount,
  loading = false,
}: CustomerListToolbarProps) {
  const [isFilterOpen, setIsFilterOpen] = useState(false)
  const ending = totalCount === 1 ? '' : 's'
  return (
    <View style={{gap: 10}}>
      <View style={customerRegistryStyles.line}>
        <View style={styles.search}>
          <Icon name="search" size={18} color={CR_COLORS.textMuted} style={styles.searchIcon} />
          <AppTextInput
            aria-label="Buscar clientes"
            value={search}
            onChangeText={onSearchChange}
            placeholder="Buscar nombre, documento, teléfono…"
            autoCapitalize="none"
            autoCorrect={false}
            returnKeyType="search"
            style={styles.searchInput}
          />
          {search.trim() !== '' && (
            <Pressable
              role="button"
              aria-label="Borrar búsqueda"
              onPress={() => onSearchChange('')}
              style={styles.clear}
            >
              <Icon name="close-circle" size={20} color={CR_COLORS.textMuted} />
            </Pressable>
          )}
        </View>
        <RegistryButton
          title="Filtros"
          icon="options-outline"
          isOn={isFilterOpen}
          onPress={() => setIsFilterOpen(!isFilterOpen)}
        />
        <RegistryButton title="Exportar" icon="download-outline" disabled={loading} onPress={onExport} />
        {onImport && (
          <RegistryButton
            title="Importar CSV"
            icon="cloud-upload-outline"
            disabled={loading}
            onPress={onImport}
          />
        )}
        <RegistryButton
          kind="Ghost"
          label="Actualizar lista"
          icon="refresh"
          disabled={loading}
          onPress={onRefresh}
        />
      </View>
      {totalCount !== null && (
        <Text style={customerRegistryStyles.hint}>
          {filteredCount === totalCount
            ? `${totalCount} cliente${ending} registrado${ending}`
            : `${filteredCount} de ${totalCount} clientes`}
        </Text>
      )}
      {isFilterOpen && (
        <View style={customerRegistryStyles.card}>
          <Text style={customerRegistryStyles.caption}>ESTADO</Text>
          <ChoiceChips
            label="Estado"
            options={statuses}
            value={statusFilter}
            onChange={value => onStatusFilterChange(value as CustomerStatus | '')}
          />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  search: {flexGrow: 1, flexShrink: 1, flexBasis: 220, minWidth: 220, justifyContent: 'center'},
  searchIcon: {position: 'absolute', left: 12, zIndex: 1},
  searchInput: {paddingHorizontal: 40, borderRadius: 10},
  clear: {
    position: 'absolute',
    right: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
