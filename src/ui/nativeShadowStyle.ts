/*
 * Builds a shadow style from one request: the elevation if given, and in browsers a CSS box shadow
 * too.
 */
import {isBrowser} from '../platform/device'

type ShadowRequest = {
  color?: string
  offsetX?: number
  offsetY?: number
  opacity?: number
  radius?: number
  elevation?: number
}

/** Android draws a shadow from its elevation alone; browsers draw the one that was asked for. */
type ShadowStyle = {elevation?: number; boxShadow?: string}

export function nativeShadowStyle(request: ShadowRequest = {}): ShadowStyle {
  // An elevation of 0 is kept; only a missing one leaves the key out.
  const style: ShadowStyle = request.elevation === undefined ? {} : {elevation: request.elevation}
  if (!isBrowser) return style
  const {color = '#000000', offsetX = 0, offsetY = 0, opacity = 0.35, radius = 0} = request
  const alpha = Math.round(Math.min(1, Math.max(0, opacity)) * 255)
  // Opacity reaches only six-digit hex colours: 0.35 becomes 89, so #000000 turns into #00000059.
  // Other notations keep their own alpha.
  const shade = /^#[0-9a-f]{6}$/i.test(color) ? color + alpha.toString(16).padStart(2, '0') : color
  return {...style, boxShadow: `${offsetX}px ${offsetY}px ${radius}px ${shade}`}
}
