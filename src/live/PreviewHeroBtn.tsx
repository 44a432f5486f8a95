/*
 * Gives the hero one button for two kinds of input: a focusable pressable under a TV remote, a
 * plain touchable otherwise. Callers pass the same props either way.
 */
import type {ReactNode} from 'react'
import {type StyleProp, TouchableOpacity, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import type {NextFocusTargets} from '../platform/tvFocus.types'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusPressable, type TvHostRef} from '../ui/TvFocusPressable'

type PreviewHeroBtnProps = NextFocusTargets & {
  onPress: () => void
  accessibilityLabel: string
  disabled?: boolean
  hasTVPreferredFocus?: boolean
  hostRef?: TvHostRef
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

export function PreviewHeroBtn({children, ...button}: PreviewHeroBtnProps) {
  if (useTvRemote()) {
    return (
      <TvFocusPressable {...button} webTvRemote>
        {children}
      </TvFocusPressable>
    )
  }
  // Only these four are handed on: `hasTVPreferredFocus`, `hostRef` and the next-focus targets
  // have no effect without a remote.
  const {onPress, accessibilityLabel, disabled, style} = button
  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.84}
      focusable={isBrowser && !disabled}
      {...{onPress, accessibilityLabel, disabled, style}}
    >
      {children}
    </TouchableOpacity>
  )
}
