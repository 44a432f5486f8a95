import type {CSSProperties} from 'react'
import type {CoverImageComponent} from './CoverImage.types'

/** One element. React Native's image takes four, loads in a script and draws three times. */
export const CoverImage: CoverImageComponent = ({uri, fit, style, onError}) => (
  <img
    src={uri}
    alt=""
    decoding="async"
    draggable={false}
    onError={onError}
    // An iPhone would offer to save the picture instead of giving its card the long press.
    style={{...(style as CSSProperties), objectFit: fit, pointerEvents: 'none'}}
  />
)
