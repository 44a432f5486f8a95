import {StyleSheet, View, type ViewStyle} from 'react-native'
import type {MotionEasing, MotionViewComponent, Pose} from './MotionView.types'

const curves: Record<MotionEasing, string> = {
  sine: 'cubic-bezier(0.37, 0, 0.63, 1)',
  cubic: 'cubic-bezier(0.65, 0, 0.35, 1)',
  out: 'cubic-bezier(0.22, 0.61, 0.36, 1)',
  in: 'cubic-bezier(0.55, 0.06, 0.68, 0.19)',
  spring: 'cubic-bezier(0.34, 1.36, 0.64, 1)',
}

export const MotionView: MotionViewComponent = props => {
  const {poses, durationMs, easing, repeats = false, style, children} = props
  const frames = poses.map((pose, index) => [`${(100 * index) / (poses.length - 1)}%`, toStyle(pose)])
  const motion = {
    animationKeyframes: [Object.fromEntries(frames)],
    animationDuration: `${durationMs}ms`,
    animationTimingFunction: curves[easing],
    animationIterationCount: repeats ? 'infinite' : 1,
    animationFillMode: 'both',
  }
  // Keyframes work only through a sheet.
  const {moving} = StyleSheet.create({moving: motion as ViewStyle})
  return <View style={[style, moving]}>{children}</View>
}

/** Keyframes take a transform only as a browser writes it. */
function toStyle({opacity, x, y, scale}: Pose) {
  const steps = [
    x !== undefined && `translateX(${x}px)`,
    y !== undefined && `translateY(${y}px)`,
    scale !== undefined && `scale(${scale})`,
  ].filter(Boolean)
  return {...(opacity !== undefined && {opacity}), ...(steps.length > 0 && {transform: steps.join(' ')})}
}
