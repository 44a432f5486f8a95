/*
 * Shows the sample sections on one screen under a bar of tabs. The page address chooses the first
 * tab; after that the `section` state decides whether one section, the whole list or the wall is
 * drawn. Language, shell and look are provided around everything, so the bar and the sections
 * share them. The TV button works differently: it changes a stored setting and reloads the page.
 */
import {useState} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {clearForceTvPreview, isForceTvPreview} from '../../platform/device'
import {keyValueStore} from '../../platform/keyValueStore'
import {readPageAddress, reloadPage} from '../../platform/pageAddress'
import {AnimatedEntrance} from '../AnimatedEntrance'
import {AppAlertHost} from '../AppAlertHost'
import {AppVersionBadge} from '../AppVersionBadge'
import {LanguageProvider} from '../LanguageProvider'
import {LanguageToggle} from '../LanguageToggle'
import {ScreenContexts} from '../ScreenContexts'
import {TvButton} from '../TvButton'
import {resolveTvRemoteFromShell} from '../tvModes'
import {getShellRootStyle, useShellLayout} from '../useShellLayout'
import {AlertSection} from './AlertSection'
import {ConsoleSection} from './ConsoleSection'
import {FormSection} from './FormSection'
import {HeroSection} from './HeroSection'
import {LanguageSection} from './LanguageSection'
import {PanelKitSection} from './PanelKitSection'
import {PlayerSection} from './PlayerSection'
import {RailSection} from './RailSection'
import {RailWall} from './RailWall'
import {RemoteSection} from './RemoteSection'
import {SearchSection} from './SearchSection'

/**
 * The keys are at once the tab labels, the values that "?section=" accepts and the React keys, and
 * their order is the order on screen. 'wall' is kept out because it isn't drawn in the scrolling
 * list; it has its own tab and branch below.
 */
const sections: Record<string, () => React.ReactNode> = {
  hero: HeroSection,
  rails: RailSection,
  search: SearchSection,
  player: PlayerSection,
  remote: RemoteSection,
  alerts: AlertSection,
  languages: LanguageSection,
  panel: PanelKitSection,
  forms: FormSection,
  console: ConsoleSection,
}

/** Every control of this folder, to look at alone: "?section=rails" opens one section. Development builds only. */
export function GalleryScreen() {
  const shell = useShellLayout()
  // Where there is no page address, the search is undefined, the parameters are empty and the
  // fallback applies.
  const asked = new URLSearchParams(readPageAddress()?.search).get('section') ?? ''
  // The address only gives the starting value. Pressing a tab changes this state and not the
  // address, so a reload opens the section that the address names.
  const [section, setSection] = useState(asked)
  // A name that isn't in the table lets every section through: "rails" leaves one, a misspelt
  // "rail" leaves them all. Object.hasOwn looks at the table's own keys, so an inherited name such
  // as "toString" counts as unknown too.
  const shown = Object.entries(sections).filter(
    ([name]) => !Object.hasOwn(sections, section) || name === section,
  )

  // Scaled on TV-like screens alone; it stands after `tabText` in the style list, so its size
  // applies.
  const tabSize = {fontSize: shell.isTVLike ? shell.scaled(14) : 14}

  return (
    <LanguageProvider>
      <ScreenContexts
        {...{shell, look}}
        tvRemote={resolveTvRemoteFromShell(shell)}
        screenKey={`gallery:${section}`}
      >
        <View style={[getShellRootStyle(), styles.root]}>
          <View style={styles.bar}>
            {['', ...Object.keys(sections), 'wall'].map(name => (
              <TvButton key={name} variant="row" onPress={() => setSection(name)} style={styles.tab}>
                <Text style={[styles.tabText, tabSize, name === section && styles.currentTab]}>
                  {name || 'all'}
                </Text>
              </TvButton>
            ))}
            <TvButton variant="row" onPress={switchTv} style={styles.tab}>
              <Text style={[styles.tabText, tabSize]}>{isForceTvPreview() ? 'TV: on' : 'TV: off'}</Text>
            </TvButton>
            <LanguageToggle variant="dark" compact />
          </View>
          {section === 'wall' ? (
            <RailWall />
          ) : (
            <ScrollView
              style={styles.page}
              contentContainerStyle={[styles.content, {paddingHorizontal: shell.isCompact ? 12 : 32}]}
            >
              {shown.map(([name, Section], index) => (
                <AnimatedEntrance key={name} index={index}>
                  <Section />
                </AnimatedEntrance>
              ))}
            </ScrollView>
          )}
          <AppVersionBadge />
          <AppAlertHost />
        </View>
      </ScreenContexts>
    </LanguageProvider>
  )
}

/**
 * Declared outside the component so that each render passes the same object. It may stand below
 * its use, since it is read when the screen renders, after the module has loaded.
 */
const look = {primaryColor: '#6366f1'}

/**
 * Switches to the opposite of the current setting. The setting isn't React state, so changing it
 * draws nothing anew by itself; the reload makes the tab's label and the layout read it again.
 */
function switchTv() {
  if (isForceTvPreview()) clearForceTvPreview()
  else keyValueStore.set('tovix_force_tv', '1')
  // Has to come last, once the setting has been changed, or the page could start again with the
  // old one.
  reloadPage()
}

const styles = StyleSheet.create({
  root: {backgroundColor: '#050506'},
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 4,
    paddingVertical: 8,
    paddingHorizontal: 12,
  },
  tab: {paddingHorizontal: 12, paddingVertical: 8, borderRadius: 10},
  tabText: {color: '#94a3b8', fontWeight: '700'},
  currentTab: {color: '#f8fafc'},
  page: {flex: 1},
  content: {paddingTop: 24, paddingBottom: 48},
})
