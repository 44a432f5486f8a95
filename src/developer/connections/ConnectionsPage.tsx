import {useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {formatPanelDatetime} from '../../theme/notificationForm'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import {useServerData} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
import {fetchDeveloperLiveConnections, terminateDeveloperLiveConnection} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import {cutText, RequestRow, SessionRow} from './ConnectionRows'
import type {ConnectionsAnswer} from './connections.types'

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
  const {activeSessions, activeStreamRequests, activeTranscodes}: ConnectionsAnswer = snapshot ?? {}
  const sessions = readList(activeSessions?.sessions)
  const requests = readList(activeStreamRequests?.requests)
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
      {isFetching && !snapshot && (
        <ActivityIndicator color={developerTheme.accent} style={{padding: 16}} />
      )}
      <Text style={[styles.lineMuted, {marginTop: 12}]}>
        Cargado: {formatPanelDatetime(snapshot?.loadedAt)}
      </Text>
      {!!backend && (
        <Text style={styles.lineMuted}>Backend consultado: {cutText(backend, 120)}</Text>
      )}
      <ScrollView nestedScrollEnabled style={own.scroll} contentContainerStyle={own.rows}>
        <Text role="heading" style={styles.groupHeading}>
          Sesiones activas
        </Text>
        {sessions.length === 0 && (
          <Text style={styles.emptyText}>No hay sesiones activas registradas.</Text>
        )}
        {sessions.map(session => {
          const {sessionKey = '', requesterIp, targetOrigin} = session
          return (
            <SessionRow
              key={sessionKey || `${requesterIp}-${targetOrigin}`}
              session={session}
              terminating={ending.includes(`session ${sessionKey}`)}
              onTerminate={() =>
                sessionKey &&
                end({
                  key: `session ${sessionKey}`,
                  request: {sessionKey},
                  title: 'Cerrar sesión',
                  question: '¿Terminar todas las conexiones de esta sesión?',
                  confirm: 'Terminar',
                  failed: 'No se pudo terminar la sesión.',
                })
              }
            />
          )
        })}
        <Text role="heading" style={styles.groupHeading}>
          Solicitudes de stream activas
        </Text>
        {requests.length === 0 && <Text style={styles.emptyText}>No hay solicitudes de stream activas.</Text>}
        {requests.map(request => {
          const {requestId = ''} = request
          return (
            <RequestRow
              key={requestId}
              request={request}
              terminating={ending.includes(`request ${requestId}`)}
              onTerminate={() =>
                requestId &&
                end({
                  key: `request ${requestId}`,
                  request: {requestId},
                  title: 'Cerrar conexión',
                  question: '¿Terminar esta conexión activa ahora?',
                  confirm: 'Terminar',
                  failed: 'No se pudo terminar la conexión.',
                })
              }
            />
          )
        })}
      </ScrollView>
    </SectionCard>
  )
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
