/*
 * Shows the state and run log of the backend's watchdog and lets a developer change its scope,
 * start a run, or pause and resume it. The log is read under the key "watchdog" and polled; the
 * changes name the same key, so that the log is read again after them. An accepted scope or pause
 * is also merged into the log already held, so the card is right even if that read fails. Outcomes
 * are reported through one helper to both the screen's status line and this card.
 */
import {useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {CustomButton} from '../../ui/CustomButton'
import {useServerChange, useServerData, useShowSaved} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
import {
  fetchDeveloperWatchdogLog,
  setDeveloperWatchdogScope,
  toggleDeveloperWatchdog,
  triggerDeveloperWatchdogRun,
  type WatchdogLog,
  type WatchdogScope,
} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import {badgeTones, TechBadge} from '../health/CodecBadge'
import {Chip, LabStatus} from './labParts'
import type {TellStatus} from './useLabStatus'
import {WatchdogRunRow} from './WatchdogRunRow'
import {fmtDate} from './watchdogTexts'

/**
 * Milliseconds, so the log is polled every 30 seconds.
 */
const REFRESH_MS = 30_000
const MESSAGE_MS = 4000

/**
 * The key is what is sent to the backend and compared with the log's scope. The label is for the
 * chip and, in lower case, for the message: "📻 RADIO" gives "Vigilante: sondeando 📻 radio."
 */
export const LAB_WATCHDOG_SCOPES: {key: WatchdogScope; label: string}[] = [
  {key: 'lives', label: '📺 LIVES'},
  {key: 'peliculas', label: '🎬 PELÍCULAS'},
  {key: 'series', label: '🎞 SERIES'},
  {key: 'radio', label: '📻 RADIO'},
  {key: 'all', label: '🌐 TODO'},
]

type WatchdogCardProps = {status: string; tell: TellStatus}

/** The backend's own round over all companies' channels: how it stands, and steering it. */
export function WatchdogCard({status, tell}: WatchdogCardProps) {
  // There is no log until the first answer. The error is drawn only in that state, so a failed
  // refresh doesn't replace a log that is already on the screen.
  const {
    data: log,
    error,
    refetch,
  } = useServerData('', ['watchdog'], fetchDeveloperWatchdogLog, {
    everyMs: REFRESH_MS,
  })
  // Takes the request itself as its argument, so scope, run and toggle share one change, and while
  // it is under way the controls for all three are disabled together.
  const action = useServerChange('', (send: () => Promise<unknown>) => send(), ['watchdog'])
  // The id of the one unfolded run, or null. Opening run 7 while 3 is open closes 3, and as it is
  // an id, the same run stays open when a refresh puts newer ones above it.
  const [openRun, setOpenRun] = useState<string | number | null>(null)
  const isBusy = action.isChanging()
  const showSaved = useShowSaved('')
  /** It is read again, too, but that may fail. */
  const show = (saved: Partial<WatchdogLog>) =>
    showSaved<WatchdogLog>(['watchdog'], known => ({...known, ...saved}))

  // The screen's own line is far below.
  const [said, setSaid] = useState('')
  // Remembers the text as this card's own before passing it on. The card repeats the status only
  // while both are equal: after "A" was said here, a status of "A" is shown, but a "B" from
  // elsewhere on the screen is not.
  const say: TellStatus = (text, forMs) => {
    setSaid(text)
    tell(text, forMs)
  }

  const setScope = ({key, label}: (typeof LAB_WATCHDOG_SCOPES)[number]) => {
    // Pressing the scope that is already set sends nothing.
    if (key === log?.scope) return
    action
      .send(() => setDeveloperWatchdogScope(key))
      .then(
        () => {
          // Moves the tick to the new chip right away, and only after the backend has accepted the
          // scope; a failure leaves the log untouched.
          show({scope: key})
          say(`Vigilante: sondeando ${label.toLowerCase()}.`, MESSAGE_MS)
        },
        failure => say(readErrorMessage(failure, 'No se pudo cambiar el alcance.'), MESSAGE_MS),
      )
  }
  // Nothing is merged into the log here, since the answer isn't used: the new run appears when the
  // log is read again.
  const run = () =>
    action.send(triggerDeveloperWatchdogRun).then(
      () => say('Corrida del vigilante completada.', MESSAGE_MS),
      failure => say(readErrorMessage(failure, 'No se pudo ejecutar el vigilante.'), MESSAGE_MS),
    )
  const toggle = () => {
    // Worked out once, before sending, so that the request and the merged log carry the same value
    // even if a poll changes the log meanwhile. It is the wanted state that is sent, not a command
    // to flip it.
    const enabled = !log?.enabled
    action
      .send(() => toggleDeveloperWatchdog(enabled))
      .then(
        () => show({enabled}),
        failure => say(readErrorMessage(failure, 'No se pudo cambiar el vigilante.')),
      )
  }

  // A log may come without runs; it then counts as zero and shows the text for an empty log.
  const runs = log?.runs ?? []
  return (
    <SectionCard
      title="🛰️ Vigilante automático (cada 14 min)"
      help="Tarea del backend: sondea los canales de cada empresa y retira automáticamente los caídos de la lista hasta que vuelvan a responder. Timeout = degradado (no retira)."
    >
      {!log && error && (
        <Text role="alert" style={own.error}>
          ⚠ {readErrorMessage(error, 'Vigilante no disponible')}
        </Text>
      )}
      {log && (
        <View style={own.content}>
          <View style={own.row}>
            {log.enabled ? (
              <TechBadge text="● ACTIVO" {...badgeTones.green} />
            ) : (
              <TechBadge text="○ PAUSADO" {...badgeTones.red} />
            )}
            <TechBadge text={`INTERVALO: ${log.intervalMinutes ?? '—'} MIN`} {...badgeTones.slate} />
            <TechBadge text={`ÚLTIMA: ${fmtDate(log.lastRunAt)}`} {...badgeTones.slate} />
            {log.running && <TechBadge text="SONDEANDO AHORA..." {...badgeTones.blue} />}
          </View>
          <Text style={styles.lineMuted}>SONDEAR: (por defecto solo canales en vivo)</Text>
          <View style={own.row}>
            {LAB_WATCHDOG_SCOPES.map(scope => {
              // Decides both the fill and the "✓" in the label, so the choice can be told without
              // colour.
              const isCurrent = scope.key === log.scope
              return (
                <Chip
                  key={scope.key}
                  label={isCurrent ? `${scope.label} ✓` : scope.label}
                  active={isCurrent}
                  disabled={isBusy}
                  onPress={() => setScope(scope)}
                />
              )
            })}
          </View>
          <View style={own.row}>
            <CustomButton
              title={action.isPending ? '⏳ EJECUTANDO...' : '▶ EJECUTAR AHORA'}
              disabled={isBusy || log.running === true}
              onPress={() => void run()}
            />
            <CustomButton
              title={log.enabled ? '⏸ PAUSAR VIGILANTE' : '▶ ACTIVAR VIGILANTE'}
              variant={log.enabled ? 'danger' : 'green'}
              disabled={isBusy}
              onPress={toggle}
            />
            <CustomButton title="↻ REFRESCAR" variant="purple" onPress={() => void refetch()} />
          </View>
          {status === said && <LabStatus text={status} />}
          <Text style={styles.groupHeading}>LOG DE CORRIDAS ({runs.length})</Text>
          {runs.length === 0 && <Text style={styles.emptyText}>Aún no hay corridas registradas.</Text>}
          <FlatList
            data={runs}
            keyExtractor={({id}) => String(id)}
            renderItem={({item}) => (
              <WatchdogRunRow
                run={item}
                isOpen={item.id === openRun}
                onPress={() => setOpenRun(item.id === openRun ? null : item.id)}
              />
            )}
            nestedScrollEnabled
            style={own.runs}
            contentContainerStyle={own.runList}
          />
        </View>
      )}
    </SectionCard>
  )
}

/**
 * The run log scrolls within 420, so a long one doesn't push the rest of the screen away.
 */
const own = StyleSheet.create({
  content: {gap: 12},
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  error: {color: developerTheme.danger, fontSize: 14, lineHeight: 20, fontWeight: '600'},
  runs: {maxHeight: 420},
  runList: {gap: 8},
})
