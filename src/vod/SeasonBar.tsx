/*
 * Shows the seasons of a series as chips that scroll sideways, beneath a line that sums them up.
 * It holds no state: the page passes the selected season in, a press reports a number, and the
 * next render marks the chip.
 */
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import type {SeriesSeason} from '../catalog/seriesEpisodes'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusable} from '../ui/TvFocusable'
import {rowTrap} from '../ui/useRowTrap'
import {summarizeSeasons} from './titleTexts'
import {useDetailsLayout} from './useDetailsLayout'

type SeasonBarProps = {
  /**
   * Each season number must occur once, since it is also the key of its chip.
   */
  seasons: SeriesSeason[]
  selected: SeriesSeason
  /**
   * Gets the season's own number, not its position: in a list that begins at season 3, the first
   * chip gives 3.
   */
  onSelect: (season: number) => void
}

export function SeasonBar({seasons, selected, onSelect}: SeasonBarProps) {
  const {resize, padding, fontText, fontSmall} = useDetailsLayout()
  // Room for the focus ring is needed only with a remote; otherwise the chips go without the extra
  // padding.
  const tvRemote = useTvRemote()
  return (
    <View {...rowTrap} style={styles.bar}>
      <Text style={[styles.summary, {paddingHorizontal: padding, fontSize: fontSmall}]}>
        {summarizeSeasons(seasons, selected)}
      </Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[styles.chips, {paddingHorizontal: padding}]}
      >
        {seasons.map(({season, episodes}) => {
          // Compared by number, because the season objects may be built anew between renders.
          const isSelected = season === selected.season
          return (
            <TvFocusable
              key={season}
              variant="row"
              accessibilityLabel={`Temporada ${season}`}
              activeOpacity={0.88}
              onPress={() => onSelect(season)}
              style={[styles.chip, tvRemote && styles.tvChip]}
            >
              <View style={[styles.chipFill, {minHeight: resize(40)}, isSelected && styles.selectedChip]}>
                <Text style={[styles.chipText, {fontSize: fontText}, isSelected && styles.selectedText]}>
                  T{season}
                </Text>
                <Text style={[styles.chipCount, {fontSize: fontSmall}, isSelected && styles.selectedText]}>
                  {episodes.length}
                </Text>
              </View>
            </TvFocusable>
          )
        })}
      </ScrollView>
    </View>
  )
}

/**
 * Later entries of a style array win, so selectedChip and selectedText override the colours before
 * them, and the radius of 18 in tvChip replaces the 12 of chip.
 */
const styles = StyleSheet.create({
  bar: {gap: 8, paddingTop: 12},
  summary: {color: 'rgba(226, 232, 240, 0.72)', fontWeight: '600'},
  chips: {gap: 8, paddingVertical: 4},
  chip: {borderRadius: 12},
  // The ring is as white as the chosen season, and keeps some distance.
  tvChip: {padding: 4, borderRadius: 18},
  chipFill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.09)',
  },
  selectedChip: {backgroundColor: '#ffffff'},
  chipText: {color: '#f8fafc', fontWeight: '800'},
  chipCount: {color: 'rgba(226, 232, 240, 0.66)', fontWeight: '600'},
  selectedText: {color: '#0a0a0b'},
})
