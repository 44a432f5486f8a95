/*
 * Lays out one pressable row: a leading node, two lines of text and a trailing node. The caller
 * supplies both nodes and the press, while scaling and focus are handled here.
 */
import type {ReactNode, RefObject} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {TvFocusable} from '../ui/TvFocusable'
import {useDetailsLayout} from './useDetailsLayout'

type TitleRowProps = {
  title: string
  subtitle: string
  accessibilityLabel: string
  /**
   * Given unscaled; resize turns it into a least height, so taller content can still stretch the
   * row.
   */
  height: number
  /** Given to the control that the remote begins at. */
  firstFocus?: RefObject<View | null>
  onPress: () => void
  /** What stands before the texts, and after them. */
  start: ReactNode
  end: ReactNode
}

/** One title of a list in the details page. */
export function TitleRow({title, subtitle, height, start, end, firstFocus, ...control}: TitleRowProps) {
  const {resize, fontText, fontSmall} = useDetailsLayout()
  return (
    <TvFocusable
      variant="row"
      activeOpacity={0.88}
      {...control}
      hostRef={firstFocus}
      hasTVPreferredFocus={firstFocus !== undefined}
      style={[styles.row, {minHeight: resize(height), gap: resize(12)}]}
    >
      {start}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[styles.title, {fontSize: fontText}]}>
          {title}
        </Text>
        <Text numberOfLines={1} style={[styles.subtitle, {fontSize: fontSmall}]}>
          {subtitle}
        </Text>
      </View>
      {end}
    </TvFocusable>
  )
}

/**
 * The texts take the width left over and may shrink to nothing, so a long title is cut and does
 * not push the end node out.
 */
const styles = StyleSheet.create({
  row: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderRadius: 12,
  },
  texts: {flex: 1, minWidth: 0, gap: 3},
  title: {color: '#f8fafc', fontWeight: '700'},
  subtitle: {color: 'rgba(226, 232, 240, 0.66)'},
})
