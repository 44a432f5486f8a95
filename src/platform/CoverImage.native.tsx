import {Image} from 'react-native'
import type {CoverImageComponent} from './CoverImage.types'

// Providers' posters are many times as large as a card: Android would keep each of them whole in its memory.
export const CoverImage: CoverImageComponent = ({uri, fit, style, onError}) => (
  <Image source={{uri}} resizeMode={fit} resizeMethod="resize" onError={onError} style={style} />
)
