/*
 * Joins the landscape controls to the running position. The position comes from the store, not
 * from the pane's props, and a finger on the bar goes through useProgressScrub, whose preview
 * takes the place of the played share while it lasts. Most other props pass straight on to
 * LandscapeCinemaOverlay.
 */
import type {Animated} from 'react-native'
import type {VideoFit} from '../platform/video.types'
import {usePlaybackPosition} from '../playback/usePlaybackPosition'
import {LandscapeCinemaOverlay} from './LandscapeCinemaOverlay'
import type {PlayerPaneProps} from './playerPane.types'
import {resolveShownRatio, useProgressScrub} from './useProgressScrub'

type PaneLandscapeOverlayProps = {
  pane: PlayerPaneProps
  isCentreTaken: boolean
  visible: boolean
  /**
   * A plain 1 while locked, so that the unlock button doesn't fade with the controls.
   */
  fadeOpacity: Animated.Value | number
  insets: {top: number; bottom: number; left: number; right: number}
  accentColor: string
  brightness: number
  playbackRate: number
  contentFit: VideoFit
  locked: boolean
  onBrightnessChange: (brightness: number) => void
  onPlaybackRateChange: (speed: number) => void
  onContentFitChange: (fit: VideoFit) => void
  onToggleLock: () => void
  onReveal: () => void
}

/** Draws itself with each tick, so that the pane need not. */
export function PaneLandscapeOverlay({pane, insets, onReveal, ...look}: PaneLandscapeOverlayProps) {
  const {positionStore, seekTo} = pane
  const {positionMillis, durationMillis} = usePlaybackPosition(positionStore)
  const {previewRatio, onScrubStart, onScrub, onScrubEnd, onLayout} = useProgressScrub({
    positionStore,
    seekTo,
    revealControls: onReveal,
  })
  // `??` rather than `||`, because a preview of 0, a finger at the far left, is a real place.
  // Likewise a volume of 0 stays 0, and only one that isn't a finite number becomes 1.
  return (
    <LandscapeCinemaOverlay
      {...look}
      insetTop={insets.top}
      insetBottom={insets.bottom}
      insetLeft={insets.left}
      insetRight={insets.right}
      title={pane.selectedTitle}
      isPlaying={pane.playback.isPlaying}
      positionMs={positionMillis}
      durationMs={durationMillis}
      progressRatio={previewRatio ?? resolveShownRatio(positionMillis, durationMillis)}
      volume={Number.isFinite(pane.volume) ? pane.volume : 1}
      onClose={pane.onClose}
      onTogglePlay={pane.togglePlay}
      onSeekBy={pane.seekBy}
      onVolumeChange={pane.setVolumeRatio}
      onReveal={onReveal}
      progressScrubHandlers={{onGrant: onScrubStart, onMove: onScrub, onRelease: onScrubEnd, onLayout}}
    />
  )
}
