import type {ReactNode} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

/** Width and distance from the left are shares of the parent's width, 0 to 1. */
export type Glide = {width?: number; left?: number; opacity?: number; scale?: number; scaleY?: number}

export type GlideViewProps = {
  /** Always the same members. */
  to: Glide
  /** 0: at once. */
  durationMs: number
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** Goes to each new place from where it stands, without a drawing for every step. */
export type GlideViewComponent = (props: GlideViewProps) => ReactNode
