import type {ViewStyle} from 'react-native'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {gradientStyle} from '../ui/gradientStyle'

// The controls are read over any picture, also a white one.
export const bottomShade: ViewStyle = {
  paddingTop: 44,
  ...gradientStyle('linear-gradient(to top, rgba(0,0,0,0.88) 0%, rgba(0,0,0,0.78) 72%, rgba(0,0,0,0) 100%)'),
}

export const topShade: ViewStyle = {
  paddingBottom: 28,
  ...gradientStyle(
    'linear-gradient(to bottom, rgba(0,0,0,0.84) 0%, rgba(0,0,0,0.7) 62%, rgba(0,0,0,0) 100%)',
  ),
}

export const overlayShade: ViewStyle = gradientStyle(
  'linear-gradient(to bottom, rgba(0,0,0,0.8) 0%, rgba(0,0,0,0.42) 26%, rgba(0,0,0,0.42) 58%, rgba(0,0,0,0.84) 82%)',
)

/** For texts in a company's colour: the shades are black, whatever it chose. */
export const pickTextOnShade = (color: string) => pickReadableTextOn('#000000', color)
