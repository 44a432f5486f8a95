import {StatusBar, View} from 'react-native'
import {CompanyAccessGate} from '../access/CompanyAccessGate'
import {resolvePackagedAppId} from '../config/packagedApps'
import {resolveCompanyThemeShell} from '../config/themeShells'
import {isModuleSection} from '../home/homeSection'
import {homeStyles} from '../home/homeStyles'
import {ModuleLauncherView} from '../home/ModuleLauncherView'
import {ModuleSwitchSplash} from '../home/ModuleSwitchSplash'
import {mergeResponsiveHomeStyles} from '../home/mergeResponsiveHomeStyles'
import {ResponsiveContent} from '../home/ResponsiveContent'
import {TopBarView} from '../home/TopBarView'
import {isTvDevice} from '../platform/device'
import {KeptView} from '../platform/KeptView'
import {usePlaybackSystemChrome} from '../playback/playbackSystemChrome'
import {BackgroundLogoView} from '../theme/BackgroundLogoView'
import {buildThemedHomeStyles} from '../theme/buildThemedHomeStyles'
import type {HomeTheme} from '../theme/homeTheme'
import {normalizeLogoPosition} from '../theme/logoPlacement'
import {resolveAppBackgroundColor, resolveNavBarColor} from '../theme/themeColors'
import {AppVersionBadge} from '../ui/AppVersionBadge'
import {useI18n} from '../ui/LanguageProvider'
import {TVNavigationProvider} from '../ui/TVNavigationProvider'
import {getShellRootStyle, type ShellLayout} from '../ui/useShellLayout'
import {useTouchPause} from '../ui/useTouchPause'
import {buildModuleButtons} from './buildModuleButtons'
import {OpenSection} from './OpenSection'
import type {ShellFrame} from './resolveShellFrame'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import type {HomePlayback} from './useHomePlayback'
import type {HomeSections} from './useHomeSections'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {ShellCatalog} from './useShellCatalog'
import type {ViewerAccess} from './useViewerAccess'

export type HomeShellProps = {
  client: ClientCompany
  home: CompanyHome
  shell: ShellLayout
  frame: ShellFrame
  sections: HomeSections
  shellCatalog: ShellCatalog
  live: LiveChannelControl
  viewer: ViewerAccess
  playback: HomePlayback
  onBack: () => boolean
}

/** The home behind its gates: navigation, the launcher and the open section. */
export function HomeShell(props: HomeShellProps) {
  const {shell, frame, home, sections, viewer, playback} = props
  const {companyKey} = props.client
  const {homeTheme} = home
  const {homeSection, setHomeSection} = sections
  const {t} = useI18n()

  const isModule = isModuleSection(homeSection)
  const isCinemaOpen = isModule && playback.playbackUrl !== ''
  const isTouchPaused = useTouchPause(isCinemaOpen && !frame.tvRemote)
  const isChromeShown = homeSection !== '' || home.isCompanyReady
  const styles = mergeResponsiveHomeStyles(buildThemedHomeStyles(homeStyles, homeTheme), shell)
  const moduleButtons = buildModuleButtons(props.shellCatalog.moduleAccess, homeTheme, t)

  const {nativeVideoFullscreen, webPlayerFullscreen} = playback.controller
  usePlaybackSystemChrome({nativeFullscreen: nativeVideoFullscreen, nativeCinemaOpen: isCinemaOpen})
  const hidesStatusBar = !isTvDevice() && (nativeVideoFullscreen || webPlayerFullscreen || isCinemaOpen)

  const navigation = isChromeShown && !isCinemaOpen && (
    <TopBarView
      shell={shell}
      homeTheme={homeTheme}
      homeSection={homeSection}
      setHomeSection={setHomeSection}
      moduleButtons={moduleButtons}
      tvRemote={frame.tvRemote}
      mobileLandscapeCompact={frame.mobileLandscapeCompact}
      topBarTopPadding={frame.topBarTopPadding}
      barBackgroundColor={resolveNavBarColor(homeTheme)}
      edge={frame.placement === 'bottom' ? 'bottom' : 'top'}
    />
  )
  return (
    <TVNavigationProvider
      tvRemote={frame.tvRemote}
      tvSafeInset={frame.tvSafeInset}
      screenKey={`home:${homeSection || 'launcher'}`}
      onBack={props.onBack}
    >
      <View
        style={[
          getShellRootStyle(),
          homeStyles.container,
          {backgroundColor: resolveAppBackgroundColor(homeTheme), paddingBottom: frame.bottomPadding},
        ]}
      >
        <StatusBar barStyle="light-content" hidden={hidesStatusBar} />
        <CompanyAccessGate
          {...viewer.access}
          onTvJwt={viewer.onTvJwt}
          sessionMessage={viewer.screenLimitMessage}
          homeTheme={homeTheme}
        >
          <View style={[homeStyles.homeShellColumn, isTouchPaused && untouchable]}>
            {frame.placement !== 'bottom' && navigation}
            <View
              style={[
                homeStyles.mainFill,
                isModule &&
                  !isCinemaOpen &&
                  !shell.isTVLike &&
                  frame.placement === 'bottom' && {paddingTop: frame.topPadding},
              ]}
            >
              {/* Not behind the bar, which would hide it at the top. */}
              {isChromeShown && !isCinemaOpen && hasLogoLayer(homeTheme, companyKey, homeSection !== '') && (
                <View style={logoLayer}>
                  <BackgroundLogoView homeTheme={homeTheme} shell={shell} active companyKey={companyKey} />
                </View>
              )}
              <ResponsiveContent shell={shell} fullWidth>
                {isChromeShown && (
                  <KeptView isHidden={homeSection !== ''}>
                    <ModuleLauncherView
                      shell={shell}
                      styles={styles}
                      homeTheme={homeTheme}
                      moduleButtons={moduleButtons}
                      setHomeSection={setHomeSection}
                      maintenanceState={home.homeMaintenance}
                    />
                  </KeptView>
                )}
                <OpenSection {...props} styles={styles} />
              </ResponsiveContent>
              {/* Over a section's rails it would cover what they say. */}
              {!isModule && <AppVersionBadge variant="dark" />}
            </View>
            {frame.placement === 'bottom' && navigation}
          </View>
          <ModuleSwitchSplash
            visible={sections.isSwitchSplashVisible}
            label={readSplashLabel(homeSection)}
            homeTheme={homeTheme}
            companyKey={companyKey}
          />
        </CompanyAccessGate>
      </View>
    </TVNavigationProvider>
  )
}

const untouchable = {pointerEvents: 'none'} as const

/** A layer of its own keeps the logo's level inside, beneath what follows. */
const logoLayer = {position: 'absolute', inset: 0, zIndex: 0, pointerEvents: 'none'} as const

const splashLabels: Record<string, string> = {
  series: 'Cargando series…',
  movie: 'Cargando películas…',
  radio: 'Cargando radio…',
  live: 'Cargando TV…',
}
const readSplashLabel = (section: string) => splashLabels[section] ?? 'Cargando…'

function hasLogoLayer(theme: HomeTheme, companyKey: string, isSectionOpen: boolean) {
  const logoUrl =
    theme.logoUrl?.trim() || resolveCompanyThemeShell(companyKey || resolvePackagedAppId()).logoUrl
  const isCentred = normalizeLogoPosition(theme.logoPosition) === 'center'
  return (
    Boolean(logoUrl) &&
    theme.logoOverlayEnabled !== false &&
    (Boolean(theme.logoAsBackground) || isCentred) &&
    (!isSectionOpen || Boolean(theme.logoBackgroundOutside) || isCentred)
  )
}
