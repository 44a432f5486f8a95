import type {StyleProp, TextStyle, ViewStyle} from 'react-native'
import type {PlayerPaneProps, PlayerPaneStyles} from '../player/playerPane.types'
import type {ContinueWatchingItem} from '../session/continueWatching'
import type {ContinueWatchingRequest} from '../session/useContinueWatching'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HeroCaptionStyles} from '../ui/HeroCaption'
import type {PrimeCarouselRowStyles} from '../ui/PrimeCarouselRow'

/** What these screens read of the home's style sheet; they stand without it. */
export type TitleModuleStyles = PlayerPaneStyles &
  HeroCaptionStyles &
  Partial<PrimeCarouselRowStyles> &
  Partial<
    Record<
      'movieScreenColumn' | 'movieScreenRow' | 'movieMainStage' | 'movieCinemaOverlay' | 'primeHero',
      StyleProp<ViewStyle>
    >
  > & {movieSideNavHint?: StyleProp<TextStyle>}

/** The controller's members come as props of their own, for the player's pane. */
export type TitleModuleProps = Omit<
  PlayerPaneProps,
  'styles' | 'selectedTitle' | 'onClose' | 'onToggleChannelList' | 'onStepChannel'
> & {
  channelsCatalog: CatalogChannel[]
  /** The section's own, newest first. */
  continueWatchingItems: (ContinueWatchingItem & {channel: CatalogChannel})[]
  onPlayContinueWatching: (request: ContinueWatchingRequest) => void
  styles?: TitleModuleStyles
  pullRefreshing?: boolean
  onPullRefresh?: () => void
}
