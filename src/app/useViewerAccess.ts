/*
 * Joins the session with the client, the company's home and the browsing state, and derives from
 * them whether the home is closed and whether anything may play. A change of viewer is caught
 * during render and resets the section and the channels. The session's own fields are passed on
 * along with the results.
 */
import {useState} from 'react'
import {resolveCompanyGate} from '../access/resolveCompanyGate'
import {useTvSession} from '../session/useTvSession'
import {resolveClientGate} from './resolveClientGate'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import type {HomeSections} from './useHomeSections'
import type {LiveChannelControl} from './useLiveChannelControl'

export type ViewerAccess = ReturnType<typeof useViewerAccess>

type ViewerAccessInput = {
  isUpdateForced: boolean
  client: ClientCompany
  home: CompanyHome
  sections: HomeSections
  live: Pick<LiveChannelControl, 'forgetChannels'>
}

/** Who watches, and whether they may. */
export function useViewerAccess({isUpdateForced, client, home, sections, live}: ViewerAccessInput) {
  const {companyKey, accessPreviewMode} = client
  const {homeSection, setHomeSection} = sections
  const session = useTvSession({
    route: client.route,
    companyKey,
    routeCompanyKey: client.routeCompanyKey,
    resolvedCompanyKey: client.resolvedCompanyKey,
    setResolvedCompanyKey: client.setResolvedCompanyKey,
    accessPreviewMode,
    homeSection,
    onLetIn: home.enterHome,
  })

  // The next viewer must not find the former one's film open, nor the channel they last looked at.
  const [viewer, setViewer] = useState(session.viewer)
  // Setting state during render makes React render again before it draws, so the new viewer never
  // sees the old section. setViewer ends the loop: the next pass finds both equal. React allows
  // this only for a component's own state, so sections and live must come from hooks of the same
  // component.
  if (viewer !== session.viewer) {
    setViewer(session.viewer)
    setHomeSection('')
    live.forgetChannels()
  }

  const access = {
    companyKey,
    previewMode: accessPreviewMode,
    bootstrap: session.companyAccessBootstrap,
    loading: session.companyAccessLoading,
    error: session.companyAccessError,
    themeReady: home.companyThemeReady,
    tvJwt: session.tvSessionJwt,
  }
  // A token alone doesn't count as logged in: the company must also use USER_LOGIN.
  const closedBy = resolveClientGate({
    isUpdateForced,
    accessPreviewMode,
    companyKey,
    homeMaintenance: home.homeMaintenance,
    screenLimitMessage: session.screenLimitMessage,
    isLoggedIn: access.bootstrap?.authType === 'USER_LOGIN' && access.tvJwt !== '',
    maintenanceModeActive: home.maintenanceModeActive,
  })
  return {
    ...session,
    access,
    /** What stands in place of the whole home. */
    closedBy,
    /** The panel's preview shows the home, and plays nothing. */
    mayPlay: !accessPreviewMode && !closedBy && resolveCompanyGate(access) === 'home',
  }
}
