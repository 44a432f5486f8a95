import {Image} from 'react-native'
import type {CoverImageComponent} from './CoverImage.types'

export const CoverImage: CoverImageComponent = ({uri, fit, style, onError}) => (
  <Image source={{uri}} resizeMode={fit} onError={onError} style={style} />
)
