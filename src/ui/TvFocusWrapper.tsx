import {View} from 'react-native'
import {useTvRemote} from './TVNavigationProvider'
import {TvFocusPressable, type TvFocusPressableProps} from './TvFocusPressable'
import {shouldUseTvFocusRing} from './tvModes'

type TvFocusWrapperProps = Omit<
  TvFocusPressableProps,
  'accessibilityLabel' | 'canReceiveFocus' | 'forcedFocus' | 'onPressIn' | 'onPressOut' | 'webTvRemote'
> & {
  label?: string
  tvRemote?: boolean
  /** Leaves the content as it is. */
  passThrough?: boolean
}

/** Makes any content a target of the remote's focus; without a remote it is a plain view. No screen uses it. */
export function TvFocusWrapper({label, tvRemote, passThrough = false, ...control}: TvFocusWrapperProps) {
  const screenRemote = useTvRemote()
  if (passThrough || !shouldUseTvFocusRing(tvRemote ?? screenRemote)) {
    return <View style={control.style}>{control.children}</View>
  }
  return <TvFocusPressable {...control} accessibilityLabel={label} webTvRemote />
}
