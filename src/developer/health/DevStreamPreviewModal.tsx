/*
 * Opens a dialog in which a stream is tried by hand through a list of transports. In a browser
 * TrialPlayer runs useStreamTrial and feeds both the picture and the footer; on a device a notice
 * stands in for the picture and the footer gets the total alone. The dialog holds no state of its
 * own: the parent decides whether it is visible, and the trial lives only as long as TrialPlayer
 * is mounted.
 */
import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {isBrowser} from '../../platform/device'
import type {DevTransport} from '../../playback/devTransports'
import {Reproductor} from '../../playback/Reproductor'
import {OpenModal} from '../../ui/OpenModal'
import {useBackStep} from '../../ui/useBackStep'
import {useStreamTrial} from './useStreamTrial'

/**
 * The caller owns visibility: onClose only asks for closing, and the dialog stays until visible
 * turns false.
 */
type DevStreamPreviewModalProps = {
  visible: boolean
  /** The stream's name. */
  title: string
  /**
   * Missing or empty, it gives way to 'REPRODUCTOR DE PRUEBA'.
   */
  subtitle?: string
  /** The ways to try, in this order. */
  transports?: readonly DevTransport[] | null
  /** Told the mode that shows pictures. */
  onActiveTransportChange?: (mode: string) => void
  /**
   * Called by the close button and handed to useBackStep as well.
   */
  onClose: () => void
}

/** Tries a stream by hand, one transport after another. */
export function DevStreamPreviewModal({
  visible,
  title,
  subtitle,
  transports,
  onActiveTransportChange,
  onClose,
}: DevStreamPreviewModalProps) {
  // Must stay above the early return: React needs the same hooks in each render, whether the
  // dialog is visible or not.
  useBackStep(onClose, {isOpen: visible})
  // Returning null unmounts TrialPlayer along with its trial, so the next opening starts with
  // fresh state.
  if (!visible) return null
  // The parent passes null while no stream is being tested; from here on the code can count and
  // map without checks.
  const list = Array.isArray(transports) ? transports : []
  // TrialPlayer's key is made of all modes and addresses in order. A parent that builds a new
  // array with the same content on each render doesn't disturb the trial, while a changed mode,
  // address or order mounts a new player that starts over.
  return (
    <OpenModal slides>
      <ScrollView style={styles.backdrop} contentContainerStyle={styles.place}>
        <View role="dialog" aria-modal aria-label={title} style={styles.card}>
          <View style={styles.header}>
            <View style={styles.names}>
              <Text style={styles.subtitle}>{subtitle || 'REPRODUCTOR DE PRUEBA'}</Text>
              <Text role="heading" numberOfLines={2} style={styles.title}>
                {title}
              </Text>
            </View>
            <PlayerButton title="CERRAR" color="#dc2626" onPress={onClose} />
          </View>
          {isBrowser ? (
            <TrialPlayer
              key={list.map(({mode, url}) => `${mode} ${url}`).join()}
              transports={list}
              onPlays={onActiveTransportChange}
            />
          ) : (
            <>
              <View style={styles.picture}>
                <Text style={styles.notice}>
                  El reproductor de prueba está disponible solo en la versión web del panel developer.
                </Text>
              </View>
              <TrialFooter total={list.length} />
            </>
          )}
        </View>
      </ScrollView>
    </OpenModal>
  )
}

type TrialPlayerProps = {transports: readonly DevTransport[]; onPlays?: (mode: string) => void}

/**
 * A component of its own so that useStreamTrial runs only in a browser and only while the dialog
 * is open; a hook can't be called conditionally inside the dialog itself.
 */
function TrialPlayer({transports, onPlays}: TrialPlayerProps) {
  // What isn't taken out by name stays in trial and is spread onto the footer. The spinner hangs
  // on the status text beginning with 'Conectando', so a change of that wording in the hook would
  // make it vanish.
  const {player, isSoundBlocked, unmute, playNext, ...trial} = useStreamTrial(transports, onPlays)
  return (
    <>
      <View style={styles.picture}>
        <Reproductor player={player} />
        {trial.status.startsWith('Conectando') && <ActivityIndicator size="large" color="#34d399" />}
        {isSoundBlocked && (
          <View style={styles.sound}>
            <PlayerButton title="🔊 ACTIVAR SONIDO" color="#0f766e" onPress={unmute} />
          </View>
        )}
      </View>
      <TrialFooter {...trial} total={transports.length} onNext={() => playNext('cambio manual')} />
    </>
  )
}

/**
 * Only total is required, because on a device there is no trial to supply the rest.
 */
type TrialFooterProps = {
  total: number
  index?: number
  label?: string
  status?: string
  error?: string
  onNext?: () => void
}

/**
 * The position is held between 1 and the total: index 0 of 3 reads [1/3], index 3 of 3 still reads
 * [3/3], and an empty list reads [1/0]. An error takes the place of the hint, so the two never
 * stand together.
 */
function TrialFooter({total, index = 0, label, status = '', error, onNext}: TrialFooterProps): ReactNode {
  return (
    <View style={styles.footer}>
      <View style={styles.footerRow}>
        <Text numberOfLines={2} style={styles.mode}>
          MODO: {label || '—'} · {status} [{Math.min(index + 1, Math.max(total, 1))}/{total}]
        </Text>
        <PlayerButton title="CAMBIAR MODO ▶" color="#1d4ed8" onPress={onNext} />
      </View>
      {error ? (
        <Text role="alert" style={styles.error}>
          ⚠ {error}
        </Text>
      ) : (
        <Text style={styles.hint}>
          FULL puede tardar ~20–40 s (reencode). Si un modo falla o se congela, salta al siguiente.
        </Text>
      )}
    </View>
  )
}

/**
 * The title is both the visible text and the accessible name, so changing it also changes what
 * screen readers say and what a search by role finds.
 */
function PlayerButton({title, color, onPress}: {title: string; color: string; onPress?: () => void}) {
  return (
    <Pressable
      role="button"
      aria-label={title}
      onPress={onPress}
      style={({pressed}) => [styles.button, {backgroundColor: color}, pressed && styles.pressed]}
    >
      <Text style={styles.buttonText}>{title}</Text>
    </Pressable>
  )
}

/**
 * The card is centred by place, whose flexGrow fills the screen yet lets a taller card scroll. The
 * sound button is positioned absolutely, so it lies over the picture without shifting it.
 */
const styles = StyleSheet.create({
  backdrop: {flex: 1, backgroundColor: 'rgba(2, 6, 23, 0.94)'},
  place: {flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 12},
  card: {
    width: '100%',
    maxWidth: 900,
    overflow: 'hidden',
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#1f2937',
    backgroundColor: '#000000',
  },
  header: {flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12},
  names: {flex: 1, minWidth: 0, gap: 2},
  subtitle: {color: '#34d399', fontSize: 10, fontWeight: '800', letterSpacing: 0.4},
  title: {color: '#FFFFFF', fontSize: 16, fontWeight: '800'},
  picture: {
    width: '100%',
    aspectRatio: 16 / 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#050505',
  },
  notice: {maxWidth: 420, padding: 16, color: '#cbd5e1', fontSize: 14, lineHeight: 20, textAlign: 'center'},
  sound: {position: 'absolute', right: 12, bottom: 12},
  footer: {gap: 8, padding: 12},
  footerRow: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  mode: {flexGrow: 1, flexShrink: 1, flexBasis: 200, color: '#e2e8f0', fontSize: 13, fontWeight: '700'},
  hint: {color: '#94a3b8', fontSize: 12, lineHeight: 17},
  error: {color: '#f87171', fontSize: 13, lineHeight: 18, fontWeight: '700'},
  button: {minHeight: 40, justifyContent: 'center', paddingHorizontal: 14, borderRadius: 8},
  pressed: {opacity: 0.75},
  buttonText: {color: '#FFFFFF', fontSize: 12, fontWeight: '800'},
})
