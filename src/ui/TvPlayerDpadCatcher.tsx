/*
 * Covers the player with a transparent pressable while it is active and neither the controls nor
 * the channel panel are open, and renders nothing otherwise. With a remote the cover asks for the
 * focus, and a press or an arrow key on it calls `onActivate` and then schedules the focus for the
 * preferred control. Without a remote a press goes to the player's select hook first.
 */
import {type RefObject, useEffect, useRef, useState} from 'react'
import {Pressable, StyleSheet, type View, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import {scheduleFocusTvHost} from './focusTvHost'
import {noteSteering} from './newPageGuard'
import {isTvArrowKey} from './remoteKeys'
import {useTvRemote} from './TVNavigationProvider'
import {createFocusToken, registerTvFocusedPress, unregisterTvFocusedPress} from './tvFocusedPress'
import {runTvPlayerRemoteHook} from './tvKeyHooks'

type TvPlayerDpadCatcherProps = {
  active?: boolean
  controlsVisible?: boolean
  channelPanelOpen?: boolean
  onActivate?: () => void
  preferredFocusRef?: RefObject<View | null>
  zIndex?: number
  pointerEvents?: ViewStyle['pointerEvents']
}

type KeyEvent = {
  nativeEvent: {key?: string; keyCode?: number}
  preventDefault: () => void
  stopPropagation: () => void
}

/** Holds the focus while the controls are hidden, and brings them back. */
export function TvPlayerDpadCatcher({
  active = false,
  controlsVisible = false,
  channelPanelOpen = false,
  onActivate,
  preferredFocusRef,
  zIndex = 18,
  pointerEvents = 'auto',
}: TvPlayerDpadCatcherProps) {
  const tvRemote = useTvRemote()
  const host = useRef<View>(null)
  // The initializer runs once, so registering and letting go use the same token through all
  // renders.
  const [token] = useState(() => createFocusToken('dpad-catcher-'))
  const isCatching = active && !controlsVisible && !channelPanelOpen

  // What the scheduling returns serves as the effect's cleanup, which runs when the catching ends
  // or the remote mode changes.
  useEffect(() => {
    if (isCatching && tvRemote) return scheduleFocusTvHost(() => host.current, [60, 200])
  }, [isCatching, tvRemote])
  // A view that goes away with the focus may never hear that it lost it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a view that goes away must let go of the press
  useEffect(() => () => unregisterTvFocusedPress(token), [token, isCatching])

  // The hooks stand above this return because React needs the same ones in the same order on each
  // render.
  if (!isCatching) return null

  const reveal = () => {
    // The controls are back on the same page: the next OK may use them at once.
    noteSteering()
    onActivate?.()
    // The ref is read by a function and not here, since `onActivate` has only just asked for the
    // controls and their view may not be mounted yet.
    scheduleFocusTvHost(() => preferredFocusRef?.current, [200])
  }

  if (!tvRemote) {
    return (
      <Pressable
        style={[styles.cover, {zIndex, pointerEvents}]}
        onPress={() => {
          // `onActivate` is the fallback for when the hook reports nothing handled.
          if (!runTvPlayerRemoteHook('select')) onActivate?.()
        }}
        {...(isBrowser ? {tabIndex: -1, 'aria-hidden': true} : {focusable: false})}
        importantForAccessibility="no-hide-descendants"
        accessible={false}
      />
    )
  }

  const onKeyDown = (event: KeyEvent) => {
    if (!isArrow(event.nativeEvent)) return
    // Without these two calls the same arrow could also scroll the page or reach handlers further
    // up.
    event.preventDefault()
    event.stopPropagation()
    reveal()
  }
  return (
    <Pressable
      ref={host}
      style={[styles.cover, {zIndex, pointerEvents}]}
      accessibilityRole="button"
      accessibilityLabel="Mostrar controles del reproductor"
      android_ripple={{color: 'transparent'}}
      onPress={reveal}
      onFocus={() => registerTvFocusedPress(reveal, token)}
      onBlur={() => unregisterTvFocusedPress(token)}
      {...{onKeyDown}}
      {...(!isBrowser && {focusable: true, hasTVPreferredFocus: true})}
    />
  )
}

/**
 * A missing or unidentified key is judged by its code, where 19 to 22 are Android's up, down, left
 * and right. A named key gets its capitals first: `arrowup` becomes `ArrowUp`.
 */
function isArrow({key, keyCode}: KeyEvent['nativeEvent']) {
  if (!key || key === 'Unidentified') return keyCode !== undefined && keyCode >= 19 && keyCode <= 22
  return isTvArrowKey(key.replace(/^arrow(.)/i, (_, side: string) => `Arrow${side.toUpperCase()}`))
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    backgroundColor: 'transparent',
    borderWidth: 0,
    elevation: 0,
    overflow: 'hidden',
    ...(isBrowser && ({outlineStyle: 'none'} as unknown as ViewStyle)),
  },
})
