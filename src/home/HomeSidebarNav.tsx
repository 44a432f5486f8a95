/*
 * Draws the home's navigation as a column at one side of the screen: logo, name and subtitle at
 * the top, the module tabs under them, and a footer with the clock and the menu buttons. The look
 * decides the colours, the logo and which parts of the heading are shown, while the shell's tier
 * and scale decide the sizes. It holds no state: the current section comes in as a prop, and a new
 * choice leaves through the setter handed to the tabs.
 */
import {Image, StyleSheet, Text, View} from 'react-native'
import {APP_BRAND_NAME} from '../config/brand'
import {resolveAppLogoSource} from '../config/packagedLogos'
import type {LauncherModuleButton} from '../theme/launcherModules'
import {resolveLogoBoxPx} from '../theme/logoPlacement'
import {useLook} from '../theme/lookContext'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {colorWithAlpha, resolveNavBarColor, resolveTextColor} from '../theme/themeColors'
import {useI18n} from '../ui/LanguageProvider'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {AppDateTimeBadge} from './AppDateTimeBadge'
import {HomeMenuButtons} from './HomeMenuButtons'
import {HomeModuleTabs} from './HomeModuleTabs'
import type {HomeMenu} from './homeMenu.types'
import type {HomeSection} from './homeSection'
import type {HomeStyles} from './homeStyles'
import {trapFocusAt} from './trapFocusAt'
import {useLogoRatio} from './useLogoRatio'

type HomeSidebarNavProps = {
  /**
   * Taken in under the name sheet, because styles in this module is the local style sheet; the two
   * are combined in most of the style arrays below.
   */
  styles: HomeStyles
  /**
   * Left when absent. The same value picks the edge that gets the dividing line and is handed to
   * the focus trap, so the two can't disagree.
   */
  placement?: 'left' | 'right'
  homeSection: HomeSection
  setHomeSection: (section: HomeSection) => void
  moduleButtons: LauncherModuleButton[]
  menu: HomeMenu
  onOpenGlobalSearch?: () => void
  /** What the system's own bars take at the top. */
  topPadding: number
}

/** The home's navigation for companies that chose a side. */
export function HomeSidebarNav({styles: sheet, placement = 'left', menu, ...props}: HomeSidebarNavProps) {
  const {t} = useI18n()
  const look = useLook()
  const shell = useShell()
  // The ground has to be known first: the text colour is picked against it, and the muted tone is
  // that same colour at 0.72 opacity. The tabs, the subtitle and the clock all take their tints
  // from here.
  const ground = resolveNavBarColor(look)
  const color = pickReadableTextOn(ground, resolveTextColor(look))
  const muted = colorWithAlpha(color, 0.72)
  // An address of nothing but spaces is trimmed to nothing, so it gives way to the packaged logo
  // just as a missing one does.
  const logoUrl = look.logoUrl?.trim()
  const logo = logoUrl ? {uri: logoUrl} : resolveAppLogoSource()
  const aspectRatio = useLogoRatio(logo)
  // A look that says nothing shows both logo and name: only an explicit false hides the logo, and
  // only an explicit true hides the name.
  const showsLogo = look.headerShowLogo !== false
  const showsName = look.headerHidePageName !== true
  // Only the width of the logo's box is used. The height follows from the ratio, so a width of 200
  // with a ratio of 2 gives a height of 100.
  const side = resolveLogoBoxPx(look, {scale: shell.scaled}).width
  const isRight = placement === 'right'
  return (
    <View
      {...trapFocusAt(placement)}
      role="navigation"
      style={[
        sheet.homeSidebar,
        isRight ? styles.right : styles.left,
        shell.tier === 'mobile' && styles.phone,
        {backgroundColor: ground, paddingTop: 18 + props.topPadding},
      ]}
    >
      {showsLogo && (
        <View style={[styles.logoRoom, {width: side, aspectRatio}]}>
          <Image
            source={logo}
            resizeMode="contain"
            aria-label={look.appName?.trim() || APP_BRAND_NAME}
            style={[styles.logo, {aspectRatio}]}
          />
        </View>
      )}
      <View style={styles.header}>
        {showsName && (
          <Text
            role="heading"
            numberOfLines={1}
            adjustsFontSizeToFit
            style={[sheet.homeSidebarBrand, {color, marginTop: 8}, shell.tier === 'mobile' && {fontSize: 17}]}
          >
            {look.appName?.trim() || APP_BRAND_NAME}
          </Text>
        )}
        <Text
          numberOfLines={2}
          style={[
            sheet.homeSidebarSubtitle,
            {color: muted, marginTop: showsLogo || showsName ? 4 : 12},
            {fontSize: fitTv(12, shell), lineHeight: fitTv(16, shell)},
          ]}
        >
          {look.secondaryText?.trim() || t('tv.home.exploreContent')}
        </Text>
      </View>
      <HomeModuleTabs
        layout="vertical"
        styles={sheet}
        homeSection={props.homeSection}
        setHomeSection={props.setHomeSection}
        moduleButtons={props.moduleButtons}
        tintMain={color}
        tintMuted={muted}
        onOpenGlobalSearch={props.onOpenGlobalSearch}
      />
      <View style={[sheet.homeSidebarFooter, styles.footer]}>
        <AppDateTimeBadge color={muted} variant="sidebar" />
        <View style={styles.buttons}>
          <HomeMenuButtons menu={menu} homeSection={props.homeSection} />
        </View>
      </View>
    </View>
  )
}

/**
 * Shared by both placements, so the dividing line looks the same on either side.
 */
const LINE = 'rgba(90, 132, 200, 0.3)'

/**
 * The line is drawn on the edge that faces the content. These entries stand after the shared
 * sheet's in the style arrays and so win over it, which is why the right placement can clear the
 * right border. The logo's room may shrink down to a height of 28, and the image takes its width
 * from that height, so it keeps its proportions.
 */
const styles = StyleSheet.create({
  left: {borderRightWidth: 1, borderRightColor: LINE},
  right: {borderRightWidth: 0, borderLeftWidth: 1, borderLeftColor: LINE},
  phone: {width: '34%', paddingHorizontal: 10},
  header: {alignItems: 'flex-start', marginBottom: 16},
  // In a low window it gives way before the modules do.
  logoRoom: {maxWidth: '100%', minHeight: 28, flexShrink: 10_000},
  logo: {height: '100%', alignSelf: 'flex-start', borderRadius: 10},
  footer: {gap: 10, paddingTop: 10, paddingBottom: 14},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
})
