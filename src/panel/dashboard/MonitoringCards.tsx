import {Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import {useClock} from '../../ui/useClock'
import {PanelCard} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {getAccessLabel} from './dashboardMetrics'
import {Figure} from './Figure'
import type {useDashboardMetrics} from './useDashboardMetrics'

type MonitoringProps = ReturnType<typeof useDashboardMetrics>

export function MonitoringCenter({metrics}: Pick<MonitoringProps, 'metrics'>) {
  const styles = usePanelStyles()
  const {company, geoStatus} = usePanel()
  const now = useClock(30_000)
  const isAllowed = geoStatus?.allowed === true

  return (
    <PanelCard
      title="Centro de monitoreo"
      help="Vista operacional para revisar estado de pantallas, accesos e IPs de clientes."
    >
      <View style={styles.dashboardHero}>
        <View style={{flexShrink: 1}}>
          <Text style={styles.dashboardHeroTitle}>{company.name}</Text>
          <Text style={styles.dashboardHeroSub}>Panel de control de empresa</Text>
          <Text style={styles.dashboardHeroSubMuted}>Última lectura: {now.toLocaleString()}</Text>
        </View>
        <View style={styles.dashboardHeroChips}>
          <View style={[styles.dashboardChip, isAllowed ? styles.dashboardChipOk : styles.dashboardChipWarn]}>
            <Text
              style={[
                styles.dashboardChipText,
                isAllowed ? styles.dashboardChipTextOk : styles.dashboardChipTextWarn,
              ]}
            >
              {isAllowed ? 'IP Permitida' : 'IP Bloqueada'}
            </Text>
          </View>
          <View style={styles.dashboardChip}>
            <Text style={styles.dashboardChipText}>Acceso: {getAccessLabel(metrics.authConfig)}</Text>
          </View>
          <View style={styles.dashboardChip}>
            <Text style={styles.dashboardChipText}>Reglas IP: {metrics.authEntries.length}</Text>
          </View>
        </View>
      </View>
    </PanelCard>
  )
}

export function ScreensAndAddresses({metrics, isLoading, error, refresh}: MonitoringProps) {
  const styles = usePanelStyles()
  const {company, geoStatus, refreshGeoStatus} = usePanel()
  const {usage} = metrics
  const switches = [
    company.permitirTvEnVivo,
    company.permitirSeries,
    company.permitirPeliculas,
    company.permitirRadio,
  ]
  const users = usage
    ? `Usuarios TV activos: sesión en curso (${usage.totalTvUsers} registrados en la empresa).`
    : 'Usuarios TV activos: usuarios con sesión en curso.'
  const help = [
    'Pantallas activas: dispositivos con señal en los últimos 3 min.',
    users,
    'Módulos: TV, Series, Películas, Radio.',
    'Modo de acceso: configuración actual de autenticación.',
    `IP detectada: ${geoStatus?.allowed ? 'acceso permitido' : 'acceso restringido'}.`,
  ]

  return (
    <PanelCard title="Monitoreo de pantallas e IPs" help={help.join('\n')}>
      <View style={styles.dashboardCardsGrid}>
        <Figure label="Pantallas activas ahora" value={usage?.activeScreensNow} />
        <Figure label="Usuarios TV activos" value={usage?.activeUsersNow} />
        <Figure label="Módulos habilitados" value={`${switches.filter(Boolean).length}/4`} />
        <Figure
          label="Modo de acceso"
          value={getAccessLabel(metrics.authConfig)}
          style={styles.dashboardCardAccentAccess}
        />
        <Figure
          label="IP detectada ahora"
          value={geoStatus?.requesterIp || 'N/D'}
          style={styles.dashboardCardAccentIp}
        />
      </View>
      <View style={styles.dashboardActionsRow}>
        <CustomButton
          title={isLoading ? 'Actualizando…' : 'Actualizar dashboard'}
          disabled={isLoading}
          onPress={() => refresh()}
        />
        <CustomButton title="Validar IP TV" variant="green" onPress={() => refreshGeoStatus()} />
      </View>
      {!!error && (
        <Text role="alert" style={styles.dashboardErrorText}>
          {error}
        </Text>
      )}
    </PanelCard>
  )
}
