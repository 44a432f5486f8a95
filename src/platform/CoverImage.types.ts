import type {ReactNode} from 'react'
import type {ImageStyle} from 'react-native'

export type CoverImageProps = {
  uri: string
  fit: 'cover' | 'contain'
  style: ImageStyle
  onError?: () => void
}

/** A picture of a rail, where hundreds come and go while one scrolls. */
export type CoverImageComponent = (props: CoverImageProps) => ReactNode
