import {Text, View} from 'react-native'
import type {AuthEntry} from '../accessMode'
import {PanelIptvCatalogCard} from '../channels/PanelIptvCatalogCard'
import {PanelCard} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {StatTile} from './Figure'
import {MonitoringCenter, ScreensAndAddresses} from './MonitoringCards'
import {UsageCard} from './UsageCard'
import {useDashboardMetrics} from './useDashboardMetrics'

/** How a company's service does, on one page. */
export function PanelDashboardSection() {
  const styles = usePanelStyles()
  const {company, geoStatus} = usePanel()
  const monitoring = useDashboardMetrics()
  const {customers, authEntries, usage} = monitoring.metrics

  return (
    <>
      <PanelIptvCatalogCard />
      <MonitoringCenter metrics={monitoring.metrics} />
      <ScreensAndAddresses {...monitoring} />
      <UsageCard {...{usage}} isLoading={monitoring.isLoading} />
      <PanelCard
        title="Empresa y estado técnico"
        help="Resumen técnico del estado de geofencing e IP para esta empresa."
      >
        <Text style={styles.dashboardMetaLine}>Empresa: {company.name}</Text>
        <Text style={styles.dashboardMetaLine}>
          Geofencing: {geoStatus?.geofencingEnabled ? 'Activo' : 'Inactivo'} · Acceso:{' '}
          {geoStatus?.allowed ? 'Permitido' : 'Bloqueado'}
        </Text>
        {!!geoStatus?.reason && <Text style={styles.dashboardMetaMuted}>Motivo: {geoStatus.reason}</Text>}
        {!!geoStatus?.matchedRule && (
          <Text style={styles.dashboardMetaMuted}>Regla aplicada: {geoStatus.matchedRule}</Text>
        )}
      </PanelCard>
      <PanelCard title="Clientes y origen de acceso" help="Distribución de clientes por método de acceso.">
        <View style={styles.dashboardSplitRow}>
          <StatTile label="Clientes por login" value={customers.byLogin} />
          <StatTile label="Clientes por IP" value={customers.byIp} />
          <StatTile label="Total clientes" value={`${customers.total}${customers.areMore ? '+' : ''}`} />
        </View>
      </PanelCard>
      <PanelCard
        title="IPs de clientes (whitelist / blacklist)"
        help="Reglas IP aplicadas para esta empresa."
      >
        <View style={styles.dashboardIpColumns}>
          <AddressList title="Whitelist" entries={authEntries} />
          <AddressList title="Blacklist" entries={authEntries} />
        </View>
      </PanelCard>
    </>
  )
}

const MOST_SHOWN = 10

function AddressList({title, entries}: {title: string; entries: readonly AuthEntry[]}) {
  const styles = usePanelStyles()
  const listType = title.toLowerCase()
  const listed = entries.filter(entry => entry.listType?.toLowerCase() === listType)
  return (
    <View style={styles.dashboardIpCol}>
      <Text role="heading" style={styles.dashboardIpColTitle}>
        {title} ({listed.length})
      </Text>
      <View style={styles.dashboardIpEntry}>
        {listed.slice(0, MOST_SHOWN).map(({id, entry}) => (
          <Text key={id} style={styles.dashboardIpBadge}>
            {entry}
          </Text>
        ))}
      </View>
      {listed.length === 0 && <Text style={styles.dashboardIpEmpty}>Sin IPs en {listType}.</Text>}
    </View>
  )
}
