import type {CSSProperties} from 'react'
import type {CoverImageComponent} from './CoverImage.types'
import {loadPicture} from './loadPicture.web'

/** One element. React Native's image takes four, loads in a script and draws three times. */
export const CoverImage: CoverImageComponent = ({uri, fit, style, onError}) => (
  <img
    ref={image => (image ? loadPicture(image, uri) : undefined)}
    alt=""
    decoding="async"
    draggable={false}
    onError={onError}
    // An iPhone would offer to save the picture instead of giving its card the long press.
    style={{...(style as CSSProperties), objectFit: fit, pointerEvents: 'none'}}
  />
)
