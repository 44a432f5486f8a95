/*
 * Catches what the player below it throws while rendering and puts a panel with two buttons in its
 * place. The error in the state is the only switch: null draws the children, anything else draws
 * the panel. Either button clears the error and then calls the owner's callback, and React mounts
 * the children afresh. Errors in event handlers and promises don't come through here, as React
 * hands a boundary only those from rendering and lifecycles.
 */
import {Component, type ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {Icon} from '../ui/Icon'
import {TvFocusable} from '../ui/TvFocusable'
import {useShellLayout} from '../ui/useShellLayout'

type PlayerErrorBoundaryProps = {onRetry?: () => void; onBack?: () => void; children?: ReactNode}

/** A broken player never takes the rest of the screen down. */
export class PlayerErrorBoundary extends Component<PlayerErrorBoundaryProps, {error: unknown}> {
  /**
   * null means no failure, so a caught error must never be stored as null.
   */
  override state = {error: null as unknown}

  /**
   * React calls this with the thrown value and merges the result into the state. An undefined
   * value becomes an Error with no text, and the panel then leaves out its message line.
   */
  static getDerivedStateFromError(error: unknown) {
    // A thrown nothing is a failure too.
    return {error: error ?? new Error('')}
  }

  /**
   * Both buttons end here. The error is cleared even if the owner gave no callback, so a retry
   * works without one. If the children throw again, the panel simply comes back.
   */
  leave(action?: () => void) {
    this.setState({error: null})
    action?.()
  }

  override render() {
    const {error} = this.state
    // Compared with null and not tested for truth, since code may throw 0 or an empty string, and
    // those have to show the panel too.
    if (error === null) return this.props.children
    return (
      <PlayerErrorPanel
        message={readMessage(error)}
        onRetry={() => this.leave(this.props.onRetry)}
        onBack={() => this.leave(this.props.onBack)}
      />
    )
  }
}

/**
 * Both callbacks are required here, though optional on the boundary, because leave always stands
 * between them.
 */
type PanelProps = {message: string; onRetry: () => void; onBack: () => void}

/**
 * The retry button asks for the TV focus, so a remote has something to press once the player's own
 * buttons are gone.
 */
function PlayerErrorPanel({message, onRetry, onBack}: PanelProps) {
  const {scaled} = useShellLayout()
  const label = {fontSize: scaled(14)}
  return (
    <View style={styles.panel} role="alert">
      <Icon name="alert-circle-outline" size={scaled(48)} color="#f87171" style={styles.icon} />
      <Text style={[styles.title, {fontSize: scaled(18)}]}>Error al cargar video</Text>
      {!!message && (
        <Text
          style={[styles.message, {maxWidth: scaled(360), fontSize: scaled(13), lineHeight: scaled(19)}]}
          numberOfLines={4}
        >
          {message}
        </Text>
      )}
      <View style={styles.buttons}>
        <TvFocusable
          variant="row"
          hasTVPreferredFocus
          activeOpacity={0.85}
          onPress={onRetry}
          style={styles.mainButton}
        >
          <Text style={[styles.mainLabel, label]}>Reintentar</Text>
        </TvFocusable>
        <TvFocusable variant="row" activeOpacity={0.85} onPress={onBack} style={styles.button}>
          <Text style={[styles.label, label]}>Volver</Text>
        </TvFocusable>
      </View>
    </View>
  )
}

/**
 * Anything can be thrown, so the message is read with care: a thrown string or number has no
 * message property and gives an empty text. A long message is cut to 220 characters after
 * trimming.
 */
function readMessage(error: unknown) {
  const message = (error as {message?: unknown})?.message
  return typeof message === 'string' ? message.trim().slice(0, 220) : ''
}

const styles = StyleSheet.create({
  panel: {
    flex: 1,
    minHeight: 180,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 24,
    paddingVertical: 28,
    backgroundColor: '#050a14',
  },
  icon: {marginBottom: 12},
  title: {color: '#f1f5f9', fontWeight: '800', textAlign: 'center', marginBottom: 8},
  message: {marginBottom: 20, color: '#94a3b8', textAlign: 'center'},
  buttons: {flexDirection: 'row', gap: 12},
  mainButton: {
    borderRadius: 999,
    paddingHorizontal: 18,
    paddingVertical: 10,
    backgroundColor: '#2563eb',
  },
  button: {
    borderRadius: 999,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(148,163,184,0.45)',
  },
  mainLabel: {color: '#ffffff', fontWeight: '700'},
  label: {color: '#e2e8f0', fontWeight: '600'},
})
