import {StyleSheet, Text, View} from 'react-native'
import {APP_BRAND_NAME} from '../config/brand'
import {resolveCompanyAwareAppName} from '../config/packagedApps'
import {resolveAppLogoSource} from '../config/packagedLogos'
import {isBrowser} from '../platform/device'
import type {LauncherModuleButton} from '../theme/launcherModules'
import {resolveLogoBoxPx} from '../theme/logoPlacement'
import {isInlineDataLogoUrl, resolveStableLogoSource, themeLogoCacheKey} from '../theme/logoSource'
import {useLook} from '../theme/lookContext'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {resolveNavBarColor, resolvePrimaryColor, resolveTextColor} from '../theme/themeColors'
import {readLuminance, toColor} from '../theme/toColor'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {shouldUseTvFocusRing} from '../ui/tvModes'
import type {ShellLayout} from '../ui/useShellLayout'
import {AppDateTimeBadge} from './AppDateTimeBadge'
import {HeaderLogo} from './HeaderLogo'
import {HomeMenuButtons} from './HomeMenuButtons'
import {HomeModuleTabs} from './HomeModuleTabs'
import type {HomeMenu} from './homeMenu.types'
import type {HomeSection} from './homeSection'
import {trapFocusAt} from './trapFocusAt'

type TopBarViewProps = {
  mobileLandscapeCompact?: boolean
  topBarTopPadding: number
  homeSection: HomeSection
  setHomeSection: (section: HomeSection) => void
  moduleButtons: LauncherModuleButton[]
  barBackgroundColor?: string
  edge?: 'top' | 'bottom'
  onOpenGlobalSearch?: () => void
  menu?: HomeMenu
}

/** A browser's window has no status bar above it, and more room. */
export const WEB_DESKTOP_TOPBAR = {rowHeight: 48, logo: 36, button: 34}

const MUTED = 'rgba(234, 242, 255, 0.78)'

/** Company, modules, date and time. */
export function TopBarView(props: TopBarViewProps) {
  const {edge = 'top', topBarTopPadding, mobileLandscapeCompact = false} = props
  const shell = useShell()
  const look = useLook()
  const {scaled, tier} = shell
  const isPhone = tier === 'mobile'
  const isDesk = isBrowser && !isPhone && tier !== 'tv'
  const rowHeight = isDesk ? WEB_DESKTOP_TOPBAR.rowHeight : resolveRowHeight(shell, mobileLandscapeCompact)
  const sidePadding = shell.nativeTvFullBleed ? scaled(20) : isPhone || tier === 'tv' ? 10 : 16
  const innerPadding = edge === 'bottom' ? scaled(8) : isDesk || isPhone || tier === 'tv' ? 8 : 6
  const tabsHeight = isPhone ? scaled(38) : 0

  const {maxHeight: _, ...barFrame} = shell.topBar
  const barColor = props.barBackgroundColor || resolveNavBarColor(look)
  const textColor = pickReadableTextOn(barColor, resolveTextColor(look))
  const isLight = readLuminance(toColor(barColor)) > 0.55

  const moduleTabs = (
    <HomeModuleTabs
      layout={isPhone ? 'mobileBar' : 'horizontal'}
      homeSection={props.homeSection}
      setHomeSection={props.setHomeSection}
      moduleButtons={props.moduleButtons}
      tintMain={pickReadableTextOn('#000000', resolveTextColor(look))}
      tintMuted={MUTED}
      activeColor={resolvePrimaryColor(look)}
      onOpenGlobalSearch={props.onOpenGlobalSearch}
    />
  )
  // Their colours and the focus ring are made for the dark.
  const tabs = isLight ? <View style={styles.darkStrip}>{moduleTabs}</View> : moduleTabs
  return (
    <View
      {...trapFocusAt(edge)}
      role="banner"
      style={[
        barFrame,
        styles.bar,
        edge === 'top' ? styles.topEdge : styles.bottomEdge,
        {
          backgroundColor: barColor,
          minHeight: topBarTopPadding + rowHeight + innerPadding + tabsHeight,
          paddingTop: edge === 'top' ? topBarTopPadding : innerPadding,
          paddingBottom: edge === 'top' ? innerPadding : topBarTopPadding,
          paddingHorizontal: sidePadding,
        },
      ]}
    >
      <View style={[styles.row, {minHeight: rowHeight}]}>
        <Brand {...{rowHeight, textColor}} />
        {!isPhone && tabs}
        <View style={styles.end}>
          <AppDateTimeBadge color={isLight ? textColor : MUTED} />
          {props.menu && (
            <HomeMenuButtons
              menu={props.menu}
              homeSection={props.homeSection}
              buttonSize={isDesk ? WEB_DESKTOP_TOPBAR.button : scaled(tier === 'tv' ? 36 : isPhone ? 32 : 30)}
            />
          )}
        </View>
      </View>
      {isPhone && <View style={[styles.secondRow, {minHeight: scaled(36)}]}>{tabs}</View>}
    </View>
  )
}

function resolveRowHeight(shell: ShellLayout, mobileLandscapeCompact: boolean) {
  const height = shell.scaled(shell.tier === 'tv' ? 50 : shell.tier === 'mobile' ? 44 : 38)
  return mobileLandscapeCompact ? Math.max(40, height) : height
}

function Brand({rowHeight, textColor}: {rowHeight: number; textColor: string}) {
  const {scaled, tier, metrics} = useShell()
  const look = useLook()
  const isPhone = tier === 'mobile'
  const isTv = tier === 'tv'
  const hasRemote = shouldUseTvFocusRing(useTvRemote())
  const {companyKey} = look
  const name = resolveCompanyAwareAppName({appName: look.appName, companyKey}) || APP_BRAND_NAME

  const showsLogo =
    look.headerShowLogo !== false && !(hasRemote && isTv) && !isInlineDataLogoUrl(look.logoUrl)
  const showsName = !showsLogo || !(look.headerHidePageName === true || isTv)
  const deskCap = isBrowser ? WEB_DESKTOP_TOPBAR.logo : scaled(30)
  const logoCap = isTv ? scaled(40) : isPhone ? Math.min(30, scaled(24)) : deskCap
  const height = Math.min(resolveLogoBoxPx(look, {scale: scaled}).width, Math.max(24, rowHeight - 8), logoCap)
  const fontSize = isPhone ? scaled(16) : metrics.fontNav || (isTv ? 16 : 14)

  return (
    <>
      {showsLogo && (
        <HeaderLogo
          source={
            resolveStableLogoSource(look.logoUrl, themeLogoCacheKey(companyKey || name)) ??
            resolveAppLogoSource()
          }
          name={name}
          height={height}
          borderRadius={isPhone ? 4 : 6}
          opacity={isPhone ? 0.92 : 1}
        />
      )}
      {showsName && (
        <View
          style={[
            styles.name,
            {height: Math.ceil(fontSize * 1.4)},
            showsLogo && styles.besideLogo,
            (hasRemote || isTv) && {flexShrink: 1, maxWidth: scaled(140)},
          ]}
        >
          <View style={styles.lineStart} />
          <Text
            role="heading"
            numberOfLines={1}
            // The bar has room for one size.
            maxFontSizeMultiplier={1}
            style={[
              styles.nameText,
              {color: textColor, fontSize, lineHeight: Math.ceil(fontSize * 1.4)},
              isBrowser && showsLogo && {minWidth: fontSize * 4},
            ]}
          >
            {name}
          </Text>
        </View>
      )}
    </>
  )
}

const LINE = 'rgba(255, 255, 255, 0.1)'

const styles = StyleSheet.create({
  // What follows begins at its line: a gap would be a strip above a section's picture.
  bar: {zIndex: 5, marginBottom: 0},
  topEdge: {borderBottomWidth: 1, borderBottomColor: LINE},
  bottomEdge: {borderTopWidth: 1, borderTopColor: LINE},
  row: {flexDirection: 'row', alignItems: 'center', gap: 14},
  secondRow: {flexDirection: 'row', alignItems: 'center', marginTop: 2},
  darkStrip: {flexShrink: 1, minWidth: 0, borderRadius: 10, backgroundColor: 'rgba(5, 7, 12, 0.88)'},
  // It gives way before the tabs do, which a remote scrolls to.
  name: {
    flexShrink: 10_000,
    minWidth: 0,
    flexDirection: 'row',
    // Beside its logo a name with room for two letters falls to a second line, which nobody sees. Devices would count
    // the whole bar's width as room for a longer name, and let that fall too.
    flexWrap: isBrowser ? 'wrap' : 'nowrap',
    overflow: 'hidden',
  },
  // What comes first in a line never falls.
  lineStart: {width: 0, height: '100%'},
  nameText: {flexShrink: 1, maxWidth: '100%', fontWeight: '700', letterSpacing: -0.2},
  besideLogo: {marginLeft: -4},
  end: {flexDirection: 'row', alignItems: 'center', gap: 10, marginLeft: 'auto'},
})
