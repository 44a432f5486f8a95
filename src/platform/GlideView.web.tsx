import {View, type ViewStyle} from 'react-native'
import type {GlideViewComponent} from './GlideView.types'

export const GlideView: GlideViewComponent = ({to, durationMs, style, children}) => {
  const {width, left, opacity, scale, scaleY} = to
  const place: ViewStyle = {
    ...(width !== undefined && {width: `${width * 100}%`}),
    ...(left !== undefined && {left: `${left * 100}%`}),
    ...(opacity !== undefined && {opacity}),
    ...(scale !== undefined && {transform: [{scale}]}),
    ...(scaleY !== undefined && {transform: [{scaleY}]}),
  }
  const transition = {
    transitionProperty: 'width, left, opacity, transform',
    transitionDuration: `${durationMs}ms`,
    transitionTimingFunction: 'cubic-bezier(0.22, 0.61, 0.36, 1)',
  }
  return <View style={[style, place, transition as ViewStyle]}>{children}</View>
}
