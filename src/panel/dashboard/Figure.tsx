import {Text, View} from 'react-native'
import type {SheetStyle} from '../../ui/console/consoleFrameStyles'
import {usePanelStyles} from '../panelContext'

type FigureProps = {label: string; value?: string | number | null; style?: SheetStyle}

export function Figure({label, value, style}: FigureProps) {
  const styles = usePanelStyles()
  return (
    <View style={[styles.dashboardCard, style]}>
      <Text style={styles.dashboardCardLabel}>{label}</Text>
      <Text style={styles.dashboardCardValue}>{value ?? '—'}</Text>
    </View>
  )
}

/** The number above its name. */
export function StatTile({label, value, note}: {label: string; value: string | number; note?: string}) {
  const styles = usePanelStyles()
  return (
    <View style={styles.dashboardStatTile}>
      <Text style={styles.dashboardStatValue}>{value}</Text>
      <Text style={styles.dashboardStatLabel}>{label}</Text>
      {note && <Text style={styles.dashboardMetaMuted}>{note}</Text>}
    </View>
  )
}
