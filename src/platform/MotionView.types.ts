import type {ReactNode} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

export type Pose = {opacity?: number; x?: number; y?: number; scale?: number}

export type MotionEasing = 'sine' | 'cubic' | 'out' | 'in' | 'spring'

export type MotionViewProps = {
  /** Passed through one after another, each way taking the same time. All name the same members. */
  poses: Pose[]
  /** Of the whole way. */
  durationMs: number
  easing: MotionEasing
  /** Starts over at the first pose for as long as the view stands; otherwise it rests in the last one. */
  repeats?: boolean
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** Moves by opacity and transforms alone, beside the thread that runs our code: it stays smooth while that one loads. */
export type MotionViewComponent = (props: MotionViewProps) => ReactNode
