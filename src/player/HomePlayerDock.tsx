/*
 * Draws a row of player buttons in two groups: transport on the left, options on the right. A
 * table gives each key its label, picture and action, and one function draws any key from it with
 * the same size and focus rules. Left and right focus targets and host references come from
 * `useDockRow`, looked up by the same keys. The component holds no playback state of its own;
 * everything shown or done goes through its props.
 */
import {type StyleProp, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {Icon} from '../ui/Icon'
import {PlayerControlTvBtn} from '../ui/PlayerControlTvBtn'
import {useShell} from '../ui/shellContext'
import type {PlayerControls} from './playerPane.types'
import {useDockRow} from './useDockRow'

/**
 * Every part is optional. Most of these looks are laid over the defaults below, but the layout of
 * the two groups and the text size are not open to change.
 */
export type HomeDockStyles = Partial<
  Record<'controlsRow' | 'leftControls' | 'rightControls' | 'controlButton', StyleProp<ViewStyle>>
> & {controlText?: StyleProp<TextStyle>}

type HomePlayerDockProps = {
  controls: PlayerControls & {volume: number}
  styles: HomeDockStyles
  tvMode: boolean
  isMobile: boolean
  isStacked: boolean
  isFullscreen: boolean
  /** Without a stream only what needs none. */
  hasStream: boolean
  revealControls: () => void
  toggleMute: () => void
  nextChannel: () => void
  leaveModule: () => void
  /** Opens and shuts the channel drawer; absent where there is none. */
  toggleDrawer?: () => void
  isDrawerOpen: boolean
  playHostRef?: (host: View | null) => void
}

/**
 * The order of the keys is the order on screen and, joined in `order`, the order given to the
 * focus row. A new key needs a place here and an entry in `buttons`.
 */
const transportKeys = ['seekBack', 'play', 'seekFwd', 'chNext'] as const
const optionKeys = ['vol', 'cc', 'list', 'fs', 'module'] as const
type DockKey = (typeof transportKeys)[number] | (typeof optionKeys)[number]
const order = [...transportKeys, ...optionKeys]

/** The buttons of `PlayerView`, which no screen shows; viewers have those of `PlayerDock`. */
export function HomePlayerDock(props: HomePlayerDockProps) {
  const {controls, styles, tvMode, isMobile, isStacked, hasStream, toggleDrawer} = props
  const shell = useShell()
  const {nav, hostRefs} = useDockRow('home-player', order)
  const {playHostRef} = props
  // The play button's host has two takers: the focus row, which needs it as a neighbour, and the
  // caller, if it asked for it.
  const keepPlayHost = (host: View | null) => {
    hostRefs.play(host)
    playHostRef?.(host)
  }
  // Scaling may enlarge the buttons but not shrink them below 50 on a phone or 44 elsewhere, so
  // they stay easy to hit.
  const buttonSize = isMobile ? Math.max(50, shell.scaled(50)) : Math.max(44, shell.scaled(44))

  // The `Record` type demands an entry for each key, so a key added to the lists without a button
  // does not compile. Seeking is in milliseconds, hence 15_000 for 15 seconds. The volume icon
  // shows mute at 0.01 or less and also while sound is blocked, whatever the volume says.
  const buttons: Record<DockKey, {label: string; icon?: string; text?: string; onPress: () => void}> = {
    seekBack: {label: 'Retroceder 15 segundos', icon: 'play-back', onPress: () => controls.seekBy(-15_000)},
    play: {
      label: 'Reproducir o pausar',
      icon: controls.playback.isPlaying ? 'pause' : 'play',
      onPress: controls.togglePlay,
    },
    seekFwd: {label: 'Avanzar 15 segundos', icon: 'play-forward', onPress: () => controls.seekBy(15_000)},
    chNext: {label: 'Siguiente canal', icon: 'play-skip-forward', onPress: props.nextChannel},
    vol: {
      label: 'Silenciar o activar volumen',
      icon: controls.volume <= 0.01 || controls.soundBlocked ? 'volume-mute' : 'volume-medium',
      onPress: props.toggleMute,
    },
    cc: {
      label: 'Subtítulos',
      icon: 'chatbox-ellipses-outline',
      // The updater form flips the current value, so the captions state need not be passed in.
      onPress: () => controls.setCaptionsOn(isOn => !isOn),
    },
    list: {
      label: props.isDrawerOpen ? 'Cerrar lista de canales' : 'Lista de canales',
      icon: props.isDrawerOpen ? 'close' : 'list',
      // The optional call satisfies the type; without `toggleDrawer` this button is not drawn at
      // all.
      onPress: () => toggleDrawer?.(),
    },
    fs: {
      label: 'Pantalla completa',
      icon: props.isFullscreen ? 'contract' : 'expand',
      // `void` marks the result as deliberately not awaited.
      onPress: () => void controls.toggleFullscreen(),
    },
    module: {label: 'Cambiar módulo', text: 'Cambiar módulo', onPress: props.leaveModule},
  }

  const draw = (key: DockKey) => {
    const {label, icon, text, onPress} = buttons[key]
    // The play icon is 2 larger than the others and a phone adds 2 more: 22 against 20 there, 20
    // against 18 elsewhere, before scaling.
    const iconSize = (key === 'play' ? 20 : 18) + (isMobile ? 2 : 0)
    return (
      <PlayerControlTvBtn
        key={key}
        accessibilityLabel={label}
        onPress={() => {
          // On a TV each press also reveals the controls, and does so before the action itself
          // runs.
          if (tvMode) props.revealControls()
          onPress()
        }}
        hostRef={key === 'play' ? keepPlayHost : hostRefs[key]}
        hasTVPreferredFocus={tvMode && key === 'play'}
        // Up and down lead nowhere: the row keeps the focus.
        nextFocusLeft={nav[key]?.left}
        nextFocusRight={nav[key]?.right}
        style={[
          {minWidth: buttonSize, height: buttonSize, alignItems: 'center', justifyContent: 'center'},
          styles.controlButton,
        ]}
      >
        {icon ? (
          <Icon name={icon} size={Math.max(16, shell.scaled(iconSize))} />
        ) : (
          <Text
            style={[
              {color: '#ffffff', paddingHorizontal: 10, fontWeight: '600'},
              styles.controlText,
              {fontSize: shell.scaled(isMobile ? 13 : 12)},
            ]}
          >
            {text}
          </Text>
        )}
      </PlayerControlTvBtn>
    )
  }

  // Applied after the caller's group styles, so these values win. When stacked, each group takes
  // the full width and may wrap onto more lines.
  const groupLook: ViewStyle = {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    ...(isStacked && {justifyContent: 'center', flexWrap: 'wrap', rowGap: 6, width: '100%'}),
  }
  // The list button needs a drawer to act on, so it goes when there is none.
  const options = optionKeys.filter(key => key !== 'list' || toggleDrawer)
  // Without a stream the left group stays as an empty view, so `space-between` still holds the
  // options on the right. The stacked look comes last to override the caller's row style.
  return (
    <View
      style={[
        {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
        styles.controlsRow,
        isStacked && {flexDirection: 'column', alignItems: 'stretch', gap: 8},
      ]}
    >
      <View style={[styles.leftControls, groupLook]}>{hasStream && transportKeys.map(draw)}</View>
      <View style={[styles.rightControls, groupLook]}>{options.map(draw)}</View>
    </View>
  )
}
