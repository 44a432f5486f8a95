/*
 * Draws a round tile that can be focused, hovered and pressed, with an optional check mark and an
 * optional delete badge on top. Focus and hover meet in highlight, which switches the lit border
 * and the spring together. The tile and its badge are tied to each other for arrow keys in two
 * ways: through setWebNextFocus in a browser, and through props fed from state on devices. A band
 * of light, clipped to the circle, runs behind the content.
 */
import {type ReactNode, useEffect, useRef, useState} from 'react'
import {Animated, Pressable, StyleSheet, Text, View} from 'react-native'
import {isBrowser} from '../../platform/device'
import {MotionView} from '../../platform/MotionView'
import {requestTvFocus, setWebNextFocus} from '../../platform/tvFocus'
import {gradientStyle} from '../../ui/gradientStyle'
import {nativeShadowStyle} from '../../ui/nativeShadowStyle'
import {noOutline} from '../../ui/noOutline'
import {useCardSpring} from '../../ui/useCardSpring'
import {useEntranceAnimation} from '../../ui/useEntranceAnimation'
import {useFocusedPress} from '../../ui/useFocusedPress'
import {useFocusMark} from '../../ui/useFocusMark'
import {DeleteBadge} from './DeleteBadge'

type CircleTileProps = {
  /** Its place in the row: the tiles come in one after another. */
  index: number
  /**
   * The diameter, from which the radius and paddings follow: 150 gives a radius of 75, 18 above
   * and below, and 10.5 at the sides.
   */
  size: number
  /**
   * Scales the check mark and the badge only. The diameter isn't multiplied by it here, so size
   * has to arrive already scaled.
   */
  zoom: number
  label: string
  onPress: () => void
  isSelected?: boolean
  /** Takes a remote's first focus. */
  isFirst?: boolean
  isPulsing?: boolean
  /**
   * Handed to the Pressable, which then takes no press. The tile is dimmed too, unless it is
   * selected.
   */
  disabled?: boolean
  /** Something runs: the tile keeps the focus, and its press does nothing. */
  isBusy?: boolean
  /**
   * Used as a key into the styles below, so a new value needs a style of the same name.
   */
  outline?: 'dashed' | 'dim'
  deleteLabel?: string
  /**
   * Its presence is what puts the badge on the tile; deleteLabel is read only then.
   */
  onDelete?: () => void
  children: ReactNode
}

export function CircleTile(props: CircleTileProps) {
  const {index, size, zoom, label, isSelected = false, isFirst = false, onDelete} = props
  const {disabled = false, isBusy = false} = props
  // Entrance, pulse and spring each scale a view of their own, one inside the other. Their scales
  // multiply this way; on a single view one transform would replace another.
  const {springStyle, ...spring} = useCardSpring()
  const {anim: entrance} = useEntranceAnimation(index, {step: 55, duration: 320, maxStagger: 7})
  const [isActive, setIsActive] = useFocusMark(disabled)
  const tile = useRef<View>(null)
  // The badge is a sibling of the Pressable, not its child, so pressing it doesn't press the tile.
  // Both lie in the springing view and move together.
  const badge = useRef<View>(null)
  // In a browser the focus has to be asked for once the view exists, hence an effect. Devices get
  // hasTVPreferredFocus as a prop instead.
  useEffect(() => {
    if (isBrowser && isFirst) requestTvFocus(tile.current)
  }, [isFirst])
  // The badge lies on the tile, where no arrow would find it.
  const [nextFocusUp, setNextFocusUp] = useState<View | null>(null)
  // Kept in state because the refs are still null during the first render, and filling a ref
  // doesn't cause another one.
  const [nextFocusDown, setNextFocusDown] = useState<View | null>(null)
  // Runs after every render, as it has no dependency list, so a badge that comes or goes is linked
  // or let go. It doesn't loop: setting the view that is already stored changes nothing, and React
  // stops there.
  useEffect(() => {
    setWebNextFocus(tile.current, {nextFocusUp: badge.current})
    setWebNextFocus(badge.current, {nextFocusDown: tile.current})
    // Devices take a neighbour only once it stands.
    setNextFocusUp(badge.current)
    setNextFocusDown(tile.current)
  })

  // One switch for focus and hover, so the lit border and the spring can't drift apart.
  const highlight = (isOn: boolean) => {
    setIsActive(isOn)
    if (isOn) spring.focus()
    else spring.blur()
  }
  // These props are spread on the Pressable before the handlers for press-in, press-out and hover,
  // so the latter win where a name occurs in both.
  const {pressProps} = useFocusedPress(props.onPress, highlight)
  const circle = {width: size, height: size, borderRadius: Math.round(size / 2)}
  return (
    <Animated.View style={{opacity: entrance, transform: [{scale: entrance}]}}>
      <MotionView
        poses={props.isPulsing ? [{scale: 1}, {scale: 1.05}, {scale: 1}] : [{scale: 1}, {scale: 1}]}
        durationMs={1900}
        easing="sine"
        repeats={props.isPulsing}
      >
        <Animated.View style={springStyle}>
          <Pressable
            ref={tile}
            role="button"
            aria-label={label}
            aria-selected={isSelected}
            aria-busy={isBusy}
            disabled={disabled}
            {...pressProps}
            onPressIn={spring.pressIn}
            onPressOut={spring.pressOut}
            onHoverIn={() => highlight(true)}
            onHoverOut={() => highlight(false)}
            {...(!isBrowser && {hasTVPreferredFocus: isFirst, nextFocusUp})}
            style={[
              styles.tile,
              noOutline,
              circle,
              {paddingVertical: size * 0.12, paddingHorizontal: size * 0.07},
              props.outline && styles[props.outline],
              isSelected && styles.selected,
              (isActive || isSelected) && styles.active,
              (disabled || isBusy) && !isSelected && styles.dimmed,
              gradientStyle('linear-gradient(135deg, rgba(255,255,255,0.1), rgba(0,0,0,0.35))'),
            ]}
          >
            <TileShine size={size} />
            {props.children}
          </Pressable>
          {isSelected && (
            <Text
              allowFontScaling={false}
              style={[
                styles.check,
                {width: 26 * zoom, height: 26 * zoom, fontSize: 14 * zoom, lineHeight: 26 * zoom},
              ]}
            >
              ✓
            </Text>
          )}
          {onDelete && (
            <DeleteBadge
              hostRef={badge}
              nextFocusDown={nextFocusDown}
              zoom={zoom}
              label={props.deleteLabel ?? ''}
              isBusy={isBusy}
              onPress={onDelete}
            />
          )}
        </Animated.View>
      </MotionView>
    </Animated.View>
  )
}

/** A band of light that now and then crosses the tile. */
function TileShine({size}: {size: number}) {
  // The band waits 70 before the left edge and ends 70 past the right one: on a tile of 150 it
  // goes from -70 to 220. Of the four steps between the five poses only the third moves; the equal
  // poses around it make the pause between two crossings.
  const [before, past] = [{x: -70}, {x: size + 70}]
  return (
    <View style={[styles.clip, {borderRadius: size / 2}]}>
      <MotionView
        poses={[before, before, before, past, past]}
        durationMs={5700}
        easing="sine"
        repeats
        style={styles.shine}
      >
        <View
          style={[
            styles.band,
            gradientStyle('linear-gradient(to right, transparent, rgba(255,255,255,0.18), transparent)'),
          ]}
        />
      </MotionView>
    </View>
  )
}

/**
 * Later entries in the tile's style array win, so active puts its white border over dashed or dim.
 * The shine's clip lets pointers through, or it would take the tile's presses. The band reaches 20
 * beyond the top and bottom so that its slanted ends stay out of sight.
 */
const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 2,
    borderColor: 'rgba(255, 255, 255, 0.2)',
    backgroundColor: '#161616',
  },
  dashed: {borderStyle: 'dashed', borderColor: 'rgba(255, 255, 255, 0.45)'},
  dim: {borderColor: 'rgba(255, 255, 255, 0.12)'},
  selected: {backgroundColor: '#333333'},
  active: {
    borderColor: '#FFFFFF',
    ...nativeShadowStyle({color: '#FFFFFF', opacity: 0.35, radius: 22, elevation: 10}),
  },
  dimmed: {opacity: 0.5},
  check: {
    position: 'absolute',
    top: 4,
    left: 4,
    borderRadius: 999,
    backgroundColor: '#22c55e',
    color: '#FFFFFF',
    fontWeight: '800',
    textAlign: 'center',
    overflow: 'hidden',
  },
  clip: {position: 'absolute', inset: 0, overflow: 'hidden', pointerEvents: 'none'},
  shine: {position: 'absolute', top: -20, bottom: -20, left: 0, width: 44},
  band: {flex: 1, transform: [{rotate: '18deg'}]},
})
