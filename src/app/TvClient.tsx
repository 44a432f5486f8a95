import {useNetworkOnline} from '../config/useNetworkOnline'
import {usePlaybackResume} from '../session/usePlaybackResume'
import {LookContext} from '../theme/lookContext'
import {useHomeLook} from '../theme/useHomeLook'
import {ClientGateScreen} from './ClientGateScreen'
import {HomeShell} from './HomeShell'
import {isHomeLoading} from './isHomeLoading'
import {isCutOff} from './resolveClientGate'
import type {ClientCompany} from './useClientCompany'
import {useCompanyHome} from './useCompanyHome'
import {useContentIndexAhead} from './useContentIndexAhead'
import {useForceUpdate} from './useForceUpdate'
import {useHomePlayback} from './useHomePlayback'
import {useHomeSections} from './useHomeSections'
import {useLiveChannelControl} from './useLiveChannelControl'
import {usePersonalListSaved} from './usePersonalListSaved'
import {useSectionsAhead} from './useSectionsAhead'
import {useSelectedTitles} from './useSelectedTitles'
import {useShellBack} from './useShellBack'
import {useShellCatalog} from './useShellCatalog'
import {useShellFrame} from './useShellFrame'
import {useUprightScreen} from './useUprightScreen'
import {useViewerAccess} from './useViewerAccess'
import {useWelcomeOverlay} from './useWelcomeOverlay'
import {WelcomeOverlay} from './WelcomeOverlay'

/** Joins the company, its catalog, the viewer's session and the one player to the home. */
export function TvClient({client}: {client: ClientCompany}) {
  useUprightScreen()
  const networkOnline = useNetworkOnline(client.apiBase)
  const home = useCompanyHome(client, networkOnline)
  const frame = useShellFrame(home.homeTheme, client.companyKey)
  const look = useHomeLook(home.homeTheme)

  const sections = useHomeSections(home.companyModules, home.isCatalogAwaited)
  const shellCatalog = useShellCatalog({...home, homeSection: sections.homeSection})
  const {catalog} = shellCatalog
  useContentIndexAhead(catalog, home.companyModules)

  const live = useLiveChannelControl(shellCatalog)
  const titles = useSelectedTitles(sections)
  const forceUpdate = useForceUpdate(client.apiBase)
  const isUpdateForced = forceUpdate !== null
  const viewer = useViewerAccess({isUpdateForced, client, home, sections, live})
  const {tvRemote} = frame
  const playback = useHomePlayback({
    ...{client, networkOnline, home, sections, shellCatalog, live, titles, viewer, tvRemote},
  })

  const isLoading = isHomeLoading({client, home, viewer})
  const welcomeStage = useWelcomeOverlay(isLoading, client.companyKeyPending)
  useSectionsAhead(welcomeStage !== 'visible')
  usePlaybackResume({
    viewer: viewer.viewer,
    isHomeOpen: viewer.mayPlay && welcomeStage === 'gone',
    catalog,
    homeSection: sections.homeSection,
    livePlaybackIndex: live.livePlaybackIndex,
    listSelIndex: live.listSelIndex,
    selectedMovieChannel: titles.selectedMovieChannel,
    selectedSeriesChannel: titles.selectedSeriesChannel,
    positionStore: playback.controller.positionStore,
    restoreLiveCursor: live.setListSelIndex,
    restoreTitle: playback.watching.playAtSavedPlace,
  })
  const onPersonalListSaved = usePersonalListSaved({
    ...sections,
    showLists: home.showStoredLists,
    displayChannels: shellCatalog.displayChannels,
    live,
  })
  const onBack = useShellBack({sections, live, titles, playback, tvRemote})

  const gate = viewer.closedBy ?? (isCutOff(client, networkOnline, playback.playbackUrl) ? 'offline' : null)
  const isWelcomeHidden = client.accessPreviewMode || gate === 'companyLoadError' || gate === 'forceUpdate'
  return (
    <LookContext value={look}>
      <WelcomeOverlay stage={isWelcomeHidden ? 'gone' : welcomeStage} {...{client, home, viewer, isLoading}}>
        {gate ? (
          <ClientGateScreen {...{gate, home, viewer, frame, forceUpdate}} />
        ) : (
          <HomeShell
            {...{client, home, frame, sections, shellCatalog, live, titles, viewer, playback, onBack}}
            onPersonalListSaved={onPersonalListSaved}
          />
        )}
      </WelcomeOverlay>
    </LookContext>
  )
}
