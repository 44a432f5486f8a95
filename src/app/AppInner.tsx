import {useState} from 'react'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {resolveCompanyGate} from '../access/resolveCompanyGate'
import {DEFAULT_COMPANY_TOKEN} from '../config/appEnvironment'
import {DEFAULT_THEME} from '../config/defaultTheme'
import {resolveApiBase} from '../config/resolveApiBase'
import {useNetworkOnline} from '../config/useNetworkOnline'
import {replacePagePath} from '../platform/pageAddress'
import {ALL_MODULES} from '../session/companyModules'
import {type CompanyBootstrapState, useCompanyBootstrap} from '../session/useCompanyBootstrap'
import {useContinueWatching} from '../session/useContinueWatching'
import {useHomeData} from '../session/useHomeData'
import {usePlaybackResume} from '../session/usePlaybackResume'
import {useTvSession} from '../session/useTvSession'
import {useWatchProgressReport} from '../session/useWatchProgressReport'
import {useShellLayout} from '../ui/useShellLayout'
import {BackOfficePage} from './BackOfficePage'
import {ClientGateScreen} from './ClientGateScreen'
import {HomeShell} from './HomeShell'
import {resolveClientGate} from './resolveClientGate'
import {resolveShellFrame} from './resolveShellFrame'
import {useCatalogReload} from './useCatalogReload'
import {useHomeSections} from './useHomeSections'
import {useLiveChannelControl} from './useLiveChannelControl'
import {usePageLook} from './usePageLook'
import {usePlaybackWiring} from './usePlaybackWiring'
import {useSelectedTitles} from './useSelectedTitles'
import {useShellBack} from './useShellBack'
import {useShellCatalog} from './useShellCatalog'
import {useSkipFailingChannels} from './useSkipFailingChannels'
import {useWelcomeOverlay} from './useWelcomeOverlay'
import {WelcomeOverlay} from './WelcomeOverlay'

/** The root screen: joins the company, its catalog, the viewer's session and the one player to the home. */
export function AppInner() {
  const company = useCompanyBootstrap()
  const {route, accessPreviewMode} = company
  const isHome = route === 'home'
  const companyKey = resolveCompanyKey(company)
  const apiBase = resolveApiBase(companyKey)
  const networkOnline = useNetworkOnline(apiBase)

  const home = useHomeData({
    route,
    routeCompanyKey: company.resolvedCompanyKey || company.routeCompanyKey,
    configCompanyKey: company.config.companyKey,
    previewMode: accessPreviewMode,
    defaultTheme: DEFAULT_THEME,
    defaultModules: ALL_MODULES,
    initialTheme: company.initialTheme,
    companyKeyPending: company.companyKeyPending,
    deferBrandingUntilApi: company.deferBrandingUntilApi,
    enableThemeAppearanceSync: false,
  })
  const {homeTheme, companyModules, companyThemeReady} = home
  const reload = useCatalogReload(home.handleRefreshLiveList)

  const shell = useShellLayout(768)
  const frame = resolveShellFrame(shell, useSafeAreaInsets(), homeTheme)
  usePageLook(homeTheme, companyKey, frame.tvRemote)

  const sections = useHomeSections(companyModules)
  const {homeSection, setHomeSection} = sections
  const shellCatalog = useShellCatalog({homeTheme, companyModules, homeSection})
  const live = useLiveChannelControl(shellCatalog)
  const titles = useSelectedTitles(homeSection, setHomeSection)

  // Known only further down, and needed here: React draws nothing before both agree.
  const [told, tell] = useState({startPositionMillis: 0, codec: ''})

  const session = useTvSession({
    route,
    companyKey,
    routeCompanyKey: company.routeCompanyKey,
    resolvedCompanyKey: company.resolvedCompanyKey,
    setResolvedCompanyKey: company.setResolvedCompanyKey,
    accessPreviewMode,
    homeSection,
    liveChannelName: (live.playbackChannel ?? live.previewChannel)?.name?.trim() ?? '',
    liveChannelCodec: told.codec,
  })
  // The next viewer must not find the former one's film open.
  const [viewer, setViewer] = useState(session.viewer)
  if (viewer !== session.viewer) {
    setViewer(session.viewer)
    setHomeSection('')
  }
  const access = {
    previewMode: accessPreviewMode,
    bootstrap: session.companyAccessBootstrap,
    loading: session.companyAccessLoading,
    error: session.companyAccessError,
    themeReady: companyThemeReady,
    tvJwt: session.tvSessionJwt,
  }
  const closedBy = resolveClientGate({
    isHome,
    accessPreviewMode,
    companyKey,
    homeMaintenance: home.homeMaintenance,
    screenLimitMessage: session.screenLimitMessage,
    isLoggedIn: access.bootstrap?.authType === 'USER_LOGIN' && access.tvJwt !== '',
    maintenanceModeActive: home.maintenanceModeActive,
  })
  const mayPlay = isHome && !accessPreviewMode && !closedBy && resolveCompanyGate(access) === 'home'

  const playback = usePlaybackWiring({
    homeSection,
    mayPlay,
    ...titles,
    playbackChannel: live.playbackChannel,
    previewChannel: live.previewChannel,
    homeTheme,
    apiBase,
    streamReconnectDelaySec: company.config.streamReconnectDelaySec,
    networkOnline,
    tvRemote: frame.tvRemote,
    startPositionMillis: told.startPositionMillis,
  })
  const {controller, playbackUrl} = playback
  useSkipFailingChannels({shellCatalog, live, controller})

  const watching = useContinueWatching({
    viewer: session.viewer,
    catalog: shellCatalog.catalog,
    companyModules,
    homeSection,
    mayPlay,
    ...titles,
    positionStore: controller.positionStore,
    openTitle: titles.openTitle,
  })
  const codec = controller.playbackCodecLabel.trim()
  const {startPositionMillis} = watching
  if (told.codec !== codec || told.startPositionMillis !== startPositionMillis) {
    tell({codec, startPositionMillis})
  }

  const isOffline = !networkOnline && playbackUrl === '' && isHome && !accessPreviewMode && companyKey !== ''
  const gate = closedBy ?? (isOffline ? 'offline' : null)

  const isLoading =
    company.companyKeyPending ||
    (companyKey !== '' && (!companyThemeReady || session.companyAccessLoading)) ||
    (home.isRefreshingLive &&
      (!companyThemeReady || (companyKey !== '' && shellCatalog.catalog.length === 0)))
  const welcomeStage = useWelcomeOverlay(isHome, isLoading)

  usePlaybackResume({
    viewer: session.viewer,
    isHomeOpen: isHome && welcomeStage === 'gone' && mayPlay,
    catalog: shellCatalog.catalog,
    homeSection,
    livePlaybackIndex: live.livePlaybackIndex,
    listSelIndex: live.listSelIndex,
    ...titles,
    restoreLiveCursor: live.setListSelIndex,
    restoreTitle: watching.playAtSavedPlace,
  })
  useWatchProgressReport({
    isActive: mayPlay,
    companyKey,
    tvJwt: session.tvSessionJwt,
    homeSection,
    debouncedStreamUrl: playback.debouncedStreamUrl,
    epgTitle: playback.epgTitle,
    movieName: titles.selectedMovieChannel?.name ?? '',
    seriesName: titles.selectedSeriesChannel?.name ?? '',
    liveName: live.playbackChannel?.name ?? '',
    positionStore: controller.positionStore,
  })

  const onBack = useShellBack({
    isHome,
    homeSection,
    setHomeSection,
    isPlaying: playbackUrl !== '',
    tvRemote: frame.tvRemote,
    exitNativeFullscreenIfActive: controller.exitNativeFullscreenIfActive,
    goBackInLive: live.goBackInLive,
    closeTitle: titles.closeTitle,
  })

  if (route !== 'home') {
    const openHome = () => {
      company.setRoute('home')
      setHomeSection('')
      replacePagePath('/')
    }
    return <BackOfficePage route={route} openHome={openHome} />
  }
  return (
    <WelcomeOverlay
      stage={accessPreviewMode || gate === 'companyLoadError' ? 'gone' : welcomeStage}
      isLoading={isLoading}
      homeTheme={homeTheme}
      companyKey={companyKey}
    >
      {gate ? (
        <ClientGateScreen
          gate={gate}
          homeTheme={homeTheme}
          screenLimitMessage={session.screenLimitMessage}
          bottomPadding={frame.bottomPadding}
        />
      ) : (
        <HomeShell
          shell={shell}
          frame={frame}
          companyKey={companyKey}
          isCompanyReady={home.homeCompanyReady && companyThemeReady && !company.companyKeyPending}
          apiBase={apiBase}
          home={home}
          access={{...access, onTvJwt: session.onTvJwt, sessionMessage: session.screenLimitMessage}}
          sections={sections}
          shellCatalog={shellCatalog}
          live={live}
          playback={playback}
          reload={reload}
          onBack={onBack}
        />
      )}
    </WelcomeOverlay>
  )
}

function resolveCompanyKey(company: CompanyBootstrapState) {
  const keys = [company.resolvedCompanyKey, company.routeCompanyKey, company.config.companyKey]
  return [...keys, DEFAULT_COMPANY_TOKEN].map(key => key?.trim()).find(Boolean) ?? ''
}
