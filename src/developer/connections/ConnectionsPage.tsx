import {useState} from 'react'
import {ActivityIndicator, FlatList, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {formatPanelDatetime} from '../../theme/notificationForm'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import {useServerData} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
import {
  fetchDeveloperLiveConnections,
  type LiveConnections,
  type LiveSession,
  type StreamRequest,
  terminateDeveloperLiveConnection,
} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import {cutText, RequestRow, SessionRow} from './ConnectionRows'

const REFRESH_MS = 30_000

type Ending = {
  /** What is marked while it ends. */
  key: string
  request: Parameters<typeof terminateDeveloperLiveConnection>[0]
  title: string
  question: string
  confirm: string
  failed: string
}

/** What the backend's stream proxy holds open at this moment, for all companies. */
export function DeveloperConnectionsModule() {
  const [isAuto, setIsAuto] = useState(true)
  const [ending, setEnding] = useState<readonly string[]>([])
  const connections = useServerData('', ['connections'], () => fetchDeveloperLiveConnections(), {
    everyMs: isAuto ? REFRESH_MS : undefined,
  })
  const {error, isFetching, isFetchedAfterMount, refetch} = connections
  const snapshot = isFetchedAfterMount && !error ? connections.data : undefined
  const {activeSessions, activeStreamRequests, activeTranscodes} = snapshot ?? {}
  const isEndingAll = ending.includes('all')
  const backend = snapshot?.apiBase || snapshot?.endpoint

  const end = ({key, request, title, question, confirm, failed}: Ending) => {
    const send = () => {
      setEnding(now => [...now, key])
      terminateDeveloperLiveConnection(request)
        .then(
          () => refetch(),
          cause => appAlert('Error', readErrorMessage(cause, failed)),
        )
        .finally(() => setEnding(now => now.filter(other => other !== key)))
    }
    appAlert(title, question, [
      {text: 'Cancelar', style: 'cancel'},
      {text: confirm, style: 'destructive', onPress: send},
    ])
  }

  const drawEntry = ({key, heading, empty, session, request}: Entry) => {
    if (heading) {
      return (
        <Text role="heading" style={styles.groupHeading}>
          {heading}
        </Text>
      )
    }
    if (empty) return <Text style={styles.emptyText}>{empty}</Text>
    const terminating = ending.includes(key)
    if (session) {
      const {sessionKey} = session
      const endSession = () =>
        end({
          key,
          request: {sessionKey},
          title: 'Cerrar sesión',
          question: '¿Terminar todas las conexiones de esta sesión?',
          confirm: 'Terminar',
          failed: 'No se pudo terminar la sesión.',
        })
      return <SessionRow {...{session, terminating}} onTerminate={() => sessionKey && endSession()} />
    }
    if (!request) return null
    const {requestId} = request
    const endRequest = () =>
      end({
        key,
        request: {requestId},
        title: 'Cerrar conexión',
        question: '¿Terminar esta conexión activa ahora?',
        confirm: 'Terminar',
        failed: 'No se pudo terminar la conexión.',
      })
    return <RequestRow {...{request, terminating}} onTerminate={() => requestId && endRequest()} />
  }

  return (
    <SectionCard
      title="Conexiones en vivo"
      help="Lista de sesiones y solicitudes de stream activas en el backend. Puedes terminar conexiones en vivo desde aquí."
    >
      <View style={own.chips}>
        <SummaryChip label="Sesiones activas" value={activeSessions?.totalSessions} />
        <SummaryChip label="Peticiones de stream" value={activeStreamRequests?.totalRequests} />
        <SummaryChip
          label="Transcodificaciones"
          value={activeTranscodes?.activeTranscodesCount ?? activeTranscodes?.totalRequests}
        />
      </View>
      <AppSwitchRow label="Auto-actualizar (30 s)" value={isAuto} onValueChange={setIsAuto} />
      <View style={styles.toolbarRow}>
        <CustomButton
          title={isEndingAll ? 'Terminando…' : 'Terminar todo'}
          variant="danger"
          disabled={isEndingAll || isFetching}
          onPress={() =>
            end({
              key: 'all',
              request: {all: true},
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
          onPress={() => void refetch()}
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
      <FlatList
        data={listEntries(snapshot)}
        keyExtractor={({key}) => key}
        renderItem={({item}) => drawEntry(item)}
        nestedScrollEnabled
        style={own.scroll}
        contentContainerStyle={own.rows}
      />
    </SectionCard>
  )
}

type Entry = {key: string; heading?: string; empty?: string; session?: LiveSession; request?: StreamRequest}

/** One list of everything, so that only what is in sight is drawn. */
function listEntries(snapshot: LiveConnections | undefined): Entry[] {
  const sessions = readList(snapshot?.activeSessions?.sessions)
  const requests = readList(snapshot?.activeStreamRequests?.requests)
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

const readList = <Item,>(list: Item[] | undefined) => (Array.isArray(list) ? list : [])

function SummaryChip({label, value = 0}: {label: string; value?: number}) {
  return (
    <View style={own.chip}>
      <Text style={own.value}>{value}</Text>
      <Text style={styles.lineMuted}>{label}</Text>
    </View>
  )
}

const own = StyleSheet.create({
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: 14},
  chip: {
    flexGrow: 1,
    flexBasis: 100,
    padding: 12,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
    backgroundColor: '#f8fafc',
  },
  value: {color: developerTheme.text, fontSize: 24, fontWeight: '800'},
  error: {marginTop: 12, color: developerTheme.danger, fontSize: 14, fontWeight: '600'},
  scroll: {maxHeight: 720, marginTop: 14},
  rows: {gap: 10, padding: 2},
})
