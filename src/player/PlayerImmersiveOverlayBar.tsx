/*
 * Pins a bar of controls to the top or bottom edge and slides it by 14 points when it is shown or
 * hidden. The slide belongs to this component, while the opacity is a value that the caller owns
 * and animates. A hidden bar leaves the tree unless keepMounted is set; then it stays, but takes
 * no touches.
 */
import {type ReactNode, useEffect, useRef, useState} from 'react'
import {Animated, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import {hideSubtree} from '../ui/TvPlayerControlsShell'

export type PlayerImmersiveOverlayBarProps = {
  position?: 'top' | 'bottom'
  /**
   * On a device this shares a style with the natively driven slide, so the caller has to animate
   * it with the native driver as well.
   */
  fadeOpacity?: Animated.Value
  visible?: boolean
  /** Stays drawn while it is hidden, so that its buttons keep their place and the focus returns to them. */
  keepMounted?: boolean
  insetTop?: number
  insetBottom?: number
  style?: StyleProp<ViewStyle>
  contentStyle?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A bar of controls over the picture: it fades with them and slides a little towards its edge. */
export function PlayerImmersiveOverlayBar({
  position = 'bottom',
  fadeOpacity,
  visible = true,
  keepMounted = false,
  insetTop = 0,
  insetBottom = 0,
  style,
  contentStyle,
  children,
}: PlayerImmersiveOverlayBarProps) {
  // Starts at rest, 0 for shown and 1 for hidden, so a bar that mounts visible doesn't slide in.
  const [slide] = useState(() => new Animated.Value(visible ? 0 : 1))
  const isFirst = useRef(true)
  // The first run is skipped because the value already stands where it should. Later the cleanup
  // stops a running slide, and the next one starts from wherever the bar is.
  useEffect(() => {
    if (isFirst.current) {
      isFirst.current = false
      return
    }
    const animation = Animated.timing(slide, {
      toValue: visible ? 0 : 1,
      duration: visible ? 220 : 160,
      useNativeDriver: !isBrowser,
    })
    animation.start()
    return () => animation.stop()
  }, [slide, visible])

  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!visible && !keepMounted) return null

  const isTop = position === 'top'
  // Halfway through, at 0.5, a top bar stands 7 points higher and a bottom bar 7 points lower.
  const translateY = slide.interpolate({inputRange: [0, 1], outputRange: [0, isTop ? -14 : 14]})
  // With box-none the bar itself lets touches through to the picture, while its buttons still take
  // them.
  return (
    <Animated.View
      style={[
        styles.bar,
        isTop
          ? {top: 0, paddingTop: Math.max(0, insetTop), paddingBottom: 4}
          : {bottom: 0, paddingBottom: Math.max(0, insetBottom), paddingTop: 4},
        {opacity: fadeOpacity, transform: [{translateY}]},
        style,
      ]}
      pointerEvents={visible ? 'box-none' : 'none'}
      {...hideSubtree(!visible)}
    >
      <View style={[styles.content, contentStyle]} pointerEvents={visible ? 'box-none' : 'none'}>
        {children}
      </View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 24,
    backgroundColor: 'transparent',
    overflow: 'visible',
  },
  content: {paddingHorizontal: 12, paddingVertical: 8, backgroundColor: 'transparent'},
})
