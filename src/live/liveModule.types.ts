import type {ReactNode, RefObject} from 'react'
import type {StyleProp, TextStyle, ViewStyle} from 'react-native'
import type {PlaybackController} from '../playback/playbackController.types'
import type {PlayerPaneProps, PlayerPaneStyles} from '../player/playerPane.types'
import type {CatalogChannel, EpgProgram} from '../theme/catalogTypes'
import type {PrimeCarouselRowStyles} from '../ui/PrimeCarouselRow'
import type {PlayStatRow} from './buildTopViewedLiveRows'

/** What these screens read of the home's style sheet; they stand without it. */
export type LiveStyles = PlayerPaneStyles &
  Partial<PrimeCarouselRowStyles> &
  Partial<
    Record<
      'movieScreenColumn' | 'movieScreenRow' | 'movieMainStage' | 'movieCinemaOverlay',
      StyleProp<ViewStyle>
    >
  > &
  Partial<Record<'primePosterText' | 'movieSideNavHint', StyleProp<TextStyle>>>

/** Handed on to the player's pane as it comes. */
type PassedToPane = Omit<
  PlayerPaneProps,
  | 'styles'
  | 'selectedTitle'
  | 'backdrop'
  | 'onClose'
  | 'onToggleChannelList'
  | 'onStepChannel'
  | 'topChrome'
  | 'channelNumber'
  | 'channelPanelOpen'
  | 'onControlsVisibleChange'
  | 'revealControlsRef'
  | 'tvHeaderFocusUp'
  | 'tvHeaderFocusUpEnd'
  | 'onTvDockFocusHandle'
  | 'tvDockFocusDown'
  | 'onDockDown'
>

/**
 * The controller's members come as props of their own: `{...controller}` and `volume={controller.streamVolume}`. All
 * indexes are positions in `displayChannels`.
 */
export type LiveModuleScreenProps = PassedToPane &
  Pick<PlaybackController, 'terminateActiveStream' | 'exitNativeFullscreenIfActive'> & {
    /** "radio" shows stations. */
    moduleVariant?: string
    /** Always the whole list. */
    displayChannels: CatalogChannel[]
    channelSearchQuery?: string
    setChannelSearchQuery: (query: string) => void
    epgPrograms?: EpgProgram[] | null
    styles?: LiveStyles
    topChannelStats?: PlayStatRow[]

    selectedChannel: CatalogChannel | null
    previewChannel: CatalogChannel | null
    playbackChannel: CatalogChannel | null
    /** What the hero plays muted. */
    livePreviewUrl?: string
    setListSelIndex: (index: number) => void
    setPreviewSelIndex: (index: number) => void
    /** The tile that has the focus, -1 for none; the root screen keeps it as its list selection. */
    liveFocusIndex?: number
    setLiveFocusIndex: (index: number) => void

    onSelectLivePlaybackChannel: (index: number) => void
    /** The hero's play button; without it `onSelectLivePlaybackChannel`. */
    onStartLivePlayback?: (index: number) => void
    onStepLiveChannel: (step: number) => void
    onClearLivePlayback: () => void
    /** Holds a function while a channel plays. */
    cinemaBackHandlerRef: RefObject<(() => boolean) | null>

    pullRefreshing?: boolean
    onPullRefresh?: () => void
  }

/** The player over everything else; mounted while `playbackUrl` isn't empty. */
export type LiveCinemaViewProps = LiveModuleScreenProps & {
  /** The pane leaves the function here that shows its controls. */
  revealControlsRef: RefObject<(() => void) | null>
  /** The typed channel number, to lie above the player. */
  directEntry: ReactNode
}
