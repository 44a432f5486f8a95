import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {resolveCompanyAwareAppName, resolvePackagedAppId} from '../config/packagedApps'
import {resolveCompanyThemeShell} from '../config/themeShells'
import {WelcomeScreen} from '../home/WelcomeScreen'
import {MotionView} from '../platform/MotionView'
import type {HomeTheme} from '../theme/homeTheme'
import {pickLogoUrl} from '../theme/pickLogoUrl'
import {splashPropsFromTheme} from '../theme/splashTheme'
import {resolvePrimaryColor} from '../theme/themeColors'
import {useScreenCover} from '../ui/screenCover'
import {getShellRootStyle} from '../ui/useShellLayout'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import {type SplashOwner, useFirstPicture} from './useFirstPicture'
import type {ViewerAccess} from './useViewerAccess'
import {WELCOME_FADE_MS, type WelcomeStage} from './useWelcomeOverlay'

type WelcomeOverlayProps = {
  stage: WelcomeStage
  isLoading: boolean
  client: Pick<ClientCompany, 'companyKey' | 'companyKeyPending' | 'accessPreviewMode'>
  home: Pick<CompanyHome, 'homeTheme' | 'isCompanyReady'>
  viewer: Pick<ViewerAccess, 'companyAccessBootstrap'>
  children: ReactNode
}

const standing = [
  {opacity: 1, scale: 1},
  {opacity: 1, scale: 1},
]
const leaving = [
  {opacity: 1, scale: 1},
  {opacity: 0, scale: 1.04},
]

/** The welcome over everything else of the home. */
export function WelcomeOverlay({stage, isLoading, client, home, viewer, children}: WelcomeOverlayProps) {
  const isFading = stage === 'fading'
  useScreenCover(stage === 'visible')
  const welcome = readWelcome(home.homeTheme, client.companyKey)
  const {isStanding} = useFirstPicture(welcome, home.homeTheme.logoUrl, readOwner({client, home, viewer}))
  return (
    <View style={getShellRootStyle()}>
      {children}
      {stage !== 'gone' && (
        <View style={[styles.layer, isFading && styles.untouchable]}>
          <MotionView
            poses={isFading ? leaving : standing}
            durationMs={WELCOME_FADE_MS}
            easing="cubic"
            style={styles.fill}
          >
            <WelcomeScreen {...welcome} {...{isStanding}} loading={isLoading} />
          </MotionView>
        </View>
      )}
    </View>
  )
}

function readOwner({
  client,
  home,
  viewer,
}: Pick<WelcomeOverlayProps, 'client' | 'home' | 'viewer'>): SplashOwner {
  // The panel's unsaved look would show at the next start.
  if (client.accessPreviewMode || client.companyKeyPending) return 'awaited'
  const authType = viewer.companyAccessBootstrap?.authType
  if (client.companyKey === '' || authType === 'NOT_FOUND') return 'nobody'
  return home.isCompanyReady && authType ? 'company' : 'awaited'
}

function readWelcome(theme: HomeTheme, companyKey: string) {
  const brand = resolveCompanyThemeShell(companyKey || resolvePackagedAppId())
  const splash = splashPropsFromTheme(theme)
  return {
    logoUrl: splash.logoUrl || pickLogoUrl(theme.logoUrl) || brand.logoUrl,
    logoSize: splash.logoSize || theme.logoSize,
    accentColor: resolvePrimaryColor(theme),
    backgroundColor: splash.backgroundColor,
    textColor: splash.textColor,
    subtitle: splash.text || (theme.welcomeText || theme.secondaryText)?.trim(),
    companyName: resolveCompanyAwareAppName({appName: theme.appName, companyKey}) || brand.appName,
    companyKey,
  }
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', inset: 0, zIndex: 10_000},
  untouchable: {pointerEvents: 'none'},
  fill: {flex: 1},
})
