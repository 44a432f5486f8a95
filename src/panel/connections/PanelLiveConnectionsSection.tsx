/*
 * Shows a company's live connections as three figures and a card per user, read anew by hand or
 * automatically. useLiveReport supplies the report, its error, the fetching state and the ids of
 * sessions being ended; the component itself keeps just the IPTV switch. listLiveUsers joins the
 * report's two lists, and its result feeds both the figures and the cards. A card's button comes
 * back as a row through handleRevoke, which asks before it ends the session.
 */
import {useState} from 'react'
import {ActivityIndicator, FlatList, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {CustomButton} from '../../ui/CustomButton'
import {FigureChips} from '../../ui/console/FigureChips'
import {formatPanelDatetime} from '../../ui/console/formatPanelDatetime'
import {MovingRows} from '../../ui/console/MovingRows'
import {useLiveReport} from '../../ui/console/useLiveReport'
import {revokePanelTvScreenSession} from '../customers/tvUsers'
import {PanelCard} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {fetchPanelLiveConnections, listLiveUsers, type PanelLiveConnectionRow} from './liveConnections'
import {UserSummaryCard} from './UserSummaryCard'

/** Who watches at this moment, on how many screens and which channels. */
export function PanelLiveConnectionsSection() {
  const {companyKey} = usePanel()
  const panelStyles = usePanelStyles()
  const [includeIptv, setIncludeIptv] = useState(true)
  // The switch is part of the key, so a report with the provider's data isn't taken for one
  // without it. The last argument is false for an empty company key, for which the fetch would
  // throw.
  const live = useLiveReport(
    companyKey,
    ['liveConnections', includeIptv],
    () => fetchPanelLiveConnections(companyKey, {includeIptv}),
    companyKey !== '',
  )
  const {report, error, isFetching} = live
  // No report gives the same empty list as a report without users, so the drawing below must ask
  // for `report` before it says that nobody watches.
  const users = report ? listLiveUsers(report) : []
  // Adds the summaries' own counts, not the rows, since one row may stand for several connections.
  // Counts of 2, null and undefined give 2 + 0 + 0 = 2; without the `|| 0`, undefined would turn
  // the sum into NaN.
  const openCount = users.reduce((sum, user) => sum + (Number(user.openConnectionsCount) || 0), 0)

  const handleRevoke = ({deviceId, deviceLabel, usuarioCi}: PanelLiveConnectionRow) => {
    // The trimmed id serves as key and is what UserSummaryCard looks for among the ids being
    // ended. Trimming on one side alone would leave the button enabled during the request.
    const id = deviceId?.trim()
    if (!id) return
    live.askAndEnd({
      key: id,
      // Wrapped in a function, so that putting the question doesn't itself revoke anything.
      end: () => revokePanelTvScreenSession(companyKey, id),
      title: 'Desvincular pantalla',
      // Many customers call theirs the same.
      question: `¿Quitar la sesión Tovix de "${deviceLabel || id}"?\n\nUsuario: ${usuarioCi || '—'}`,
      confirm: 'Desvincular',
      failed: 'No se pudo desvincular.',
    })
  }

  // A figure is a dash until there is a report, and `??` lets an IPTV count of 0 show as 0. An
  // error is hidden while a new reading runs, and the spinner shows just while there is no report
  // yet. The report's own errors appear beside its data, as one source may fail while the other
  // answers. A user without a name is keyed by position.
  return (
    <PanelCard
      title="Conexiones en vivo"
      help="Por cada usuario: cuántas conexiones tiene abiertas y en qué canal(es) está viendo. Se actualiza cada 30 segundos."
    >
      <FigureChips
        figures={[
          {label: 'Conexiones abiertas', value: report ? openCount : '—'},
          {label: 'Usuarios activos', value: report ? users.length : '—'},
          {label: 'Streams IPTV', value: report?.iptvActiveCount ?? '—'},
        ]}
      />
      <AppSwitchRow label="Consultar proveedor IPTV" value={includeIptv} onValueChange={setIncludeIptv} />
      <AppSwitchRow label="Auto-actualizar (30 s)" value={live.isAuto} onValueChange={live.setIsAuto} />
      <CustomButton
        title={isFetching ? 'Actualizando…' : 'Actualizar ahora'}
        disabled={isFetching}
        onPress={live.refresh}
        style={styles.refresh}
      />
      <Text style={styles.read}>Última lectura: {formatPanelDatetime(report?.generatedAt)}</Text>
      {error && !isFetching && (
        <Text role="alert" style={panelStyles.dashboardErrorText}>
          {readErrorMessage(error, 'No se pudieron cargar las conexiones.')}
        </Text>
      )}
      {isFetching && !report && <ActivityIndicator color="#0B79D0" style={styles.spinner} />}
      {!!report?.errors?.length && (
        <View
          role="status"
          style={[panelStyles.iptvStatusBox, panelStyles.iptvStatusBoxWarn, styles.warnings]}
        >
          {report.errors.map(text => (
            <Text key={text} style={styles.warning}>
              {text}
            </Text>
          ))}
        </View>
      )}
      {report && !isFetching && users.length === 0 ? (
        <Text style={[panelStyles.emptyText, styles.empty]}>
          No hay usuarios con conexiones activas en este momento.
        </Text>
      ) : (
        <MovingRows>
          <FlatList
            role="list"
            data={users}
            keyExtractor={({usuarioCi}, index) => usuarioCi || String(index)}
            renderItem={({item}) => (
              <UserSummaryCard summary={item} onRevokeTovix={handleRevoke} revokingIds={live.ending} />
            )}
            nestedScrollEnabled
            style={styles.scroll}
            contentContainerStyle={styles.cards}
          />
        </MovingRows>
      )}
    </PanelCard>
  )
}

/**
 * The list's height is capped at 720, so a long one scrolls inside the card; nestedScrollEnabled
 * allows that within a scrolling page on Android.
 */
const styles = StyleSheet.create({
  refresh: {alignSelf: 'flex-start', marginTop: 6},
  read: {marginTop: 12, color: '#64748b', fontSize: 13, lineHeight: 19},
  spinner: {padding: 16},
  warnings: {marginTop: 12, marginBottom: 0},
  warning: {color: '#b45309', fontSize: 14, lineHeight: 20},
  empty: {marginTop: 14},
  scroll: {maxHeight: 720, marginTop: 14},
  cards: {gap: 10, padding: 2},
})
