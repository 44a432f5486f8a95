import {useContinueWatching} from '../session/useContinueWatching'
import {useScreenHeartbeat} from '../session/useScreenHeartbeat'
import {useTitleStart} from '../session/useTitleStart'
import {useWatchProgressReport} from '../session/useWatchProgressReport'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import type {HomeSections} from './useHomeSections'
import type {LiveChannelControl} from './useLiveChannelControl'
import {usePlaybackWiring} from './usePlaybackWiring'
import type {SelectedTitles} from './useSelectedTitles'
import type {ShellCatalog} from './useShellCatalog'
import {useSkipFailingChannels} from './useSkipFailingChannels'
import type {ViewerAccess} from './useViewerAccess'

export type HomePlayback = ReturnType<typeof useHomePlayback>

type HomePlaybackInput = {
  client: ClientCompany
  networkOnline: boolean
  home: CompanyHome
  sections: HomeSections
  shellCatalog: ShellCatalog
  live: LiveChannelControl
  titles: SelectedTitles
  viewer: ViewerAccess
  tvRemote: boolean
}

/** What plays, from where, and who is told about it. */
export function useHomePlayback(input: HomePlaybackInput) {
  const {client, home, shellCatalog, live, titles, viewer} = input
  const {homeSection} = input.sections
  const {mayPlay} = viewer
  const {selectedMovieChannel, selectedSeriesChannel} = titles

  const titleStart = useTitleStart({homeSection, selectedMovieChannel, selectedSeriesChannel})
  const playback = usePlaybackWiring({
    homeSection,
    mayPlay,
    selectedMovieChannel,
    selectedSeriesChannel,
    playbackChannel: live.playbackChannel,
    previewChannel: live.previewChannel,
    homeTheme: home.homeTheme,
    apiBase: client.apiBase,
    streamReconnectDelaySec: client.config.streamReconnectDelaySec,
    networkOnline: input.networkOnline,
    tvRemote: input.tvRemote,
    startPositionMillis: titleStart.startPositionMillis,
    storedDurationMillis: titleStart.storedDurationMillis,
  })
  const {controller} = playback
  const {positionStore} = controller
  const watching = useContinueWatching({
    viewer: viewer.viewer,
    catalog: shellCatalog.catalog,
    companyModules: home.companyModules,
    homeSection,
    mayPlay,
    titleStart,
    positionStore,
    openTitle: titles.openTitle,
  })

  useSkipFailingChannels({shellCatalog, live, controller})
  useScreenHeartbeat({
    ...viewer.heartbeat,
    liveChannelName: (live.playbackChannel ?? live.previewChannel)?.name?.trim() ?? '',
    // What the player makes of the channel; the account's owner sees it.
    liveChannelCodec: controller.playbackCodecLabel.trim(),
  })
  useWatchProgressReport({
    isActive: mayPlay,
    companyKey: client.companyKey,
    tvJwt: viewer.tvSessionJwt,
    homeSection,
    debouncedStreamUrl: playback.debouncedStreamUrl,
    epgTitle: playback.epgTitle,
    movieName: selectedMovieChannel?.name ?? '',
    seriesName: selectedSeriesChannel?.name ?? '',
    liveName: live.playbackChannel?.name ?? '',
    positionStore,
  })
  return {...playback, watching}
}
