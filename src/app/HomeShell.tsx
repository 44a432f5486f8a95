import {StatusBar, View} from 'react-native'
import {CompanyAccessGate} from '../access/CompanyAccessGate'
import {resolvePackagedAppId} from '../config/packagedApps'
import {resolveCompanyThemeShell} from '../config/themeShells'
import {isModuleSection} from '../home/homeSection'
import {homeStyles} from '../home/homeStyles'
import {ModuleSwitchSplash} from '../home/ModuleSwitchSplash'
import {mergeResponsiveHomeStyles} from '../home/mergeResponsiveHomeStyles'
import {ResponsiveContent} from '../home/ResponsiveContent'
import {trapFocusAt} from '../home/trapFocusAt'
import {isTvDevice} from '../platform/device'
import {KeptView} from '../platform/KeptView'
import {usePlaybackSystemChrome} from '../playback/playbackSystemChrome'
import {BackgroundLogoView} from '../theme/BackgroundLogoView'
import {buildThemedHomeStyles} from '../theme/buildThemedHomeStyles'
import type {HomeTheme} from '../theme/homeTheme'
import {isLauncherWatermarkActive, normalizeLogoPosition} from '../theme/logoPlacement'
import {isVerticalNavigation} from '../theme/navigationMode'
import {resolveAppBackgroundColor, resolveNavBarColor} from '../theme/themeColors'
import {readLuminance} from '../theme/toColor'
import {useI18n} from '../ui/LanguageProvider'
import {useShell} from '../ui/shellContext'
import {TVNavigationProvider} from '../ui/TVNavigationProvider'
import {getShellRootStyle} from '../ui/useShellLayout'
import {useTouchPause} from '../ui/useTouchPause'
import {buildModuleButtons} from './buildModuleButtons'
import type {ClientState} from './clientState.types'
import {OpenSection} from './OpenSection'
import {Launcher} from './sections/Launcher'
import {Navigation} from './sections/Navigation'
import {useOpenerFocus} from './useOpenerFocus'

/** The home behind its gates: navigation, the launcher and the open section. */
export function HomeShell(state: ClientState & {onBack: () => boolean}) {
  // Without a `...rest`: its object would be new each time, and every card drawn again.
  const {frame, home, sections, viewer, playback, onBack} = state
  const {companyKey} = state.client
  const {homeTheme} = home
  const {homeSection} = sections
  const shell = useShell()
  const {t} = useI18n()

  const isModule = isModuleSection(homeSection)
  const isCinemaOpen = isModule && playback.playbackUrl !== ''
  useOpenerFocus(isCinemaOpen, {isLetIn: viewer.mayPlay, tvRemote: frame.tvRemote})
  const isTouchPaused = useTouchPause(isCinemaOpen && !frame.tvRemote)
  const isChromeShown = homeSection !== '' || home.isCompanyReady
  const styles = mergeResponsiveHomeStyles(buildThemedHomeStyles(homeStyles, homeTheme), shell)
  const moduleButtons = buildModuleButtons(state.shellCatalog.moduleAccess, homeTheme, t)

  const {nativeVideoFullscreen, webPlayerFullscreen} = playback.controller
  usePlaybackSystemChrome({nativeFullscreen: nativeVideoFullscreen, nativeCinemaOpen: isCinemaOpen})
  const hidesStatusBar = !isTvDevice() && (nativeVideoFullscreen || webPlayerFullscreen || isCinemaOpen)

  const isSideways = isVerticalNavigation(frame.placement)
  const isTopLight = frame.placement === 'top' && readLuminance(resolveNavBarColor(homeTheme)) > 0.55
  const navigation = isChromeShown && !isCinemaOpen && (
    <Navigation {...state} styles={styles} moduleButtons={moduleButtons} />
  )
  return (
    <TVNavigationProvider
      tvRemote={frame.tvRemote}
      tvSafeInset={frame.tvSafeInset}
      screenKey={`home:${homeSection || 'launcher'}`}
      onBack={onBack}
    >
      <View
        style={[
          getShellRootStyle(),
          homeStyles.container,
          {backgroundColor: resolveAppBackgroundColor(homeTheme), paddingBottom: frame.bottomPadding},
        ]}
      >
        <StatusBar barStyle={isTopLight ? 'dark-content' : 'light-content'} hidden={hidesStatusBar} />
        <CompanyAccessGate
          {...viewer.access}
          onTvJwt={viewer.onTvJwt}
          sessionMessage={viewer.screenLimitMessage}
        >
          <View
            style={[
              isSideways ? homeStyles.homeShellRow : homeStyles.homeShellColumn,
              frame.placement === 'right' && {flexDirection: 'row-reverse'},
              isTouchPaused && untouchable,
            ]}
          >
            {frame.placement !== 'bottom' && navigation}
            <View
              {...trapFocusAt(isSideways ? 'besideMenu' : 'alongBar')}
              style={[
                homeStyles.mainFill,
                isSideways && homeStyles.mainFillWithSidebar,
                isModule &&
                  !isCinemaOpen &&
                  !shell.isTVLike &&
                  frame.placement !== 'top' && {paddingTop: frame.topPadding},
              ]}
            >
              {/* Not behind the bar, which would hide it at the top. */}
              {isChromeShown && !isCinemaOpen && hasLogoLayer(homeTheme, companyKey, homeSection !== '') && (
                <View style={logoLayer}>
                  <BackgroundLogoView homeTheme={homeTheme} shell={shell} active companyKey={companyKey} />
                </View>
              )}
              <ResponsiveContent fullWidth>
                {isChromeShown && (
                  <KeptView isHidden={homeSection !== ''}>
                    <Launcher {...state} styles={styles} moduleButtons={moduleButtons} />
                  </KeptView>
                )}
                <OpenSection {...state} styles={styles} />
              </ResponsiveContent>
            </View>
            {frame.placement === 'bottom' && navigation}
          </View>
          <ModuleSwitchSplash
            visible={sections.isSwitchSplashVisible}
            label={readSplashLabel(homeSection)}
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
  if (!isLauncherWatermarkActive({...theme, logoUrl})) return false
  const isCentred = normalizeLogoPosition(theme.logoPosition) === 'center'
  return !isSectionOpen || Boolean(theme.logoBackgroundOutside) || isCentred
}
