import {useEffect} from 'react'
import {Text, View} from 'react-native'
import {log} from '../config/log'
import {CustomButton} from '../ui/CustomButton'
import {useServerData} from '../ui/console/serverData'
import {SectionCard} from '../ui/SectionCard'
import {fetchGlobalStats} from './api/lists'
import {developerSurfaceSoft, styles} from './developerTheme'

export function GlobalStatsPage() {
  const {data = [], error, isFetching, refetch} = useServerData('', ['statistics'], () => fetchGlobalStats())
  useEffect(() => {
    if (error) log.error('fetchGlobalStats error', error)
  }, [error])
  const rows = error ? [] : data

  return (
    <SectionCard
      title="Estadísticas globales"
      help="Resumen de reproducciones por empresa (datos del backend)."
    >
      <View style={styles.toolbarRow}>
        <CustomButton title="Actualizar estadísticas" onPress={() => void refetch()} />
      </View>
      {rows.length === 0 && (
        <Text style={styles.emptyText}>
          {isFetching ? 'Cargando…' : 'Sin datos o el backend no expone estadísticas.'}
        </Text>
      )}
      {rows.map(row => (
        <View key={row.companyKey} style={[developerSurfaceSoft, styles.itemCard, {gap: 4}]}>
          <Text role="heading" style={styles.statsTitle}>
            {row.companyName || row.companyKey}
          </Text>
          <Text style={styles.statsLine}>Clave empresa: {row.claveEmpresa || '-'}</Text>
          <Text style={styles.statsLine}>Total reproducciones: {row.totalReproducciones}</Text>
          {row.canales?.map(channel => (
            <Text key={channel.id} style={styles.statsLine}>
              · {channel.nombreCanal}: {channel.totalReproducciones}
            </Text>
          ))}
        </View>
      ))}
    </SectionCard>
  )
}
