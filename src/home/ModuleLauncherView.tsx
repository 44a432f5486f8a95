import {Image, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {HomeMaintenance} from '../session/homeData.types'
import type {HomeTheme} from '../theme/homeTheme'
import type {LauncherModuleButton} from '../theme/launcherModules'
import {resolveBorderRadius, resolveTextColor} from '../theme/themeColors'
import {AnimatedEntrance} from '../ui/AnimatedEntrance'
import {gradientStyle} from '../ui/gradientStyle'
import {Icon} from '../ui/Icon'
import {TvFocusable} from '../ui/TvFocusable'
import type {ShellLayout} from '../ui/useShellLayout'
import type {HomeSection} from './homeSection'
import type {HomeStyles} from './homeStyles'

type ModuleLauncherViewProps = {
  shell: ShellLayout
  styles: HomeStyles
  homeTheme: HomeTheme
  moduleButtons: LauncherModuleButton[]
  setHomeSection: (section: HomeSection) => void
  maintenanceState?: HomeMaintenance | null
}

/** The home's own page: a large button for each module. */
export function ModuleLauncherView(props: ModuleLauncherViewProps) {
  const {shell, styles: sheet, homeTheme, setHomeSection} = props
  const moduleButtons = [...props.moduleButtons].sort((one, other) => readRank(one) - readRank(other))
  const {scaled, tier, isLandscape, metrics} = shell
  const text = resolveTextColor(homeTheme)
  const welcome = homeTheme.welcomeText?.trim()
  const message = props.maintenanceState?.message?.trim()
  const columns = isLandscape && tier !== 'mobile' ? Math.max(1, Math.min(4, moduleButtons.length)) : 2
  const gap = scaled(tier === 'mobile' ? 12 : 18)

  return (
    <ScrollView
      style={sheet.primeHomeScroll}
      contentContainerStyle={[sheet.primeHomeContent, styles.content]}
    >
      <View
        style={[styles.column, {paddingHorizontal: scaled(tier === 'mobile' ? 16 : 36), gap: scaled(20)}]}
      >
        {welcome ? (
          <Text
            role="heading"
            style={[
              styles.welcome,
              {color: text, fontSize: metrics.fontTitle + (tier === 'mobile' ? 4 : 10)},
            ]}
          >
            {welcome}
          </Text>
        ) : null}
        {message ? (
          <Text style={[styles.message, {color: text, fontSize: metrics.fontBody}]}>{message}</Text>
        ) : null}
        <View style={[styles.grid, {margin: -gap / 2}]}>
          {moduleButtons.map((button, index) => (
            <AnimatedEntrance
              key={button.key}
              index={index}
              style={{width: `${100 / columns}%`, padding: gap / 2}}
            >
              <ModuleCard
                button={button}
                shell={shell}
                borderRadius={resolveBorderRadius(homeTheme)}
                onPress={() => setHomeSection(button.key)}
              />
            </AnimatedEntrance>
          ))}
        </View>
      </View>
    </ScrollView>
  )
}

/** First what a remote reaches first: one press down from the home's tab. */
const ranks = ['live', 'radio', 'movie', 'series']
const readRank = ({key}: LauncherModuleButton) => ranks.indexOf(key)

type ModuleCardProps = {
  button: LauncherModuleButton
  shell: ShellLayout
  borderRadius: number
  onPress: () => void
}

function ModuleCard({button, shell, borderRadius, onPress}: ModuleCardProps) {
  const {metrics, scaled, tier} = shell
  const color = button.textColor || '#FFFFFF'
  return (
    <TvFocusable
      variant="grid"
      onPress={onPress}
      accessibilityLabel={button.label}
      style={[styles.card, {borderRadius, backgroundColor: button.color || '#111827'}]}
    >
      <View style={[styles.art, {borderRadius, aspectRatio: tier === 'mobile' ? 1 : 0.84}]}>
        {button.artSource ? (
          <Image source={button.artSource} resizeMode="cover" style={styles.image} />
        ) : (
          <View style={[styles.fill, styles.centred, !button.color && styles.plainArt]}>
            <Icon name={button.icon} size={scaled(64)} color="rgba(255,255,255,0.5)" />
          </View>
        )}
        <View style={[styles.fill, styles.shade]} />
        <View style={[styles.caption, {padding: scaled(tier === 'mobile' ? 12 : 18)}]}>
          <Text numberOfLines={1} style={[styles.label, {color, fontSize: metrics.fontTitle}]}>
            {button.label}
          </Text>
          <Text numberOfLines={1} style={[styles.helper, {color, fontSize: metrics.fontSmall}]}>
            {button.helper}
          </Text>
        </View>
      </View>
    </TvFocusable>
  )
}

const styles = StyleSheet.create({
  content: {justifyContent: 'center', paddingTop: 28},
  column: {width: '100%', maxWidth: 1640, alignSelf: 'center'},
  welcome: {fontWeight: '800', letterSpacing: -0.5},
  message: {opacity: 0.72, lineHeight: 22},
  grid: {flexDirection: 'row', flexWrap: 'wrap'},
  card: {width: '100%'},
  art: {width: '100%', overflow: 'hidden', justifyContent: 'flex-end'},
  image: {position: 'absolute', width: '100%', height: '100%'},
  fill: {position: 'absolute', inset: 0},
  centred: {alignItems: 'center', justifyContent: 'center'},
  plainArt: gradientStyle('linear-gradient(150deg, #3b1a6e 0%, #7a2a7f 52%, #d4586b 100%)'),
  shade: gradientStyle('linear-gradient(to top, rgba(0,0,0,0.82) 0%, rgba(0,0,0,0.2) 46%, transparent 72%)'),
  caption: {gap: 2},
  label: {fontWeight: '800', letterSpacing: -0.3},
  helper: {opacity: 0.78},
})
