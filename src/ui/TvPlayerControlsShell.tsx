import type {ReactNode} from 'react'
import {Animated, type StyleProp, View, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'

type TvPlayerControlsShellProps = {
  tvPlayerMode?: boolean
  controlsVisible?: boolean
  fadeOpacity: Animated.Value
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** Fades a television player's controls, which stay in place while they are hidden. */
export function TvPlayerControlsShell({
  tvPlayerMode = false,
  controlsVisible = false,
  fadeOpacity,
  style,
  children,
}: TvPlayerControlsShellProps) {
  if (!tvPlayerMode) return <View style={style}>{children}</View>
  return (
    <Animated.View
      style={[style, {opacity: fadeOpacity, overflow: 'visible'}]}
      pointerEvents={controlsVisible ? 'box-none' : 'none'}
      {...hideSubtree(!controlsVisible)}
    >
      {children}
    </Animated.View>
  )
}

/** Takes everything inside from screen readers and, in a browser, from the focus. */
export function hideSubtree(hidden: boolean): object {
  return isBrowser
    ? {inert: hidden || undefined}
    : {
        accessibilityElementsHidden: hidden,
        importantForAccessibility: hidden ? 'no-hide-descendants' : 'auto',
      }
}
