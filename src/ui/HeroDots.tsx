/*
 * Draws one dot per slide in a row across its parent and widens the one at `index`. It holds no
 * state: the parent passes the current index in, hears of presses through `onSelect`, and must
 * pass the new index back for the long dot to move. The row sets no top or bottom, so `style` has
 * to place it.
 */
import {Pressable, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'

type HeroDotsProps = {
  count: number
  index: number
  /** Without it the dots only show. */
  onSelect?: (index: number) => void
  /** Of a dot's place from 1. */
  readLabel: (position: number) => string
  style?: StyleProp<ViewStyle>
}

/** One dot for each slide, the shown one long. */
export function HeroDots({count, index, onSelect, readLabel, style}: HeroDotsProps) {
  if (count < 1) return null
  return (
    <View style={[styles.row, !onSelect && styles.untouchable, style]}>
      {Array.from({length: count}, (_, at) => {
        const dot = <View style={[styles.dot, at === index && styles.currentDot]} />
        if (!onSelect) return <View key={at}>{dot}</View>
        // Places count from 0 in `onSelect` but from 1 in the label: the third dot is read as 3
        // and selects 2.
        return (
          <Pressable
            key={at}
            role="button"
            aria-label={readLabel(at + 1)}
            onPress={() => onSelect(at)}
            style={styles.touch}
          >
            {dot}
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The side padding of 3 on each pressable dot leaves the same 6 between dots as the gap of the
 * untouchable row.
 */
const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  untouchable: {pointerEvents: 'none', gap: 6},
  touch: {paddingVertical: 6, paddingHorizontal: 3},
  dot: {
    width: 5,
    height: 5,
    borderRadius: 3,
    backgroundColor: '#FFFFFF',
    opacity: 0.45,
    ...({transitionProperty: 'width, opacity', transitionDuration: '260ms'} as ViewStyle),
  },
  currentDot: {width: 18, opacity: 1},
})
