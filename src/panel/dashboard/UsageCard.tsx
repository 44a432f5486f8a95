import type {ReactNode} from 'react'
import {Pressable, Text, View} from 'react-native'
import {
  contentKindLabel,
  formatProgressDuration,
  type PanelUsageDashboard,
} from '../../config/usageStatistics'
import {PanelCard} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {Figure, StatTile} from './Figure'

const periods = [7, 14, 30]

type UsageCardProps = {usage: PanelUsageDashboard | null; isLoading: boolean}

export function UsageCard({usage, isLoading}: UsageCardProps) {
  const styles = usePanelStyles()
  const {dashboardPeriodDays, setDashboardPeriodDays} = usePanel()
  const hint = isLoading
    ? 'Cargando estadísticas…'
    : 'Pulse «Actualizar dashboard» para cargar métricas de uso.'

  return (
    <PanelCard
      title="Estadísticas de uso TV"
      help={`Métricas de audiencia y contenido en los últimos ${dashboardPeriodDays} días. Los tiempos de progreso son aproximados (última posición guardada por dispositivo).`}
    >
      <View role="radiogroup" aria-label="Periodo" style={styles.dashboardUsageToolbar}>
        <Text style={styles.dashboardMetaMuted}>Periodo:</Text>
        {periods.map(days => {
          const isChosen = days === dashboardPeriodDays
          return (
            <Pressable
              key={days}
              role="radio"
              aria-checked={isChosen}
              onPress={() => setDashboardPeriodDays(days)}
              style={[styles.dashboardPeriodChip, isChosen && styles.dashboardPeriodChipActive]}
            >
              <Text
                style={[styles.dashboardPeriodChipText, isChosen && styles.dashboardPeriodChipTextActive]}
              >
                {days} días
              </Text>
            </Pressable>
          )
        })}
      </View>
      {usage ? <Usage {...usage} /> : <Text style={styles.dashboardMetaMuted}>{hint}</Text>}
    </PanelCard>
  )
}

function Usage({
  distinctDevicesPeriod,
  totalChannelPlays,
  playsByKind,
  generatedAt,
  ...tops
}: PanelUsageDashboard) {
  const styles = usePanelStyles()
  return (
    <>
      <View style={styles.dashboardCardsGrid}>
        <Figure label="Dispositivos en periodo" value={distinctDevicesPeriod} />
        <Figure label="Reproducciones TV en vivo" value={totalChannelPlays} />
      </View>
      <View style={[styles.dashboardSplitRow, {marginTop: 10}]}>
        {playsByKind?.map(({contentKind, distinctDevices, rowCount}) => (
          <StatTile
            key={contentKind}
            label={contentKindLabel(contentKind)}
            value={distinctDevices}
            note={`${rowCount} títulos distintos`}
          />
        ))}
        {!playsByKind?.length && (
          <Text style={styles.dashboardMetaMuted}>
            Aún no hay reproducciones VOD registradas en este periodo.
          </Text>
        )}
      </View>
      <Text role="heading" style={styles.dashboardSubsectionTitle}>
        Registro de lo más visto (por categoría)
      </Text>
      <View style={styles.dashboardRankColumns}>
        <Ranking
          title="Películas"
          rows={tops.topMovies?.map(readTitle)}
          empty="Sin películas vistas en este periodo."
        />
        <Ranking
          title="Series"
          rows={tops.topSeries?.map(readTitle)}
          empty="Sin series vistas en este periodo."
        />
        <Ranking
          title="Canales en vivo"
          rows={tops.topChannels?.map(readChannel)}
          empty="Sin canales en el periodo. Se registran al sintonizar TV en vivo en la app."
        />
      </View>
      {!!generatedAt && (
        <Text style={[styles.dashboardMetaMuted, {marginTop: 16}]}>
          Actualizado: {new Date(generatedAt).toLocaleString()}
        </Text>
      )}
    </>
  )
}

type RankedRow = {title: string; subtitle?: string | null; facts: (string | false)[]; progress?: string}

function readTitle(row: PanelUsageDashboard['topMovies'][number]): RankedRow {
  return {
    title: row.title,
    subtitle: row.subtitle,
    facts: [
      `${row.playDevices} dispositivo(s)`,
      row.playUsers > 0 && `${row.playUsers} usuario(s)`,
      writeDate(row.lastWatchedAt),
    ],
    progress: formatProgressDuration(row.progressSeconds),
  }
}

function readChannel(row: PanelUsageDashboard['topChannels'][number]): RankedRow {
  return {
    title: row.nombreCanal,
    facts: [`${row.totalReproducciones} reproducciones`, writeDate(row.ultimaReproduccion)],
  }
}

const writeDate = (date: string | null) => !!date && new Date(date).toLocaleDateString()

function Ranking({title, rows = [], empty}: {title: string; rows?: RankedRow[]; empty: string}): ReactNode {
  const styles = usePanelStyles()
  return (
    <View style={styles.dashboardRankCol}>
      <Text role="heading" style={styles.dashboardRankColTitle}>
        {title}
      </Text>
      {rows.map((row, index) => (
        <View key={index} style={styles.dashboardRankRow}>
          <Text style={styles.dashboardRankIndex}>{index + 1}.</Text>
          <View style={{flex: 1, minWidth: 0}}>
            <Text numberOfLines={2} style={styles.dashboardRankTitle}>
              {row.title}
            </Text>
            {!!row.subtitle && (
              <Text numberOfLines={1} style={styles.dashboardMetaMuted}>
                {row.subtitle}
              </Text>
            )}
            <Text style={styles.dashboardMetaMuted}>{row.facts.filter(Boolean).join(' · ')}</Text>
          </View>
          {row.progress && (
            <View style={styles.dashboardRankAside}>
              <Text style={styles.dashboardRankMetric}>{row.progress}</Text>
              <Text style={styles.dashboardMetaMuted}>progreso</Text>
            </View>
          )}
        </View>
      ))}
      {rows.length === 0 && <Text style={styles.dashboardMetaMuted}>{empty}</Text>}
    </View>
  )
}
