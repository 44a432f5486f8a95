/*
 * Draws the round × that CircleTile lays over a tile's corner. The tile owns the ref and hands in
 * its own view as the neighbour below, while the badge keeps just its lit state, which focus and
 * hover share.
 */
import {type RefObject, useState} from 'react'
import {Pressable, StyleSheet, Text, type View} from 'react-native'
import {isBrowser} from '../../platform/device'
import {noOutline} from '../../ui/noOutline'
import {useFocusedPress} from '../../ui/useFocusedPress'

type DeleteBadgeProps = {
  /**
   * Filled by the Pressable here and read in CircleTile's effect, which needs the view to link
   * both ways.
   */
  hostRef: RefObject<View | null>
  /**
   * Null until the tile's effect has run; a browser doesn't get it as a prop.
   */
  nextFocusDown: View | null
  zoom: number
  label: string
  /**
   * Dims the badge and announces it as busy. The press is still passed on, so the owner decides
   * what it does meanwhile.
   */
  isBusy: boolean
  onPress: () => void
}

export function DeleteBadge({hostRef, nextFocusDown, zoom, label, isBusy, onPress}: DeleteBadgeProps) {
  const [isActive, setIsActive] = useState(false)
  const {pressProps} = useFocusedPress(onPress, setIsActive)
  // 30 at zoom 1 and 45 at zoom 1.5. The hitSlop of 6 around it doesn't grow with the zoom.
  const side = 30 * zoom
  return (
    <Pressable
      ref={hostRef}
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      hitSlop={6}
      {...pressProps}
      onHoverIn={() => setIsActive(true)}
      onHoverOut={() => setIsActive(false)}
      {...(!isBrowser && {nextFocusDown})}
      style={[
        styles.badge,
        noOutline,
        {width: side, height: side},
        isActive && styles.active,
        isBusy && styles.busy,
      ]}
    >
      <Text allowFontScaling={false} style={[styles.cross, {fontSize: 18 * zoom, lineHeight: 22 * zoom}]}>
        ×
      </Text>
    </Pressable>
  )
}

/**
 * The transparent border already takes its 2 units at rest, so lighting up changes colours and not
 * the room for the cross.
 */
const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    borderWidth: 2,
    borderColor: 'transparent',
    backgroundColor: '#ef4444',
  },
  active: {backgroundColor: '#dc2626', borderColor: '#FFFFFF'},
  busy: {opacity: 0.5},
  cross: {color: '#FFFFFF', fontWeight: '800'},
})
