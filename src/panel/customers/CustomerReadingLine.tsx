import {Text, View} from 'react-native'
import {RegistryButton} from './RegistryButton'
import {customerRegistryStyles} from './registryLook'
import type {CustomerRegistry} from './useCustomerRegistryState'
import {MOST_LISTED} from './useRegistryData'

/** How far the reading of the customers is, and what waits for it. */
export function CustomerReadingLine({registry, task}: {registry: CustomerRegistry; task: string}) {
  const {isReading, isWhole, hasFailed, readCount, rows} = registry
  if (hasFailed) {
    return (
      <View style={customerRegistryStyles.line}>
        <Text role="alert" style={[customerRegistryStyles.warning, {flexShrink: 1}]}>
          {isWhole
            ? 'No se pudo actualizar la lista: se muestra la anterior.'
            : rows.length === 0
              ? 'No se pudieron cargar los clientes.'
              : `No se pudieron cargar todos los clientes: faltan los que siguen a los primeros ${rows.length}.`}
        </Text>
        <RegistryButton isSmall title="Reintentar" onPress={registry.reloadCustomerList} />
      </View>
    )
  }
  const reading = isReading && (task || !isWhole) ? `Cargando clientes… ${readCount}` : ''
  const text = [task, reading].filter(Boolean).join(' · ')
  if (text) {
    return (
      <Text role="status" style={customerRegistryStyles.hint}>
        {text}
      </Text>
    )
  }
  if (rows.length < MOST_LISTED) return null
  return (
    <Text style={customerRegistryStyles.hint}>
      Se muestran los {MOST_LISTED} clientes más recientes: si hay más, no están en esta lista.
    </Text>
  )
}
