import {type ReactNode, useState} from 'react'
import {View} from 'react-native'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {APP_BRAND_NAME} from '../config/brand'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor, resolveVisibleAccent} from '../theme/themeColors'
import {makePullRefreshControl} from '../ui/pullToRefresh'
import {useShell} from '../ui/shellContext'
import {LiveCategoryGridModal} from './LiveCategoryGridModal'
import {LiveChannelCategoryRails} from './LiveChannelCategoryRails'
import {LiveChannelTiles} from './LiveChannelTiles'
import {LiveGridScrollHeaderContext} from './LiveGridScrollHeaderContext'
import {LiveGridScrollListHeader} from './LiveGridScrollListHeader'
import type {LiveModuleScreenProps} from './liveModule.types'
import {useOkRelease} from './useCardOk'
import type {useLiveModule} from './useLiveModule'

type LiveBrowserProps = LiveModuleScreenProps & {
  module: ReturnType<typeof useLiveModule>
  /** The typed channel number, for the page that covers this screen's own. */
  directEntry: ReactNode
}

/** The hero, and the section's channels below it. */
export function LiveBrowser(props: LiveBrowserProps) {
  const {module, styles, apiBase, selectedChannel} = props
  const look = useLook()
  const shell = useShell()
  const {hero, texts, isRadio, tvRemote, channels, channelIndexByKey, favoriteKeySet} = module
  const [firstCard, setFirstCard] = useState<View | null>(null)
  const [isEntered, setIsEntered] = useState(false)
  useOkRelease(tvRemote)

  const [allButton, setAllButton] = useState<View | null>(null)
  // Their going away changes nothing: the remote finds its own way then.
  const keepFirstCard = (view: View | null) => {
    if (view) setFirstCard(view)
  }
  const keepAllButton = (view: View | null) => {
    if (view) setAllButton(view)
  }
  const focusChannelAt = (index: number) => {
    setIsEntered(true)
    module.focusChannelAt(index)
  }

  const header = {
    ...hero,
    ...{isRadio, texts},
    heroKicker: module.heroKicker,
    heroChannelArt: pickCoverUrl(LOGO_FIRST, apiBase, hero.heroChannel),
    appName: look.appName?.trim() || APP_BRAND_NAME,
    channelCount: channels.length,
    channelSearchQuery: props.channelSearchQuery ?? '',
    setChannelSearchQuery: props.setChannelSearchQuery,
    onStartLivePlayback: module.playHeroChannel,
    onOpenAllChannels: module.openAllChannels,
    onOpenSearchScreen: module.openSearch,
    primaryAccent: resolveVisibleAccent(look),
    firstRailFocusHandle: firstCard,
    allChannelsButtonRef: keepAllButton,
  }
  const body = {
    ...{styles, apiBase, selectedChannel, favoriteKeySet},
    header: <LiveGridScrollListHeader />,
    onScroll: module.followScroll,
    refreshControl: makePullRefreshControl({
      refreshing: props.pullRefreshing,
      onRefresh: props.onPullRefresh,
      homeTheme: look,
      shell,
    }),
  }

  return (
    <View style={[{flex: 1, backgroundColor: resolveAppBackgroundColor(look)}, styles?.movieMainStage]}>
      <LiveGridScrollHeaderContext value={header}>
        {module.rails.length > 0 ? (
          <LiveChannelCategoryRails
            {...body}
            categories={module.rails}
            catalogChannels={channels}
            channelIndexByKey={channelIndexByKey}
            onChannelPress={module.playChannelAt}
            onChannelLongPress={module.toggleFavorite}
            onChannelFocus={focusChannelAt}
            resolveChannelSubtitle={module.resolveChannelSubtitle}
            onOpenCategoryGrid={module.openCategoryGrid}
            firstRailCardRef={keepFirstCard}
            firstRailFocusUp={allButton}
            // Later first cards, such as a new favourite's, must not pull the focus away.
            preferFirstCardFocus={tvRemote && !isEntered}
          />
        ) : (
          <LiveChannelTiles
            {...body}
            channels={channels}
            focusedIndex={props.liveFocusIndex ?? -1}
            tileIcon={texts.icon}
            onPress={module.playChannelAt}
            onLongPress={module.toggleFavorite}
            onFocus={module.focusChannelAt}
            onBlur={module.blurChannelAt}
            isTvGrid={module.isTvGrid}
          />
        )}
      </LiveGridScrollHeaderContext>
      <LiveCategoryGridModal
        visible={module.openCategory !== null}
        onClose={module.closeCategory}
        category={module.openCategory?.category ?? null}
        autoFocusSearch={module.openCategory?.autoFocusSearch}
        catalogChannels={channels}
        channelIndexByKey={channelIndexByKey}
        onChannelPress={module.playChannelAt}
        onChannelLongPress={module.toggleFavorite}
        resolveChannelSubtitle={module.resolveChannelSubtitle}
        {...{favoriteKeySet, apiBase, isRadio}}
      >
        {props.directEntry}
      </LiveCategoryGridModal>
    </View>
  )
}
