import {useState} from 'react'
import {usePlaybackResume} from '../session/usePlaybackResume'
import {LookContext} from '../theme/lookContext'
import {useHomeLook} from '../theme/useHomeLook'
import {ShellContext} from '../ui/shellContext'
import {BackOfficePage} from './BackOfficePage'
import {ClientGateScreen} from './ClientGateScreen'
import {HomeShell} from './HomeShell'
import {isHomeLoading} from './isHomeLoading'
import {isCutOff} from './resolveClientGate'
import {useClientCompany} from './useClientCompany'
import {useCompanyHome} from './useCompanyHome'
import {useContentIndexAhead} from './useContentIndexAhead'
import {useHomePlayback} from './useHomePlayback'
import {useHomeSections} from './useHomeSections'
import {useLiveChannelControl} from './useLiveChannelControl'
import {useSelectedTitles} from './useSelectedTitles'
import {useShellBack} from './useShellBack'
import {useShellCatalog} from './useShellCatalog'
import {useShellFrame} from './useShellFrame'
import {useUprightScreen} from './useUprightScreen'
import {useViewerAccess} from './useViewerAccess'
import {useWelcomeOverlay} from './useWelcomeOverlay'
import {WelcomeOverlay} from './WelcomeOverlay'

/** The root screen: joins the company, its catalog, the viewer's session and the one player to the home. */
export function AppInner() {
  useUprightScreen()
  const client = useClientCompany()
  const home = useCompanyHome(client)
  const {shell, frame} = useShellFrame(home.homeTheme, client.companyKey)
  const look = useHomeLook(home.homeTheme)

  const sections = useHomeSections(home.companyModules)
  const shellCatalog = useShellCatalog({...home, homeSection: sections.homeSection})
  const {catalog} = shellCatalog
  useContentIndexAhead(catalog, home.companyModules)

  const live = useLiveChannelControl(shellCatalog)
  const titles = useSelectedTitles(sections)
  // The player tells it, and the player waits for the viewer to be let in.
  const [codec, setCodec] = useState('')
  const viewer = useViewerAccess({client, home, sections, live, codec})
  const {tvRemote} = frame
  const playback = useHomePlayback({client, home, sections, shellCatalog, live, titles, viewer, tvRemote})
  if (codec !== playback.codec) setCodec(playback.codec)

  const isLoading = isHomeLoading({client, home, viewer, catalog})
  const welcomeStage = useWelcomeOverlay(client.isHome, isLoading)
  usePlaybackResume({
    viewer: viewer.viewer,
    isHomeOpen: viewer.mayPlay && welcomeStage === 'gone',
    catalog,
    homeSection: sections.homeSection,
    livePlaybackIndex: live.livePlaybackIndex,
    listSelIndex: live.listSelIndex,
    selectedMovieChannel: titles.selectedMovieChannel,
    selectedSeriesChannel: titles.selectedSeriesChannel,
    restoreLiveCursor: live.setListSelIndex,
    restoreTitle: playback.watching.playAtSavedPlace,
  })
  const onBack = useShellBack({client, sections, live, titles, playback, tvRemote})

  if (client.route !== 'home') {
    return (
      <BackOfficePage
        route={client.route}
        setRoute={client.setRoute}
        setHomeSection={sections.setHomeSection}
      />
    )
  }
  const gate = viewer.closedBy ?? (isCutOff(client, playback.playbackUrl) ? 'offline' : null)
  const isWelcomeHidden = client.accessPreviewMode || gate === 'companyLoadError'
  return (
    <ShellContext value={shell}>
      <LookContext value={look}>
        <WelcomeOverlay stage={isWelcomeHidden ? 'gone' : welcomeStage} {...{client, home, isLoading}}>
          {gate ? (
            <ClientGateScreen {...{gate, home, viewer, shell, frame}} />
          ) : (
            <HomeShell
              {...{client, home, shell, frame, sections, shellCatalog, live, viewer, playback, onBack}}
            />
          )}
        </WelcomeOverlay>
      </LookContext>
    </ShellContext>
  )
}
