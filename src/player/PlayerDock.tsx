/*
 * Lays out the controls at the bottom of the player. One table describes the buttons by dock key,
 * listDockKeys gives their groups and order, and a single draw function turns an entry into a
 * focusable button. A live stream in a small layout gets one short row; otherwise the dock holds a
 * title row, the timeline, the transport buttons and the secondary ones. The component keeps no
 * state of its own: what it shows comes from the pane and the other props, and presses go back
 * through their callbacks.
 */
import {Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import type {ResolvedPlayerUi} from '../theme/playerUi'
import {Icon} from '../ui/Icon'
import {PlayerControlTvBtn} from '../ui/PlayerControlTvBtn'
import {useShell} from '../ui/shellContext'
import {rowTrap} from '../ui/useRowTrap'
import type {PlayerChromeStyles} from './createPlayerChromeStyles'
import {LiveTrack, TitleProgress} from './PaneProgress'
import type {PlayerPaneProps} from './playerPane.types'
import {pickTextOnShade} from './playerShades'
import {type PlayerChromeLayout, scaleTvPlayerSize} from './resolvePlayerChromeLayout'
import {type DockKey, listDockKeys, type PaneDockFocus} from './usePaneDockFocus'

/**
 * The timeline components pick their props from this type, so a field renamed here has to be
 * renamed there too.
 */
export type PlayerDockProps = {
  pane: PlayerPaneProps
  layout: PlayerChromeLayout
  chromeStyles: PlayerChromeStyles
  palette: ResolvedPlayerUi
  dockFocus: PaneDockFocus
  isLive: boolean
  tvMode: boolean
  isPhoneUpright: boolean
  insetSide: number
  isFullscreen: boolean
  revealControls: () => void
  stepChannel: (step: number) => void
  toggleMute: () => void
}

/**
 * The last three fields are exceptions: where one is missing, draw uses the look or colour of the
 * button's group.
 */
type DockButton = {
  icon: string
  label: string
  onPress: () => void
  look?: ViewStyle
  color?: string
  iconStyle?: TextStyle
}

/** The controls at the bottom of the picture. */
export function PlayerDock(props: PlayerDockProps) {
  const {pane, layout, chromeStyles, palette, dockFocus, isLive, tvMode} = props
  const shell = useShell()
  const {selectedTitle, epgTitle, playbackCodecLabel, topChrome, onClose, playback} = pane
  // A title keeps the full dock even if the layout asks for the small one, since the small row has
  // no timeline.
  const isMini = isLive && layout.miniDock
  const buttonSize = tvMode ? scaleTvPlayerSize(layout.btnSize, shell) : layout.btnSize
  // Minimum and maximum are pinned along with the size, so that limits in the chrome styles or a
  // tight row can't pull the button out of square.
  const square: ViewStyle = {
    width: buttonSize,
    height: buttonSize,
    minWidth: buttonSize,
    minHeight: buttonSize,
    maxWidth: buttonSize,
    maxHeight: buttonSize,
  }

  // Wraps an action so that the controls are revealed before it runs. The result is a handler, so
  // nothing happens while the table below is being built.
  const revealing = (action: () => void) => () => {
    props.revealControls()
    action()
  }
  // The first-focus phase is ended before the channel changes. Unlike the other entries of the
  // table, this handler doesn't call revealControls itself.
  const step = (by: number) => () => {
    dockFocus.endFirstFocus()
    props.stepChannel(by)
  }
  // In the small dock the last two have no ground of their own.
  const colorOnShade = isMini ? pickTextOnShade(palette.transportIcon) : undefined
  // Sound that is blocked shows as muted whatever the volume says. The small threshold makes a
  // volume such as 0.005 count as silence too.
  const isMuted = pane.volume <= 0.01 || pane.soundBlocked

  // The Record type makes the compiler ask for an entry for each dock key, even for one that the
  // current layout leaves out. Seek steps are in milliseconds, so 15_000 is the 15 seconds of the
  // label. The captions button passes a function of the old value, so it doesn't depend on the
  // value of this render. While captions are off, the spread adds nothing and the button keeps its
  // usual look.
  const buttons: Record<DockKey, DockButton> = {
    chPrev: {icon: 'play-skip-back', label: 'Canal anterior', onPress: step(-1)},
    chNext: {icon: 'play-skip-forward', label: 'Canal siguiente', onPress: step(1)},
    seekBack: {
      icon: 'play-back',
      label: 'Retroceder 15 segundos',
      onPress: revealing(() => pane.seekBy(-15_000)),
    },
    seekFwd: {
      icon: 'play-forward',
      label: 'Avanzar 15 segundos',
      onPress: revealing(() => pane.seekBy(15_000)),
    },
    play: {
      icon: playback.isPlaying ? 'pause' : 'play',
      label: 'Reproducir o pausar',
      onPress: revealing(pane.togglePlay),
      look: chromeStyles.transportBtnPlay,
      color: palette.playButtonIcon,
      iconStyle: playback.isPlaying ? undefined : {marginLeft: 2},
    },
    vol: {
      icon: isMuted ? 'volume-mute' : 'volume-high',
      label: 'Silenciar o activar volumen',
      onPress: revealing(props.toggleMute),
      color: colorOnShade,
    },
    cc: {
      icon: 'chatbox-ellipses-outline',
      label: 'Subtítulos',
      onPress: revealing(() => pane.setCaptionsOn(isOn => !isOn)),
      ...(pane.captionsOn && {
        look: chromeStyles.btnActive,
        color: pickReadableTextOn(palette.controlButtonActiveBg, palette.controlButtonIcon),
      }),
    },
    list: {
      icon: isLive ? 'list' : 'menu',
      label: isLive ? 'Lista de canales' : 'Capítulos',
      onPress: revealing(() => pane.onToggleChannelList?.()),
    },
    fs: {
      icon: props.isFullscreen ? 'contract' : 'expand',
      label: 'Pantalla completa',
      onPress: revealing(() => void pane.toggleFullscreen()),
      color: colorOnShade,
    },
  }

  // isTransport picks the base style, the compact form, the icon size and the default colour. In
  // the style list the square comes after the base style and the entry's own look comes last, so
  // each may override what stands before it.
  const draw = (key: DockKey, isTransport: boolean) => {
    const {icon, label, onPress, look, color, iconStyle} = buttons[key]
    const transportSize = key === 'play' ? layout.iconPlay : layout.iconSm
    const secondarySize = shell.scaled(key === 'vol' ? 16 : 15)
    return (
      <PlayerControlTvBtn
        key={key}
        {...dockFocus.getButtonProps(key)}
        compact={isTransport}
        accessibilityLabel={label}
        onPress={onPress}
        style={[isTransport ? chromeStyles.transportBtn : chromeStyles.btn, square, look]}
      >
        <Icon
          name={icon}
          size={isTransport ? transportSize : secondarySize}
          color={color ?? (isTransport ? palette.transportIcon : palette.controlButtonIcon)}
          style={iconStyle}
        />
      </PlayerControlTvBtn>
    )
  }
  // Drawn once here and placed by whichever of the two layouts is returned below.
  const keys = listDockKeys(isLive)
  const transport = keys.transport.map(key => draw(key, true))

  // Gives false without onClose, which React draws as nothing. The full dock passes a ref setter
  // so that its focus handling can reach the button; the small dock passes none.
  const backButton = (hostRef?: PaneDockFocus['setBackButton']) =>
    !!onClose && (
      <PlayerControlTvBtn
        accessibilityLabel="Volver"
        onPress={onClose}
        hostRef={hostRef}
        style={[chromeStyles.btn, square, chromeStyles.btnGhost]}
      >
        <Icon
          name="chevron-back"
          size={shell.scaled(18)}
          color={pickReadableTextOn(palette.controlButtonBg, palette.chromeIcon)}
        />
      </PlayerControlTvBtn>
    )

  // The small row offers only sound and full screen beside the transport buttons. Both are drawn
  // as transport buttons, so their icons take iconSm and not the scaled 15 or 16 of the full dock.
  if (isMini) {
    return (
      <View style={chromeStyles.dockMini}>
        <View style={chromeStyles.dockMiniInner}>
          <View style={chromeStyles.controlsRowMini}>
            {backButton()}
            <View style={chromeStyles.transportGroupMini}>{transport}</View>
            <View style={{flexDirection: 'row', gap: 8}}>
              {draw('vol', true)}
              {draw('fs', true)}
            </View>
          </View>
        </View>
      </View>
    )
  }

  // Without a handler there is nothing to open, so the button is dropped. A title with a handler
  // always has it. A live stream also needs the top chrome to be absent and either landscape or
  // TV: on an upright phone both of those are false, and the button is left out.
  const hasList = !!pane.onToggleChannelList && (!isLive || (!topChrome && (layout.isLandscape || tvMode)))
  // Side by side the two groups are wider than a phone.
  const isStacked = !tvMode && layout.isCompactDock
  // Without top chrome the dock itself has to show the title and the back button. With it, only a
  // programme title brings up the full row; failing that, a live stream keeps a row with just its
  // badge.
  const hasMeta = !topChrome || !!epgTitle
  const size = (units: number) => ({fontSize: shell.scaled(units)})
  // The largest of three wins, so the side inset is not added to the padding. With dockPadH 14 and
  // no inset the result is 12; with an inset of 44 it is 44.
  const sidePadding = Math.max(12, layout.dockPadH - 4, props.insetSide)

  // The two bottom extras add up: an upright phone with a mobile layout gets dockPadV plus 10. The
  // list key is filtered out here, after listDockKeys, because hasList depends on the pane and the
  // layout, while listDockKeys is given only isLive.
  return (
    <View style={[chromeStyles.dockOuter, {borderRadius: layout.dockRadius}]}>
      <View
        style={[
          chromeStyles.dockInner,
          {
            paddingTop: layout.dockPadV,
            paddingBottom: layout.dockPadV + (layout.isMobile ? 2 : 0) + (props.isPhoneUpright ? 8 : 0),
            paddingHorizontal: sidePadding,
          },
        ]}
      >
        {hasMeta ? (
          <View {...rowTrap} style={chromeStyles.metaRow}>
            <View style={{flex: 1, minWidth: 0}}>
              {!topChrome && (
                <Text style={[chromeStyles.metaTitle, size(layout.isNarrow ? 13 : 15)]} numberOfLines={1}>
                  {selectedTitle || '—'}
                </Text>
              )}
              {!!playbackCodecLabel && (
                <Text style={[chromeStyles.metaSub, size(11), {opacity: 0.85}]} numberOfLines={1}>
                  Codec: {playbackCodecLabel}
                </Text>
              )}
              {!!epgTitle && (
                <Text
                  style={[chromeStyles.metaSub, size(11), {lineHeight: shell.scaled(16)}]}
                  numberOfLines={layout.isNarrow ? 1 : 2}
                >
                  {epgTitle}
                </Text>
              )}
            </View>
            {isLive && <LiveBadge chromeStyles={chromeStyles} fontSize={shell.scaled(10)} />}
            {!topChrome && backButton(dockFocus.setBackButton)}
          </View>
        ) : (
          isLive && (
            <View style={[chromeStyles.metaRow, {justifyContent: 'flex-end'}]}>
              <LiveBadge chromeStyles={chromeStyles} fontSize={shell.scaled(10)} />
            </View>
          )
        )}
        {isLive ? <LiveTrack {...props} /> : <TitleProgress {...props} />}
        <View style={isStacked ? chromeStyles.controlsRowStacked : chromeStyles.controlsRow}>
          <View style={[chromeStyles.controlsLeft, isStacked && {justifyContent: 'center'}]}>
            <View style={[chromeStyles.transportGroup, {gap: layout.transportGap}]}>{transport}</View>
          </View>
          <View
            style={isStacked ? chromeStyles.controlsSecondaryRow : [chromeStyles.controlsRight, {flex: 1}]}
          >
            {keys.others.filter(key => key !== 'list' || hasList).map(key => draw(key, false))}
          </View>
        </View>
      </View>
    </View>
  )
}

/**
 * Takes a size that is already scaled, so the caller must not pass raw units.
 */
function LiveBadge({chromeStyles, fontSize}: {chromeStyles: PlayerChromeStyles; fontSize: number}) {
  return (
    <View style={chromeStyles.liveBadge}>
      <Text style={[chromeStyles.liveBadgeText, {fontSize}]}>EN VIVO</Text>
    </View>
  )
}
