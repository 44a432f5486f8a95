import type {ReactNode} from 'react'
import {type StyleProp, TouchableOpacity, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import type {NextFocusTargets} from '../platform/tvFocus.types'
import {TvFocusPressable, type TvHostRef} from '../ui/TvFocusPressable'

type PreviewHeroBtnProps = NextFocusTargets & {
  tvRemote: boolean
  onPress: () => void
  accessibilityLabel: string
  disabled?: boolean
  hasTVPreferredFocus?: boolean
  hostRef?: TvHostRef
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

export function PreviewHeroBtn({tvRemote, children, ...button}: PreviewHeroBtnProps) {
  if (tvRemote) {
    return (
      <TvFocusPressable {...button} webTvRemote>
        {children}
      </TvFocusPressable>
    )
  }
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
