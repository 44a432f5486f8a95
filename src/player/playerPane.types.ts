import type {ReactNode, Ref, RefObject} from 'react'
import type {StyleProp, TextStyle, View, ViewStyle} from 'react-native'
import type {TvFocusTarget} from '../platform/tvFocus.types'
import type {VideoSurfaceHandle} from '../platform/video.types'
import type {PlaybackController} from '../playback/playbackController.types'

type PaneStyle =
  | 'movieStreamPaneRoot'
  | 'movieStreamPaneRootCinema'
  | 'playerScreen'
  | 'playerScreenCinema'
  | 'movieStreamPaneScreenCinema'
  | 'playerControlsOverlay'
  | 'ccOverlay'

/** What the pane reads of the home's style sheet; it stands without it. */
export type PlayerPaneStyles = Partial<Record<PaneStyle, StyleProp<ViewStyle>>> & {
  ccOverlayText?: StyleProp<TextStyle>
}

/** What a player view takes over from the playback controller. */
export type PlayerControls = Pick<
  PlaybackController,
  | 'nativePlayer'
  | 'playback'
  | 'positionStore'
  | 'isChannelLoading'
  | 'channelError'
  | 'captionsOn'
  | 'setCaptionsOn'
  | 'togglePlay'
  | 'seekBy'
  | 'setVolumeRatio'
  | 'toggleVolumeMute'
  | 'toggleFullscreen'
> &
  Partial<
    Pick<
      PlaybackController,
      | 'networkRecovering'
      | 'reconnectSecondsLeft'
      | 'playbackCodecLabel'
      | 'seekTo'
      | 'reloadActiveStream'
      | 'nativeVideoFullscreen'
      | 'playerHostRef'
      | 'soundBlocked'
      | 'unlockWebAudio'
    >
  >

export type PlayerPaneProps = PlayerControls & {
  /** Empty: nothing plays and nothing is drawn. */
  playbackUrl: string
  nativeVideoViewRef?: Ref<VideoSurfaceHandle>
  /** The controller's `streamVolume`. */
  volume: number

  styles?: PlayerPaneStyles
  selectedTitle?: string
  epgTitle?: string
  /** Lies behind the picture and shows where a stream has none. */
  backdrop?: ReactNode
  onClose?: () => void
  onToggleChannelList?: () => void

  /** -1 or +1. Who gives it plays live channels; without it the pane plays a title. */
  onStepChannel?: (step: number) => void
  /** The screen's header bar. */
  topChrome?: ReactNode
  channelNumber?: number
  channelPanelOpen?: boolean
  apiBase?: string
  onControlsVisibleChange?: (visible: boolean) => void
  /** Filled with the pane's reveal while it is mounted. */
  revealControlsRef?: RefObject<(() => void) | null>
  tvHeaderFocusUp?: TvFocusTarget
  tvHeaderFocusUpEnd?: TvFocusTarget
  /** Told the view of the dock's default button, for next-focus targets that lead to the dock. */
  onTvDockFocusHandle?: (handle: View | null) => void
  tvDockFocusDown?: TvFocusTarget
  /** Answers true when it moved the focus down out of the dock. */
  onDockDown?: () => boolean
}
