/*
 * Shows the report of open sessions, stream requests and transcodes, and lets the operator end one
 * session, one request or everything. The live report hook supplies the data, the refreshing and
 * the keys of what is being ended; each ending goes through its askAndEnd with a key, a question
 * and the call to make. The report is flattened into one list of entries, which drawEntry turns
 * into headings, empty notes and rows.
 */
import {ActivityIndicator, FlatList, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {CustomButton} from '../../ui/CustomButton'
import {FigureChips} from '../../ui/console/FigureChips'
import {formatPanelDatetime} from '../../ui/console/formatPanelDatetime'
import {MovingRows} from '../../ui/console/MovingRows'
import {useLiveReport} from '../../ui/console/useLiveReport'
import {SectionCard} from '../../ui/SectionCard'
import {
  fetchDeveloperLiveConnections,
  type LiveConnections,
  type LiveSession,
  type StreamRequest,
  terminateDeveloperLiveConnection,
} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import {cutText, listSessionFacts, nameRequest, RequestRow, SessionRow} from './ConnectionRows'

/** What the backend's stream proxy holds open at this moment, for all companies. */
export function DeveloperConnectionsModule() {
  const live = useLiveReport('', ['connections'], () => fetchDeveloperLiveConnections())
  const {error, isFetching, ending} = live
  // After an error no report is used, so old connections are not shown as if they were still open.
  const snapshot = error ? undefined : live.report
  // Each part may be missing, as before the first load, hence the zeros below. For the transcodes
  // the first count wins even when it is 0, because ?? passes over only null and undefined.
  const {activeSessions, activeStreamRequests, activeTranscodes} = snapshot ?? {}
  // The word must be the same as the key given to askAndEnd below, or the buttons would not show
  // that everything is being ended.
  const isEndingAll = ending.includes('all')
  const backend = snapshot?.apiBase || snapshot?.endpoint

  // An entry carries one kind of content, and the checks run from heading to empty note, session
  // and request.
  const drawEntry = ({key, heading, empty, session, request}: Entry) => {
    if (heading) {
      return (
        <Text role="heading" style={styles.groupHeading}>
          {heading}
        </Text>
      )
    }
    if (empty) return <Text style={styles.emptyText}>{empty}</Text>
    // The entry's key also marks its ending. Its prefix, "session " or "request ", keeps the two
    // kinds apart from each other and from "all".
    const terminating = ending.includes(key)
    if (session) {
      const {sessionKey} = session
      const endSession = () =>
        live.askAndEnd({
          key,
          end: () => terminateDeveloperLiveConnection({sessionKey}),
          title: 'Cerrar sesión',
          question: `¿Terminar todas las conexiones de esta sesión?\n\n${listSessionFacts(session).join('\n')}`,
          confirm: 'Terminar',
          failed: 'No se pudo terminar la sesión.',
        })
      // Without a session key the press does nothing: the call would name no session to end.
      return <SessionRow {...{session, terminating}} onTerminate={() => sessionKey && endSession()} />
    }
    if (!request) return null
    const {requestId} = request
    const endRequest = () =>
      live.askAndEnd({
        key,
        end: () => terminateDeveloperLiveConnection({requestId}),
        title: 'Cerrar conexión',
        question: `¿Terminar esta conexión activa ahora?\n\n${nameRequest(request)}\nIP: ${request.requesterIp || '—'}`,
        confirm: 'Terminar',
        failed: 'No se pudo terminar la conexión.',
      })
    // The same holds for a request without an id.
    return <RequestRow {...{request, terminating}} onTerminate={() => requestId && endRequest()} />
  }

  // Ending everything and refreshing by hand lock each other's buttons while one of them runs.
  return (
    <SectionCard
      title="Conexiones en vivo"
      help="Lista de sesiones y solicitudes de stream activas en el backend. Puedes terminar conexiones en vivo desde aquí."
    >
      <FigureChips
        figures={[
          {label: 'Sesiones activas', value: activeSessions?.totalSessions ?? 0},
          {label: 'Peticiones de stream', value: activeStreamRequests?.totalRequests ?? 0},
          {
            label: 'Transcodificaciones',
            value: activeTranscodes?.activeTranscodesCount ?? activeTranscodes?.totalRequests ?? 0,
          },
        ]}
      />
      <AppSwitchRow label="Auto-actualizar (30 s)" value={live.isAuto} onValueChange={live.setIsAuto} />
      <View style={styles.toolbarRow}>
        <CustomButton
          title={isEndingAll ? 'Terminando…' : 'Terminar todo'}
          variant="danger"
          disabled={isEndingAll || isFetching}
          onPress={() =>
            live.askAndEnd({
              key: 'all',
              end: () => terminateDeveloperLiveConnection({all: true}),
              title: 'Terminar todo',
              question: '¿Cerrar todas las conexiones y solicitudes activas?',
              confirm: 'Terminar todo',
              failed: 'No se pudo terminar todas las conexiones.',
            })
          }
        />
        <CustomButton
          title={isFetching ? 'Actualizando…' : 'Actualizar ahora'}
          disabled={isFetching || isEndingAll}
          onPress={live.refresh}
        />
      </View>
      {error && !isFetching && (
        <Text role="alert" style={own.error}>
          {readErrorMessage(error, 'No se pudieron cargar las conexiones.')}
        </Text>
      )}
      {isFetching && !snapshot && <ActivityIndicator color={developerTheme.accent} style={{padding: 16}} />}
      <Text style={[styles.lineMuted, {marginTop: 12}]}>
        Cargado: {formatPanelDatetime(snapshot?.loadedAt)}
      </Text>
      {!!backend && <Text style={styles.lineMuted}>Backend consultado: {cutText(backend, 120)}</Text>}
      <MovingRows>
        <FlatList
          data={listEntries(snapshot)}
          keyExtractor={({key}) => key}
          renderItem={({item}) => drawEntry(item)}
          nestedScrollEnabled
          style={own.scroll}
          contentContainerStyle={own.rows}
        />
      </MovingRows>
    </SectionCard>
  )
}

/**
 * One line of the list: the key and one of the other members. The key must be unique over the
 * whole list, since sessions and requests share it.
 */
type Entry = {key: string; heading?: string; empty?: string; session?: LiveSession; request?: StreamRequest}

/** One list of everything, so that only what is in sight is drawn. */
function listEntries(snapshot: LiveConnections | undefined): Entry[] {
  const sessions = readList(snapshot?.activeSessions?.sessions)
  const requests = readList(snapshot?.activeStreamRequests?.requests)
  // Both headings are always there, and an empty part gets a note in place of rows. No session and
  // two requests make five entries: heading, note, heading and two rows.
  return [
    {key: 'sessions', heading: 'Sesiones activas'},
    ...(sessions.length ? [] : [{key: 'no session', empty: 'No hay sesiones activas registradas.'}]),
    ...sessions.map(session => ({
      key: `session ${session.sessionKey || `${session.requesterIp}-${session.targetOrigin}`}`,
      session,
    })),
    {key: 'requests', heading: 'Solicitudes de stream activas'},
    ...(requests.length ? [] : [{key: 'no request', empty: 'No hay solicitudes de stream activas.'}]),
    ...requests.map(request => ({key: `request ${request.requestId}`, request})),
  ]
}

/**
 * Anything but an array, null included, counts as an empty list, whatever the type promises. The
 * comma after Item keeps TSX from reading the type parameter as a tag.
 */
const readList = <Item,>(list: Item[] | undefined) => (Array.isArray(list) ? list : [])

/**
 * The limited height makes the list scroll within itself. Without a limit it could grow to its
 * full content, and rows out of sight would be drawn too.
 */
const own = StyleSheet.create({
  error: {marginTop: 12, color: developerTheme.danger, fontSize: 14, fontWeight: '600'},
  scroll: {maxHeight: 720, marginTop: 14},
  rows: {gap: 10, padding: 2},
})
