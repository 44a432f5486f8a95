import type {ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'

/** Paints a CSS gradient, such as "linear-gradient(to top, #000, transparent)". */
export function gradientStyle(gradient: string): ViewStyle {
  return isBrowser ? ({backgroundImage: gradient} as ViewStyle) : {experimental_backgroundImage: gradient}
}
