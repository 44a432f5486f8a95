/*
 * Draws the bar that switches a title's page between its synopsis and its related titles. It keeps
 * no state: the caller passes the active tab, and a press only reports the chosen name through
 * `onSelect`, so the highlight moves once the caller renders with the new `tab`. Sizes come from
 * the details layout, the active line's colour from the look.
 */
import {StyleSheet, Text, View} from 'react-native'
import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {resolvePrimaryColor} from '../theme/themeColors'
import {TvFocusable} from '../ui/TvFocusable'
import {rowTrap} from '../ui/useRowTrap'
import {DETAILS_GROUND, useDetailsLayout} from './useDetailsLayout'

export type TitleTab = 'details' | 'related'

type TitleTabsProps = {tab: TitleTab; relatedLabel: string; onSelect: (tab: TitleTab) => void}

export function TitleTabs({tab, relatedLabel, onSelect}: TitleTabsProps) {
  // The accent is picked against the page's own fixed ground, not the theme's background, because
  // the line has to stand out there.
  const lineColor = pickReadableAccentOn(DETAILS_GROUND, resolvePrimaryColor(useLook()))
  const {resize, padding, fontText} = useDetailsLayout()
  const tabs: [tab: TitleTab, label: string][] = [
    ['details', 'Sinopsis'],
    ['related', relatedLabel],
  ]
  return (
    <View {...rowTrap} role="tablist" style={[styles.bar, {marginHorizontal: padding, gap: resize(12)}]}>
      {tabs.map(([name, label]) => {
        // Each tab draws its line and the active one only adds colour to it, so the labels don't
        // shift when the choice moves.
        const isActive = name === tab
        return (
          <TvFocusable
            key={name}
            variant="row"
            accessibilityLabel={label}
            onPress={() => onSelect(name)}
            style={styles.tab}
          >
            <Text style={[styles.label, {fontSize: fontText}, isActive && styles.activeLabel]}>{label}</Text>
            <View style={[styles.line, isActive && {backgroundColor: lineColor}]} />
          </TvFocusable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    marginTop: 8,
    marginBottom: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: 'rgba(255, 255, 255, 0.18)',
  },
  tab: {minHeight: 48, justifyContent: 'flex-end', paddingHorizontal: 8},
  label: {paddingVertical: 10, color: 'rgba(226, 232, 240, 0.62)', fontWeight: '700'},
  activeLabel: {color: '#ffffff'},
  line: {alignSelf: 'stretch', height: 3, borderRadius: 2},
})
