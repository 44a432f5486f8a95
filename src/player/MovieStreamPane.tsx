/*
 * Draws a stream from edge to edge and lays its controls over it, for live channels and films, on
 * phones, in browsers and on television. MovieStreamPane only guards against a missing address and
 * catches errors; CinemaPane does the work. It resolves a layout from the shell, safe insets and
 * remote, and from that chooses between the landscape overlay and the dock.
 * usePlayerControlsChrome decides when the controls show, usePlayerSteering turns input into
 * actions, and usePaneDockFocus places the remote. Fit, speed, brightness and lock live in
 * CinemaPane and go down to the landscape overlay, which sends changes back up.
 */
import {useEffect, useImperativeHandle, useRef, useState} from 'react'
import {StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import type {VideoFit, VideoPlayer} from '../platform/video.types'
import {Reproductor} from '../playback/Reproductor'
import {usePlayerSafeInsets} from '../playback/usePlayerSafeInsets'
import {BackgroundLogoView} from '../theme/BackgroundLogoView'
import {useLook} from '../theme/lookContext'
import {type ResolvedPlayerUi, resolvePlayerUi} from '../theme/playerUi'
import {resolvePlayerAccentColor, resolvePlayerBackgroundColor} from '../theme/themeColors'
import {Icon} from '../ui/Icon'
import {PlayerControlTvBtn} from '../ui/PlayerControlTvBtn'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvPlayerDpadCatcher} from '../ui/TvPlayerDpadCatcher'
import {PlayerControlsChromeContext, usePlayerControlsChrome} from '../ui/usePlayerControlsChrome'
import {createPlayerChromeStyles} from './createPlayerChromeStyles'
import {PaneLandscapeOverlay} from './PaneLandscapeOverlay'
import {PlayerDock} from './PlayerDock'
import {PlayerErrorBoundary} from './PlayerErrorBoundary'
import {PlayerGestureFeedback} from './PlayerGestureFeedback'
import {PlayerImmersiveOverlayBar} from './PlayerImmersiveOverlayBar'
import {PlayerStatsOverlay} from './PlayerStatsOverlay'
import type {PlayerPaneProps, PlayerPaneStyles} from './playerPane.types'
import {bottomShade, topShade} from './playerShades'
import {resolvePaneLayout} from './resolvePaneLayout'
import type {PlayerChromeLayout} from './resolvePlayerChromeLayout'
import {isStageEmpty} from './resolveStreamStatus'
import {StreamStatusCard} from './StreamStatusCard'
import {usePaneDockFocus} from './usePaneDockFocus'
import {usePlayerSteering} from './usePlayerSteering'

/**
 * One shared object, so that a pane without styles gets the same default on each render. Its
 * fields are undefined, and React Native skips those in a style array.
 */
const noStyles: PlayerPaneStyles = {}

/** The one player view of the module screens: a stream from edge to edge, with its controls over it. */
export function MovieStreamPane(props: PlayerPaneProps) {
  // Leaving before CinemaPane is drawn also unmounts it: if the address goes and comes back, fit,
  // speed, brightness and lock start afresh. Going straight from one address to another keeps
  // them.
  if (!props.playbackUrl) return null
  return (
    <PlayerErrorBoundary onBack={props.onClose} onRetry={props.reloadActiveStream ?? props.togglePlay}>
      <CinemaPane
        pane={props}
        playerHostRef={props.playerHostRef}
        nativeVideoViewRef={props.nativeVideoViewRef}
      />
    </PlayerErrorBoundary>
  )
}

type CinemaPaneProps = {pane: PlayerPaneProps} & Pick<PlayerPaneProps, 'playerHostRef' | 'nativeVideoViewRef'>

// The compiler skips a component that draws with an object in which refs lie, so they come by themselves.
function CinemaPane({pane, playerHostRef, nativeVideoViewRef}: CinemaPaneProps) {
  const {playbackUrl, playback, styles = noStyles, onClose, onStepChannel, topChrome} = pane
  const {selectedTitle = '', epgTitle = '', channelPanelOpen = false} = pane
  const look = useLook()
  const shell = useShell()
  const safeInsets = usePlayerSafeInsets()
  // The landscape overlay is what sets these four, yet they are held here, so they outlast a turn
  // of the phone that unmounts it. Fit and speed go on working upright; brightness and lock count
  // only while the overlay is there.
  const [fit, setFit] = useState<VideoFit>('contain')
  const [speed, setSpeed] = useState(1)
  // 1 means no dimming. At 0.88 the black layer gets an opacity of about 0.12; it is capped at
  // 0.72, so a brightness of 0.1 still leaves part of the picture visible, and from 0.995 on it
  // isn't drawn.
  const [brightness, setBrightness] = useState(0.88)
  const [isLocked, setIsLocked] = useState(false)

  const isLive = !!onStepChannel
  const isFullscreen = !!pane.nativeVideoFullscreen
  const {tvMode, isPhone, isPhoneUpright, hasLandscapeOverlay, layout, isMini, insets, autoHideMs} =
    resolvePaneLayout({shell, tvRemote: useTvRemote(), isLive, isFullscreen, safeInsets})
  const palette = resolvePlayerUi(look)
  const chromeStyles = createPlayerChromeStyles(palette)

  const preferredFocusRef = useRef<View>(null)
  // The controls are pinned while the channel panel is open and, on television, while the stage is
  // empty, so that the remote keeps buttons to stand on.
  const chrome = usePlayerControlsChrome({
    playbackUrl,
    preferredFocusRef,
    onVisibleChange: pane.onControlsVisibleChange,
    autoHideMs,
    tvPlayerMode: tvMode,
    pinChromeVisible: channelPanelOpen || (tvMode && isStageEmpty(pane)),
  })
  const {showControls, revealControls: revealFor} = chrome
  // Takes no argument, so that a press event or whatever else a caller passes never reaches
  // revealFor.
  const revealControls = () => revealFor()
  const dockFocus = usePaneDockFocus({pane, preferredFocusRef, isLive, tvMode, revealControls})
  // Without a dependency list the handle is set again after each render, so the parent calls the
  // latest revealControls and not one from an older drawing.
  useImperativeHandle(pane.revealControlsRef, () => revealControls)

  /** On a title its keys only bring the controls up. */
  const stepChannel = (step: number) => {
    // Remembered before onStepChannel runs, as that call may already replace the stream for which
    // the dock focus needs the direction. A film has no handler, so there the last line does
    // nothing.
    if (isLive) dockFocus.rememberStep(step)
    revealControls()
    onStepChannel?.(step)
  }
  const {handlers, feedback, toggleMute, hostProps} = usePlayerSteering({
    controls: pane,
    chrome,
    isLive,
    tvMode,
    stepChannel,
    // Upright there is no button to unlock it.
    isLocked: isLocked && hasLandscapeOverlay,
    layoutWidth: shell.width,
    onDockDown: pane.onDockDown,
  })

  const {nativePlayer} = pane
  // Runs for a new player as well as for a new speed, because a fresh player knows nothing of the
  // rate chosen before: 1.25 picked on one film is written to the next player too.
  useEffect(() => setPlaybackRate(nativePlayer, speed), [nativePlayer, speed])

  // Above the controls, wherever these end.
  const areCaptionsOnDock = showControls && !hasLandscapeOverlay
  // Three places: on the dock, 100% of the bar's own height puts the text right above its top
  // edge, however tall the bar is; with the landscape overlay up it stands 112 from the bottom;
  // with no controls, 14% of the height.
  const captionsBottom = areCaptionsOnDock ? '100%' : showControls ? 112 : '14%'
  const captions = pane.captionsOn && (
    <View style={[paneStyles.captions, styles.ccOverlay, {bottom: captionsBottom}]}>
      <Text
        style={[
          paneStyles.captionText,
          styles.ccOverlayText,
          {fontSize: shell.scaled(18), lineHeight: shell.scaled(25)},
        ]}
      >
        Subtítulos (vista previa)
      </Text>
    </View>
  )

  const insetSide = Math.max(insets.left, insets.right)
  // Where a browser can't turn the phone, most of a covering picture would lie outside.
  const shownFit = tvMode ? 'fill' : isPhone && shell.isLandscape ? 'cover' : fit
  // A keyboard's focus comes back to the same button, too.
  const staysMounted = tvMode || isBrowser
  // An open channel panel holds the top bar up even if the controls have gone; the bar then gets
  // no fadeOpacity either, so their fading can't take it along.
  const isTopShown = showControls || channelPanelOpen
  // By the status card or by what a gesture did.
  const isCentreTaken = pane.isChannelLoading || !!pane.networkRecovering || !!pane.channelError || !!feedback
  // The big button gives way to whatever else needs the middle. Captions take it only on a low
  // screen: with captions on it is hidden at a height of 480 and shown at 500. Television and the
  // landscape overlay never get it.
  const hasCentreButton =
    !tvMode &&
    !hasLandscapeOverlay &&
    showControls &&
    !layout.isCompactDock &&
    !isFullscreen &&
    !isCentreTaken &&
    !(pane.captionsOn && shell.height < 500)

  // By itself, so that it isn't drawn anew with the bar around it.
  const dock = (
    <PlayerDock
      pane={pane}
      layout={layout}
      chromeStyles={chromeStyles}
      palette={palette}
      dockFocus={dockFocus}
      isLive={isLive}
      tvMode={tvMode}
      isPhoneUpright={isPhoneUpright}
      insetSide={insetSide}
      isFullscreen={isFullscreen}
      revealControls={revealControls}
      stepChannel={stepChannel}
      toggleMute={toggleMute}
    />
  )
  // The overlays are a sibling of the view with the touch handlers, not its child, so a press on a
  // button doesn't bubble into a swipe. Their box-none lets touches beside the controls fall
  // through to the picture, and the video itself takes none, so the handlers' view gets them. The
  // status card is keyed by playbackUrl and thus forgets its state with each new stream.
  // staysMounted keeps hidden bars in the tree on television and in browsers, where focus has to
  // find its button again.
  return (
    <View
      ref={playerHostRef}
      nativeID="tovix-player-host"
      style={[
        styles.movieStreamPaneRoot,
        styles.movieStreamPaneRootCinema,
        paneStyles.root,
        isFullscreen && paneStyles.immersive,
        isBrowser && !showControls && paneStyles.noPointer,
      ]}
      {...hostProps}
    >
      <View
        style={[
          styles.playerScreen,
          styles.playerScreenCinema,
          styles.movieStreamPaneScreenCinema,
          paneStyles.fill,
          {backgroundColor: resolvePlayerBackgroundColor(look)},
        ]}
      >
        <View style={paneStyles.fill} {...handlers}>
          {pane.backdrop}
          <Reproductor
            player={nativePlayer}
            nativeRef={nativeVideoViewRef}
            contentFit={shownFit}
            nativePointerEvents="none"
            nativeWrapperProps={{pointerEvents: 'none'}}
          />
        </View>
      </View>

      <PlayerControlsChromeContext value={chrome.context}>
        <View style={paneStyles.overlays}>
          {tvMode && (
            <TvPlayerDpadCatcher
              active
              controlsVisible={showControls}
              channelPanelOpen={channelPanelOpen}
              onActivate={revealControls}
              preferredFocusRef={preferredFocusRef}
              zIndex={40}
            />
          )}
          {!!topChrome && (
            <PlayerImmersiveOverlayBar
              position="top"
              fadeOpacity={channelPanelOpen ? undefined : chrome.fadeOpacity}
              visible={isTopShown}
              keepMounted={staysMounted}
              insetTop={insets.top}
              style={topShade}
              contentStyle={{
                paddingVertical: isPhone ? 8 : 4,
                paddingHorizontal: Math.max(10, insets.left + 8, insets.right + 8),
              }}
            >
              {topChrome}
            </PlayerImmersiveOverlayBar>
          )}
          {!!look.logoAsBackground && (
            <View style={[paneStyles.fill, paneStyles.untouchable]}>
              <BackgroundLogoView homeTheme={look} shell={shell} active />
            </View>
          )}
          {!areCaptionsOnDock && captions}
          <StreamStatusCard
            key={playbackUrl}
            pane={pane}
            tvMode={tvMode}
            stageHeight={shell.height}
            reloadHostRef={dockFocus.setReloadButton}
          />
          <PlayerStatsOverlay
            playbackUrl={playbackUrl}
            apiBase={pane.apiBase}
            title={selectedTitle || epgTitle}
            channelNumber={pane.channelNumber}
            volume={pane.volume}
            isPlaying={playback.isPlaying}
            hasFrame={playback.hasFrame}
            viewportWidth={shell.width}
            viewportHeight={shell.height}
          />
          {hasLandscapeOverlay && brightness < 0.995 && (
            <View
              style={[
                paneStyles.fill,
                paneStyles.dimmer,
                {opacity: Math.min(0.72, Math.max(0, 1 - brightness))},
              ]}
            />
          )}
          {!!onClose && !tvMode && !hasLandscapeOverlay && !(topChrome && isTopShown) && (
            <FloatingBackButton
              layout={layout}
              palette={palette}
              onPress={onClose}
              place={{
                top: Math.max(10, insets.top + 8),
                left: Math.max(12, safeInsets.left + 8),
                // Always there, but no blot on the picture.
                opacity: showControls || !playback.isPlaying ? 1 : 0.45,
              }}
            />
          )}
          <PlayerGestureFeedback feedback={feedback} />
          {hasCentreButton && (
            <CentreButton
              isPlaying={playback.isPlaying}
              size={shell.scaled(78)}
              onPress={() => {
                revealControls()
                pane.togglePlay()
              }}
            />
          )}
          {hasLandscapeOverlay ? (
            <PaneLandscapeOverlay
              pane={pane}
              isCentreTaken={isCentreTaken}
              visible={showControls || isLocked}
              fadeOpacity={isLocked ? 1 : chrome.fadeOpacity}
              insets={insets}
              accentColor={resolvePlayerAccentColor(look)}
              brightness={brightness}
              playbackRate={speed}
              contentFit={fit}
              locked={isLocked}
              onBrightnessChange={setBrightness}
              onPlaybackRateChange={setSpeed}
              onContentFitChange={setFit}
              onToggleLock={() => setIsLocked(locked => !locked)}
              onReveal={revealControls}
            />
          ) : (
            <PlayerImmersiveOverlayBar
              fadeOpacity={chrome.fadeOpacity}
              visible={showControls}
              keepMounted={staysMounted}
              insetBottom={insets.bottom}
              style={bottomShade}
              contentStyle={[
                styles.playerControlsOverlay,
                {
                  paddingVertical: isMini ? (isPhone ? 8 : 2) : Math.max(6, layout.dockPadV / 2),
                  paddingHorizontal: Math.max(layout.dockPadH, insetSide),
                },
                isPhoneUpright && {paddingBottom: 14},
              ]}
            >
              {areCaptionsOnDock && captions}
              {dock}
            </PlayerImmersiveOverlayBar>
          )}
        </View>
      </PlayerControlsChromeContext>
    </View>
  )
}

type FloatingBackButtonProps = {
  layout: PlayerChromeLayout
  palette: ResolvedPlayerUi
  onPress: () => void
  place: ViewStyle
}

/**
 * Left out on television, with the landscape overlay and while a top bar shows. If the layout
 * hides the visible label, the accessibility label still names the button.
 */
function FloatingBackButton({layout, palette, onPress, place}: FloatingBackButtonProps) {
  const look = {
    minHeight: layout.headerBtnSize,
    minWidth: layout.headerBtnSize,
    backgroundColor: palette.backButtonBg,
    borderColor: palette.chromeButtonBorder,
  }
  return (
    <View style={[paneStyles.floating, place]}>
      <PlayerControlTvBtn accessibilityLabel="Volver" onPress={onPress} style={[paneStyles.backButton, look]}>
        <Icon name="chevron-back" size={layout.headerIconSize} color={palette.backButtonText} />
        {!layout.hideHeaderBackLabel && (
          <Text style={[paneStyles.backLabel, {color: palette.backButtonText}]}>Volver</Text>
        )}
      </PlayerControlTvBtn>
    </View>
  )
}

type CentreButtonProps = {isPlaying: boolean; size: number; onPress: () => void}

/**
 * The wrapper covers the whole stage only to centre the button; box-none leaves touches around it
 * to the picture, so swipes still work there. One size serves for the icon and the button, which
 * keeps the round ground flush with the sign.
 */
function CentreButton({isPlaying, size, onPress}: CentreButtonProps) {
  return (
    <View style={[paneStyles.fill, paneStyles.centre]}>
      <PlayerControlTvBtn
        accessibilityLabel={isPlaying ? 'Pausar' : 'Reproducir'}
        style={[paneStyles.centreButton, {width: size, height: size}]}
        onPress={onPress}
      >
        <Icon
          name={isPlaying ? 'pause-circle' : 'play-circle'}
          size={size}
          color="rgba(255, 255, 255, 0.82)"
        />
      </PlayerControlTvBtn>
    </View>
  )
}

/** A player that was just let go refuses. */
function setPlaybackRate(player: VideoPlayer, speed: number) {
  // The throw is dropped because an error out of the effect would reach PlayerErrorBoundary and
  // replace the whole pane. `speed` keeps its value and is written again when another player
  // comes.
  try {
    player.playbackRate = speed
  } catch {}
}

/**
 * zIndex sets the layers: the overlays at 80 lie over the picture, and among them the dimmer at 6
 * lies under the captions at 31, so the text keeps its brightness while the picture darkens.
 * noPointer needs the double cast because React Native's cursor type doesn't list 'none'.
 */
const paneStyles = StyleSheet.create({
  root: {
    flex: 1,
    width: '100%',
    height: '100%',
    backgroundColor: '#000000',
    borderWidth: 0,
    borderRadius: 0,
    overflow: 'hidden',
    userSelect: 'none',
  },
  immersive: {...StyleSheet.absoluteFill, zIndex: 40},
  noPointer: {cursor: 'none'} as unknown as ViewStyle,
  fill: {...StyleSheet.absoluteFill, overflow: 'hidden'},
  overlays: {...StyleSheet.absoluteFill, zIndex: 80, overflow: 'hidden', pointerEvents: 'box-none'},
  untouchable: {pointerEvents: 'none'},
  dimmer: {backgroundColor: '#000000', zIndex: 6, pointerEvents: 'none'},
  centre: {alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none'},
  // The icon's bars are holes.
  centreButton: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  captions: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 31,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  captionText: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: 'rgba(0, 0, 0, 0.7)',
    color: '#ffffff',
  },
  floating: {position: 'absolute', zIndex: 40},
  backButton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 999,
  },
  backLabel: {fontSize: 14, fontWeight: '700', paddingRight: 4},
})
