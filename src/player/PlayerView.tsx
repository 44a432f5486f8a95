/*
 * Draws a player with its controls and, where the layout allows, a channel list beside it, under
 * it or in a drawer. The layout is resolved once at the top and handed down as `home`, so frame,
 * stage and controls agree on fullscreen, TV and phone cases. The area keeps the drawer's open
 * state, the card paints the frame and catches render errors, and the stage joins the video to
 * gestures, auto-hiding controls and the remote's focus. Without a playback URL the stage shows a
 * message over the same dock instead of a video. Playback itself is driven from outside, through
 * the controls in the props.
 */
import {type ReactElement, type Ref, useEffect, useRef, useState} from 'react'
import {
  ActivityIndicator,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import type {VideoSurfaceHandle} from '../platform/video.types'
import {Reproductor} from '../playback/Reproductor'
import {usePlaybackPosition} from '../playback/usePlaybackPosition'
import {usePlayerSafeInsets} from '../playback/usePlayerSafeInsets'
import {BackgroundLogoView} from '../theme/BackgroundLogoView'
import type {CatalogChannel} from '../theme/catalogTypes'
import {HomeBrandLogo} from '../theme/HomeBrandLogo'
import {useLook} from '../theme/lookContext'
import {
  resolveAppBackgroundColor,
  resolveBorderRadius,
  resolvePlayerAccentColor,
  resolvePlayerBackgroundColor,
  resolveShowBorders,
} from '../theme/themeColors'
import {useShell} from '../ui/shellContext'
import {surfaceRaised} from '../ui/surfaces'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvPlayerDpadCatcher} from '../ui/TvPlayerDpadCatcher'
import {
  PLAYER_CONTROLS_AUTO_HIDE_MS,
  PlayerControlsChromeContext,
  usePlayerControlsChrome,
} from '../ui/usePlayerControlsChrome'
import {ChannelDrawer, type DrawerChannelsPanelProps} from './ChannelDrawer'
import {type HomeDockStyles, HomePlayerDock} from './HomePlayerDock'
import {PlayerErrorBoundary} from './PlayerErrorBoundary'
import {PlayerGestureFeedback} from './PlayerGestureFeedback'
import {PlayerImmersiveOverlayBar} from './PlayerImmersiveOverlayBar'
import {PlayerProgressBar} from './PlayerProgressBar'
import type {PlayerControls} from './playerPane.types'
import {bottomShade} from './playerShades'
import {type HomePlayerLayout, resolveHomePlayerLayout} from './resolveHomePlayerLayout'
import {resolvePlayerChromeLayout} from './resolvePlayerChromeLayout'
import {isStageEmpty} from './resolveStreamStatus'
import {StreamStatusCard} from './StreamStatusCard'
import {usePlayerSteering} from './usePlayerSteering'
import {resolveShownRatio, useProgressScrub} from './useProgressScrub'

/**
 * Both name lists feed `Partial` records, so a sheet may lack some of these keys; a lookup then
 * gives undefined, which a React Native style array ignores.
 */
type ViewStyleName =
  | 'mainAreaRow'
  | 'playerPlaceholder'
  | 'playerAllowOutside'
  | 'playerScreen'
  | 'ccOverlay'
  | 'playerControlsOverlay'
  | 'playerNowPlayingBarOverlay'
  | 'progressTrack'
type TextStyleName =
  'ccOverlayText' | 'playerNowPlayingTitle' | 'playerEpgLine' | 'playerTitle' | 'playerSubtitle'

/** What the area reads of the home's style sheet. */
export type HomePlayerStyles = HomeDockStyles &
  Partial<Record<ViewStyleName, StyleProp<ViewStyle>>> &
  Partial<Record<TextStyleName, StyleProp<TextStyle>>>

export type PlayerViewProps = PlayerControls & {
  /** Empty: the launcher is open and nothing is drawn. */
  homeSection: string
  /**
   * Empty when there is nothing to play: the stage then mounts no video and puts the dock under a
   * message.
   */
  playbackUrl: string
  /**
   * A fraction, not a percentage: 0.42 is shown as 42%.
   */
  volume: number
  nativeVideoViewRef?: Ref<VideoSurfaceHandle>
  styles: HomePlayerStyles
  /**
   * Counts as true when left out.
   */
  showChannelsPanel?: boolean
  /** The live channel list, ready to draw. */
  channelsPanelView?: ReactElement<DrawerChannelsPanelProps> | null
  selectedChannel?: CatalogChannel | null
  /**
   * Wins over `selectedChannel` wherever a channel's name is shown.
   */
  previewChannel?: CatalogChannel | null
  epgTitle?: string
  /**
   * The type admits just the empty string, so from here a section can be closed but not switched
   * for another.
   */
  setHomeSection: (section: '') => void
  nextChannel: () => void
  /**
   * The stage calls it through a wrapper that reveals the controls first, and hands that wrapper
   * to the gestures for live and radio alone.
   */
  onStepChannel: (step: number) => void
}

/**
 * The home's own player, for a section that has no screen of its own. There is none today, so no screen shows it: all
 * that viewers watch plays in `MovieStreamPane`.
 */
export function PlayerView(props: PlayerViewProps) {
  // The hooks sit in the child, so none of them runs while the section is empty. Closing the
  // section also unmounts the drawer state, and the next opening starts with the drawer shut.
  return props.homeSection ? <HomePlayerArea {...props} /> : null
}

/**
 * Arranges card, list and drawer. It owns the drawer state because both the dock's button, deep
 * inside the card, and the drawer beside the card change it.
 */
function HomePlayerArea(props: PlayerViewProps) {
  const {showChannelsPanel = true, channelsPanelView} = props
  const look = useLook()
  const shell = useShell()
  const tvRemote = useTvRemote()
  const [isDrawerOpen, setIsDrawerOpen] = useState(false)
  // Resolved here and passed down as `home`; resolving it again lower down could let the parts
  // disagree during a rotation or a fullscreen change.
  const home = resolveHomePlayerLayout({
    shell,
    tvRemote,
    showChannelsPanel,
    channelsEnabled: look.channelsEnabled !== false,
    isFullscreen: !!props.nativeVideoFullscreen,
  })
  const {placement, hasDrawer} = home
  // Set during render, so React renders again before showing an open drawer in a layout that has
  // none. Without it the drawer would spring open when such a layout comes back. The check on
  // `isDrawerOpen` ends the repeat: the second pass finds it false.
  if (isDrawerOpen && !hasDrawer) setIsDrawerOpen(false)

  // The fixed key matters: list and card swap places in an array below, and the key lets React
  // move the card instead of mounting it anew, which would tear down the video.
  const card = (
    <PlayerCard
      key="card"
      {...props}
      home={home}
      toggleDrawer={hasDrawer ? () => setIsDrawerOpen(isOpen => !isOpen) : undefined}
      isDrawerOpen={isDrawerOpen}
    />
  )
  // Fullscreen and cinema leave the list out of the row even when a panel is supplied.
  const hasList =
    showChannelsPanel && !!channelsPanelView && placement !== 'fullscreen' && placement !== 'cinema'
  const list = hasList && (
    <View key="list" style={placement === 'tabletRow' ? areaStyles.listColumn : areaStyles.list}>
      {channelsPanelView}
    </View>
  )
  // In a column the card stays on top whatever the look says: 'left' with placement 'column' still
  // gives card, then list.
  const isListFirst = placement !== 'column' && look.channelsPosition === 'left'

  // Later styles win. The direction is set after the shell's row styles, so they can't override
  // it, and `bare` comes last to strip their padding and gap in fullscreen and cinema.
  return (
    <View
      style={[
        placement === 'mainRow' && [shell.mainRow, props.styles.mainAreaRow],
        areaStyles.area,
        {flexDirection: placement === 'column' ? 'column' : 'row'},
        (placement === 'fullscreen' || placement === 'cinema') && areaStyles.bare,
      ]}
    >
      {isListFirst ? [list, card] : [card, list]}
      {hasDrawer && (
        <ChannelDrawer
          isOpen={isDrawerOpen}
          onClose={() => setIsDrawerOpen(false)}
          panel={channelsPanelView}
          title={look.channelsTitle}
        />
      )}
    </View>
  )
}

type PlayerCardProps = PlayerViewProps & {
  home: HomePlayerLayout
  /**
   * Undefined when the layout has no drawer, so the dock receives no action for one.
   */
  toggleDrawer?: () => void
  isDrawerOpen: boolean
}

/**
 * The frame around the stage. `playerHostRef` is taken out of the props here because it belongs to
 * the outer view and shouldn't travel on to the stage with the rest.
 */
function PlayerCard({playerHostRef, ...props}: PlayerCardProps) {
  const {home, styles, playbackUrl, homeSection} = props
  const look = useLook()
  const {isPhoneFullscreen, placement} = home
  // On a phone in fullscreen the picture reaches the edges, so the look's border setting is
  // overruled.
  const hasBorder = resolveShowBorders(look) && !isPhoneFullscreen
  // Fullscreen is tested first: a radio section in phone fullscreen gets black, not the app's
  // background.
  const background = isPhoneFullscreen
    ? '#000000'
    : homeSection === 'radio'
      ? resolveAppBackgroundColor(look)
      : resolvePlayerBackgroundColor(look)
  // Shared by the error boundary's way back and the dock, so both leave by the same path.
  const leaveModule = () => props.setHomeSection('')

  // `fullscreenCard` stands last so that its black background, zero border and zero radius beat
  // the themed surface. The error boundary lies inside this frame: if the stage fails to render,
  // the frame stays and the boundary can still offer a reload or the way back.
  return (
    <View
      ref={playerHostRef}
      nativeID="tovix-player-host"
      style={[
        styles.playerPlaceholder,
        surfaceRaised({
          backgroundColor: resolvePlayerBackgroundColor(look),
          borderColor: resolvePlayerAccentColor(look),
          borderRadius: resolveBorderRadius(look),
        }),
        {borderWidth: hasBorder ? 2 : 0, overflow: 'hidden'},
        placement === 'column' ? areaStyles.upperCard : areaStyles.card,
        !!look.logoAsBackground && !!look.logoBackgroundOutside && styles.playerAllowOutside,
        isPhoneFullscreen && areaStyles.fullscreenCard,
      ]}
    >
      <PlayerErrorBoundary onRetry={props.reloadActiveStream} onBack={leaveModule}>
        <View
          style={[
            styles.playerScreen,
            areaStyles.screen,
            {backgroundColor: background},
            isPhoneFullscreen && {padding: 0, borderRadius: 0},
          ]}
        >
          {/* Hooks of a stream end with it. */}
          <PlayerStage key={playbackUrl ? 'stream' : 'idle'} {...props} leaveModule={leaveModule} />
        </View>
      </PlayerErrorBoundary>
    </View>
  )
}

/**
 * Joins the hooks that run a stream's screen and draws the result. Its parent changes its key
 * between 'stream' and 'idle', so these hooks start afresh when a URL appears or goes, but live on
 * when one URL replaces another.
 */
function PlayerStage(props: PlayerCardProps & {leaveModule: () => void}) {
  const {home, styles, playbackUrl, homeSection, playback} = props
  const look = useLook()
  const shell = useShell()
  const {tvMode, isMobile, isPhoneFullscreen, isPhoneUpright} = home
  const insets = usePlayerSafeInsets()
  // Two refs, because they answer different questions: this one follows the play button's view,
  // while the next holds the view that should get the remote's focus and is shared with the
  // controls hook and the D-pad catcher.
  const playHost = useRef<View | null>(null)
  const preferredFocusRef = useRef<View | null>(null)
  // Radio counts as live too, so it also gets channel stepping.
  const isLive = homeSection === 'live' || homeSection === 'radio'
  // Of this result the stage uses `stackControls`, which tells the dock whether to stack its rows.
  const layout = resolvePlayerChromeLayout({
    width: shell.width,
    height: shell.height,
    tier: shell.tier,
    uiScale: shell.uiScale,
    cinemaMode: home.cinemaMode,
    tvPlayerMode: tvMode,
    insets,
  })

  // A remote needs more time than a finger, so on a TV the controls get 8000 ms before hiding. On
  // an empty stage there they are pinned, which leaves the remote something to stand on.
  const chrome = usePlayerControlsChrome({
    playbackUrl,
    preferredFocusRef,
    autoHideMs: tvMode ? 8000 : PLAYER_CONTROLS_AUTO_HIDE_MS,
    tvPlayerMode: tvMode,
    pinChromeVisible: tvMode && isStageEmpty(props),
  })
  const {showControls, revealControls: revealFor} = chrome
  // Takes no arguments, so an event handed over by a button or the progress bar doesn't reach
  // `revealFor` as its parameter.
  const revealControls = () => revealFor()
  // The controls come back with the focus on play.
  useEffect(() => {
    // Done as they hide, not as they show: whoever reads the ref at the next reveal finds the
    // target already set.
    if (!showControls) preferredFocusRef.current = playHost.current
  }, [showControls])

  // Reveals first, so the bar with the channel's name is up while the channel changes.
  const stepChannel = (step: number) => {
    revealControls()
    props.onStepChannel(step)
  }
  // Outside live and radio `stepChannel` is undefined, which leaves the gestures no channel to
  // step to. `handlers` belong on the layer around the video and `hostProps` on the whole stage.
  const {handlers, feedback, toggleMute, hostProps} = usePlayerSteering({
    controls: props,
    chrome,
    isLive,
    tvMode,
    stepChannel: isLive ? stepChannel : undefined,
    layoutWidth: shell.width,
  })

  // Built once and placed in one of two spots: under the placeholder, or inside the bar that fades
  // over the video.
  const dock = (
    <HomePlayerDock
      controls={props}
      styles={styles}
      tvMode={tvMode}
      isMobile={isMobile}
      isStacked={layout.stackControls}
      isFullscreen={!!props.nativeVideoFullscreen}
      hasStream={!!playbackUrl}
      revealControls={revealControls}
      toggleMute={toggleMute}
      nextChannel={props.nextChannel}
      leaveModule={props.leaveModule}
      toggleDrawer={props.toggleDrawer}
      isDrawerOpen={props.isDrawerOpen}
      playHostRef={host => {
        // Follows the host, including a null.
        playHost.current = host
        // The first host becomes the focus target; a later one doesn't displace a target that is
        // already set.
        if (!preferredFocusRef.current) preferredFocusRef.current = host
      }}
    />
  )
  // Must stay below the hooks above, since React needs them called in the same order on each
  // render.
  if (!playbackUrl) {
    // The larger of the two values, not their sum: on mobile an inset of 34 gives 34, and an inset
    // of 0 gives 14.
    return (
      <>
        <Placeholder {...props} />
        <View style={{paddingBottom: Math.max(insets.bottom, isMobile ? 14 : 8)}}>{dock}</View>
      </>
    )
  }

  // In a column the card sits over the list and doesn't reach the bottom of the screen.
  const isAboveList = home.placement === 'column'
  // Room under the controls. Above the list there is no screen edge to avoid, so 0. Upright with a
  // bottom inset of 34 gives max(28, 56) = 56, and with none 28. Otherwise an inset of 21 on
  // mobile gives max(12, 29) = 29, and off mobile no inset gives 4.
  const bottomInset = isAboveList
    ? 0
    : isPhoneUpright
      ? Math.max(28, insets.bottom + 22)
      : Math.max(isMobile ? 12 : 4, insets.bottom + (isMobile ? 8 : 0))
  // The larger side inset goes on both sides to keep the controls centred: on mobile, 47 on the
  // left and 0 on the right give 14 + 47 = 61 each.
  const sides = (isMobile ? 14 : 10) + Math.max(insets.left, insets.right)

  // The video ignores pointers, so touches land on the view around it that carries `handlers`; the
  // overlays are 'box-none' and let touches between their children through to it. The context
  // hands the controls' state to children such as the reload button, which reads the focus target
  // from it. Above a list the stage height is worked out as 16:9, so a width of 400 gives 225. The
  // veil is for a channel that loads while a frame is already playing, a case where the status
  // card isn't waiting.
  return (
    <View
      style={[
        areaStyles.stage,
        shell.isCompact && !isPhoneFullscreen ? areaStyles.compactStage : areaStyles.fullStage,
        home.isWide && !shell.isCompact && {minHeight: 280},
      ]}
      {...hostProps}
    >
      <View style={areaStyles.fill} {...handlers}>
        <Reproductor
          player={props.nativePlayer}
          nativeRef={props.nativeVideoViewRef}
          contentFit={isPhoneFullscreen ? 'cover' : 'contain'}
          nativePointerEvents="none"
          nativeWrapperProps={{pointerEvents: 'none'}}
        />
      </View>
      {/* A small card's controls cover its corners. */}
      {!look.logoAsBackground && !(isAboveList && showControls) && (
        <HomeBrandLogo
          homeTheme={look}
          variant="player"
          scale={shell.scaled}
          pointerEvents="none"
          placementInset={shell.tier === 'mobile' ? shell.scaled(14) : null}
          companyKey={look.companyKey}
        />
      )}
      <PlayerControlsChromeContext value={chrome.context}>
        <View style={areaStyles.overlays}>
          {tvMode && (
            <TvPlayerDpadCatcher
              active
              controlsVisible={showControls}
              onActivate={revealControls}
              preferredFocusRef={preferredFocusRef}
              zIndex={40}
            />
          )}
          {props.captionsOn && (
            <View style={[areaStyles.captions, styles.ccOverlay]}>
              <Text style={[areaStyles.captionText, styles.ccOverlayText]}>Subtítulos (vista previa)</Text>
            </View>
          )}
          <StreamStatusCard
            key={playbackUrl}
            pane={props}
            tvMode={tvMode}
            stageHeight={isAboveList ? (shell.width * 9) / 16 : shell.height}
            loadingLabel="Cargando canal…"
          />
          {props.isChannelLoading && playback.isPlaying && playback.hasFrame && !props.channelError && (
            <View style={areaStyles.veil}>
              <ActivityIndicator size="small" color="#ffffff" />
            </View>
          )}
          {!!look.logoAsBackground && (
            <View style={[areaStyles.fill, {pointerEvents: 'none'}]}>
              <BackgroundLogoView homeTheme={look} shell={shell} active />
            </View>
          )}
          <PlayerGestureFeedback feedback={feedback} />
          <PlayerImmersiveOverlayBar
            fadeOpacity={chrome.fadeOpacity}
            visible={showControls}
            keepMounted={tvMode}
            insetBottom={bottomInset}
            // On a small card they fill it, and must not lie under the status.
            style={[bottomShade, isAboveList && {paddingTop: 12, zIndex: 32}]}
            contentStyle={[
              styles.playerControlsOverlay,
              {paddingHorizontal: sides, paddingVertical: isMobile ? 10 : 4},
              isPhoneUpright && !isAboveList && {paddingBottom: 14},
              tvMode && {overflow: 'visible'},
            ]}
          >
            <NowPlaying {...props} />
            <HomeProgress {...props} revealControls={revealControls} />
            {dock}
          </PlayerImmersiveOverlayBar>
        </View>
      </PlayerControlsChromeContext>
    </View>
  )
}

/**
 * Text over the video, with pointer events off so that it doesn't swallow taps meant for the
 * stage.
 */
function NowPlaying(props: PlayerCardProps) {
  const {home, styles, epgTitle, volume, playbackCodecLabel} = props
  const look = useLook()
  const shell = useShell()
  const channel = props.previewChannel ?? props.selectedChannel
  // `||` rather than `??`, so an empty colour falls back as well.
  const color = look.textColor || '#E9F1FF'
  const technical: TextStyle = {color, fontSize: shell.scaled(11), opacity: 0.9}
  // Style order decides who wins. The title's colour and size come after the home's sheet and
  // override it; the programme line puts its colour before the sheet, which may replace it, but
  // its size after. The technical lines are left out on mobile.
  return (
    <View style={[styles.playerNowPlayingBarOverlay, {pointerEvents: 'none'}]}>
      <Text
        numberOfLines={1}
        style={[{fontWeight: '700'}, styles.playerNowPlayingTitle, {color, fontSize: shell.scaled(15)}]}
      >
        {channel?.name || '—'}
      </Text>
      {!!epgTitle && (
        <Text numberOfLines={2} style={[{color}, styles.playerEpgLine, {fontSize: shell.scaled(12)}]}>
          Ahora: {epgTitle}
        </Text>
      )}
      {!home.isMobile && (
        <Text style={technical}>
          tvgId: {channel?.tvgId || '-'} · volumen: {Math.round(volume * 100)}%
        </Text>
      )}
      {!home.isMobile && !!playbackCodecLabel && <Text style={technical}>Codec: {playbackCodecLabel}</Text>}
    </View>
  )
}

/**
 * A component of its own, so that a new playback position redraws the bar and not the whole stage
 * with its video.
 */
function HomeProgress({
  positionStore,
  seekTo,
  styles,
  revealControls,
}: PlayerCardProps & {revealControls: () => void}) {
  const look = useLook()
  const shell = useShell()
  const {positionMillis, durationMillis} = usePlaybackPosition(positionStore)
  // `previewRatio` is split off because it competes with the real position; the remaining values
  // go to the bar as they are.
  const {previewRatio, ...scrub} = useProgressScrub({positionStore, seekTo, revealControls})
  // `??` matters: a drag to the very start previews 0, which `||` would discard in favour of the
  // playing position. The sheet's track style is flattened because it may be a nested array, and
  // just its background colour is used.
  return (
    <PlayerProgressBar
      {...scrub}
      ratio={previewRatio ?? resolveShownRatio(positionMillis, durationMillis)}
      accent={resolvePlayerAccentColor(look)}
      trackColor={StyleSheet.flatten(styles.progressTrack)?.backgroundColor}
      height={Math.max(10, shell.scaled(8))}
      marginBottom={14}
    />
  )
}

/**
 * Stands in for the video while there is no URL, for two cases: no channel picked, or a channel
 * picked that has nothing to play.
 */
function Placeholder({styles, selectedChannel, previewChannel}: PlayerCardProps) {
  const look = useLook()
  const shell = useShell()
  const channel = previewChannel ?? selectedChannel
  const color = look.textColor || '#E9F1FF'
  // With a channel the hint explains its lack of a URL; the look's welcome text is used just when
  // no channel is there.
  const hint = channel
    ? 'Este canal no tiene URL de reproducción. Sincronice la lista M3U en Developer.'
    : look.welcomeText || 'Seleccione un canal con señal para reproducir.'
  // The fallbacks use `||`, so a channel with an empty name shows the app's name, and without that
  // the fixed title.
  return (
    <View style={areaStyles.placeholder}>
      {!!look.logoAsBackground && <BackgroundLogoView homeTheme={look} shell={shell} active />}
      <Text style={[areaStyles.centred, styles.playerTitle, {color, fontSize: shell.scaled(22)}]}>
        {channel?.name || look.appName || 'Reproductor principal'}
      </Text>
      <Text style={[areaStyles.centred, {color}, styles.playerSubtitle, {fontSize: shell.scaled(13)}]}>
        {hint}
      </Text>
    </View>
  )
}

/**
 * Numbers here work together. `overlays` has zIndex 30 over the video, and the status card (31),
 * the bar on a small card (32) and the D-pad catcher (40) are ordered inside it. `fullscreenCard`
 * uses 80 to cover its siblings. `minHeight: 0` lets flex children shrink below their content in a
 * browser, so that a long list scrolls instead of stretching the page.
 */
const areaStyles = StyleSheet.create({
  area: {flex: 1, width: '100%', minHeight: 0},
  bare: {padding: 0, gap: 0},
  list: {flexShrink: 1, minHeight: 0},
  listColumn: {width: '38%', minWidth: 240, maxWidth: 400},
  card: {flex: 1, minWidth: 0},
  upperCard: {width: '100%', flexShrink: 0},
  fullscreenCard: {
    ...StyleSheet.absoluteFill,
    zIndex: 80,
    borderWidth: 0,
    borderRadius: 0,
    backgroundColor: '#000000',
  },
  screen: {flexGrow: 1, minHeight: 0},
  stage: {overflow: 'hidden', backgroundColor: '#000000', userSelect: 'none'},
  fullStage: {flex: 1},
  compactStage: {width: '100%', aspectRatio: 16 / 9, borderRadius: 10},
  fill: StyleSheet.absoluteFill,
  overlays: {...StyleSheet.absoluteFill, zIndex: 30, overflow: 'hidden', pointerEvents: 'box-none'},
  captions: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: '18%',
    alignItems: 'center',
    pointerEvents: 'none',
  },
  captionText: {padding: 6, backgroundColor: 'rgba(0, 0, 0, 0.7)', color: '#ffffff'},
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'flex-end',
    padding: 14,
    backgroundColor: 'rgba(0, 0, 0, 0.22)',
    pointerEvents: 'none',
  },
  placeholder: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    padding: 24,
    minHeight: 180,
  },
  centred: {textAlign: 'center'},
})
