/*
 * Draws a card over a stream, either with a spinner while it loads or with the trouble and a
 * button to load it again. The caller holds the state: the button reports gaining and losing
 * focus, and the caller passes that back as `hasReloadFocus`. That flag keeps the button mounted
 * while a retry loads, so a remote doesn't lose its place. When the card does go, the button hands
 * the focus to the player's controls.
 */
import {useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, Animated, StyleSheet, Text, View} from 'react-native'
import {isTvDevice} from '../platform/device'
import {scheduleFocusTvHost} from '../ui/focusTvHost'
import {Icon} from '../ui/Icon'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusPressable, type TvHostRef} from '../ui/TvFocusPressable'
import {useCardEntrance} from '../ui/useCardEntrance'
import {usePlayerControlsChromeContext} from '../ui/usePlayerControlsChrome'
import {NETWORK_TROUBLE} from './resolveStreamStatus'

/**
 * Everything but the height is optional; with nothing else given, the card stays hidden.
 */
export type StreamNetworkStatusOverlayProps = {
  /** Of the view that it lies over. */
  stageHeight: number
  loading?: boolean
  loadingLabel?: string
  errorMessage?: string
  /**
   * Shown just while `networkRecovering`; values below 0 count as 0.
   */
  reconnectSecondsLeft?: number
  networkRecovering?: boolean
  /**
   * Without it the card has no button.
   */
  onReload?: () => void
  reloadHostRef?: TvHostRef
  /** The remote stands on the button: a retry takes it away from under nobody. */
  hasReloadFocus?: boolean
  /**
   * The caller must feed the value back as `hasReloadFocus`, or the button disappears as soon as a
   * retry starts.
   */
  onReloadFocusChange?: (hasFocus: boolean) => void
  /** How long the spinner may show; 0 for as long as it loads. */
  maxLoadingMs?: number
}

/** Says that a stream is loading, or why it doesn't play. */
export function StreamNetworkStatusOverlay({
  stageHeight,
  loading = false,
  loadingLabel = 'Cargando…',
  errorMessage = '',
  reconnectSecondsLeft = 0,
  networkRecovering = false,
  onReload,
  reloadHostRef,
  hasReloadFocus = false,
  onReloadFocusChange,
  maxLoadingMs = 6500,
}: StreamNetworkStatusOverlayProps) {
  const tvRemote = useTvRemote()
  const hasTimedOut = useHasTimedOut(loading, maxLoadingMs)
  const isInLoadingPhase = loading && !hasTimedOut
  // A message of nothing but spaces counts as no error.
  const error = errorMessage.trim()
  // Loading within its time limit comes first: an error that arrives together with it doesn't turn
  // the card red until the loading phase ends.
  const isTrouble = !isInLoadingPhase && (!!error || networkRecovering)
  const isShown = isInLoadingPhase || isTrouble
  // Stays above the early return, because hooks must run on hidden renders too; it also needs to
  // see `isShown` turn true to play the entrance.
  const {opacity, scale} = useCardEntrance(isShown, {fromScale: 0.95, fadeMs: 250})
  if (!isShown) return null

  // Sizes for viewing from across a room: on a TV device, or wherever a remote steers.
  const isBig = isTvDevice() || tvRemote
  const secondsLeft = Math.max(0, reconnectSecondsLeft)
  // With recovery on, 5 seconds left reads "Reintento automático en 5s", and 0 or less reads
  // "Reconectando…". An error without recovery has no second line.
  const detail = loading
    ? // Its room stays: the button below must not jump.
      ' '
    : !networkRecovering
      ? ''
      : secondsLeft
        ? `Reintento automático en ${secondsLeft}s`
        : 'Reconectando…'
  const iconSize = isBig ? 40 : 28
  // The spinner gets the icon's height, so swapping one for the other on a retry doesn't move the
  // text below.
  const sign = loading ? (
    <ActivityIndicator size={isBig ? 'large' : 'small'} color="#f8fafc" style={{height: iconSize}} />
  ) : (
    <Icon name="cloud-offline-outline" size={iconSize} color="#fecaca" />
  )
  const message = (
    <Text style={[styles.message, isBig && styles.bigMessage]}>
      {loading ? loadingLabel : error || NETWORK_TROUBLE}
    </Text>
  )

  // A first load sets spinner and label in a row; a retry with the focus on the button keeps the
  // column, so the card holds its shape. `lowCard` follows `bigCard` and narrows it too on a stage
  // under 430. For the top, off a TV: a stage of 800 gives min(288, 350) = 288, 600 gives min(216,
  // 150) = 150, and 400 gives min(144, -50), raised to 56.
  return (
    <Animated.View
      style={[
        styles.card,
        isBig && styles.bigCard,
        stageHeight < 430 && styles.lowCard,
        isTrouble && styles.troubleCard,
        {top: getCardTop(stageHeight, isBig), opacity, transform: [{scale}]},
      ]}
      // As a style the browser build would shut out the button as well.
      pointerEvents={isTrouble || hasReloadFocus ? 'box-none' : 'none'}
      aria-live="polite"
    >
      {loading && !hasReloadFocus ? (
        <View style={styles.loadingRow}>
          {sign}
          {message}
        </View>
      ) : (
        <>
          {sign}
          {message}
          {!!detail && <Text style={[styles.detail, isBig && styles.bigDetail]}>{detail}</Text>}
        </>
      )}
      {!!onReload && (!loading || hasReloadFocus) && (
        <ReloadButton
          onPress={onReload}
          isBusy={loading}
          hasFocus={hasReloadFocus}
          onFocusChange={onReloadFocusChange}
          hostRef={reloadHostRef}
          isBig={isBig}
        />
      )}
    </Animated.View>
  )
}

/** Clear of the controls, which take the lower part of a small stage. */
const getCardTop = (stageHeight: number, isBig: boolean) =>
  Math.max(56, Math.min(stageHeight * (isBig ? 0.3 : 0.36), stageHeight - 450))

type ReloadButtonProps = {
  onPress: () => void
  isBusy: boolean
  /**
   * The caller's record of the focus, not read from the view, so it's still known while the button
   * is being removed.
   */
  hasFocus: boolean
  onFocusChange?: (hasFocus: boolean) => void
  hostRef?: TvHostRef
  isBig: boolean
}

function ReloadButton({onPress, isBusy, hasFocus, onFocusChange, hostRef, isBig}: ReloadButtonProps) {
  // Undefined outside a player's controls; the focus then has no target to go to.
  const preferredFocusRef = usePlayerControlsChromeContext()?.preferredFocusRef
  // It goes when the stream plays: the remote's focus would go with it.
  const leave = useEffectEvent(() => {
    // Without the focus there is nothing to hand on, and moving it would pull the remote from
    // wherever it stands. The target is passed as a function, so the ref is read when the move
    // happens and not now.
    if (!hasFocus) return
    onFocusChange?.(false)
    scheduleFocusTvHost(() => preferredFocusRef?.current)
  })
  // The empty list makes the cleanup run at unmount and not on each change of focus. `leave` is an
  // effect event, so it still sees the latest `hasFocus`.
  useEffect(() => () => leave(), [])
  return (
    <TvFocusPressable
      onPress={onPress}
      isBusy={isBusy}
      onFocus={() => onFocusChange?.(true)}
      onBlur={() => onFocusChange?.(false)}
      hostRef={hostRef}
      webTvRemote={useTvRemote()}
      accessibilityLabel="Volver a cargar el canal"
      style={[styles.button, isBig && styles.bigButton]}
    >
      <View style={styles.buttonRow}>
        <Icon name="refresh" size={isBig ? 24 : 18} color="#ffffff" />
        <Text style={[styles.buttonText, isBig && styles.bigButtonText]}>Volver a cargar</Text>
      </View>
    </TvFocusPressable>
  )
}

/**
 * Tells when loading has outlasted its limit. The count restarts if the limit changes during a
 * load.
 */
function useHasTimedOut(loading: boolean, limitMs: number) {
  const [hasTimedOut, setHasTimedOut] = useState(false)
  // Reset during render, so the next load begins with its full time.
  if (!loading && hasTimedOut) setHasTimedOut(false)
  useEffect(() => {
    // A limit of 0, below 0, NaN or Infinity starts no timer, and the spinner then stays as long
    // as loading does.
    if (!loading || !(limitMs > 0 && Number.isFinite(limitMs))) return
    const timer = setTimeout(() => setHasTimedOut(true), limitMs)
    return () => clearTimeout(timer)
  }, [loading, limitMs])
  return hasTimedOut
}

/**
 * Entries are layered in the order card, big, low, trouble, so a later one needs just what it
 * changes; `troubleCard` touches colours alone.
 */
const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: '8%',
    right: '8%',
    // A film held sideways has a shade over its whole picture.
    zIndex: 31,
    maxWidth: 520,
    marginHorizontal: 'auto',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 18,
    paddingVertical: 16,
    borderRadius: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(148, 163, 184, 0.45)',
    backgroundColor: 'rgba(15, 23, 42, 0.94)',
  },
  bigCard: {
    left: '15%',
    right: '15%',
    maxWidth: 860,
    gap: 14,
    paddingHorizontal: 32,
    paddingVertical: 28,
    borderRadius: 18,
    borderWidth: 2,
  },
  lowCard: {maxWidth: 440, gap: 4, paddingVertical: 10},
  troubleCard: {backgroundColor: 'rgba(127, 29, 29, 0.94)', borderColor: 'rgba(252, 165, 165, 0.6)'},
  loadingRow: {flexDirection: 'row', alignItems: 'center', gap: 12},
  message: {color: '#f8fafc', fontSize: 14, fontWeight: '700', textAlign: 'center'},
  bigMessage: {fontSize: 20},
  detail: {color: '#fee2e2', fontSize: 13, textAlign: 'center'},
  bigDetail: {fontSize: 17},
  button: {
    minHeight: 48,
    marginTop: 4,
    paddingHorizontal: 18,
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.16)',
  },
  bigButton: {minHeight: 56, paddingHorizontal: 26},
  buttonRow: {flexDirection: 'row', alignItems: 'center', gap: 8},
  buttonText: {color: '#ffffff', fontSize: 14, fontWeight: '700'},
  bigButtonText: {fontSize: 20},
})
