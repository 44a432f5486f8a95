import type {ViewStyle} from 'react-native'
import {nativeShadowStyle} from './nativeShadowStyle'

/** The look and press behaviour of a focusable control. */
export type TvFocusVariant = 'control' | 'row' | 'grid' | 'transport'

/** Only what texts and fields can wear too. */
type FocusLook = Readonly<
  Pick<
    ViewStyle,
    | 'backgroundColor'
    | 'borderColor'
    | 'borderRadius'
    | 'borderWidth'
    | 'elevation'
    | 'padding'
    | 'transform'
    | 'zIndex'
  >
> & {boxShadow?: string}

const RING_COLOR = 'rgba(255, 255, 255, 0.92)'
const FILL_COLOR = 'rgba(255, 255, 255, 0.12)'
const deepShadow = nativeShadowStyle({
  color: '#000000',
  offsetY: 14,
  opacity: 0.7,
  radius: 24,
  elevation: 16,
})

export const TV_FOCUS_ROW_ACTIVE: FocusLook = {
  borderWidth: 2,
  borderColor: RING_COLOR,
  backgroundColor: FILL_COLOR,
  zIndex: 4,
  elevation: 8,
}

export const TV_FOCUS_ROW_IDLE: FocusLook = {
  borderWidth: 2,
  borderColor: 'transparent',
  borderRadius: 10,
  transform: [{scale: 1}],
  zIndex: 0,
}

export const TV_FOCUS_CONTROL_ACTIVE: FocusLook = {
  borderWidth: 3,
  borderColor: RING_COLOR,
  backgroundColor: FILL_COLOR,
  transform: [{translateY: -2}],
  padding: 6,
  zIndex: 5,
  ...deepShadow,
  elevation: 18,
}

export const TV_FOCUS_CONTROL_IDLE: FocusLook = {
  borderWidth: 2,
  borderColor: 'transparent',
  borderRadius: 12,
  transform: [{scale: 1}],
  zIndex: 0,
}

/** A key of the on-screen search keyboard, and the search field itself. */
export const TV_FOCUS_SEARCH_KEY_ACTIVE: FocusLook = {
  borderWidth: 2,
  borderColor: RING_COLOR,
  backgroundColor: FILL_COLOR,
  transform: [{translateY: -1}],
  zIndex: 2,
  ...nativeShadowStyle({color: '#000000', offsetY: 10, opacity: 0.55, radius: 16, elevation: 10}),
}

/**
 * For a text field, or the box around it. Its border keeps its width, which would move the text. The dark edge is for
 * light companies.
 */
export const FIELD_FOCUS_RING = {
  borderColor: '#FFFFFF',
  boxShadow: '0px 0px 0px 2px #FFFFFF, 0px 0px 0px 4px rgba(2, 6, 15, 0.7)',
}

export const TV_FOCUS_GRID_TILE_ACTIVE: FocusLook = {
  borderWidth: 3,
  borderColor: RING_COLOR,
  transform: [{translateY: -2}],
  padding: 4,
  zIndex: 3,
  ...deepShadow,
  elevation: 18,
}

/** What a focusable item wears: its ring without lift, scale or shadow, so that focus never moves a layout. */
export function resolveNativeTvFocusRingStyle(
  focused: boolean,
  style?: ViewStyle | null,
  variant: TvFocusVariant = 'control',
): ViewStyle {
  const {transform: _transform, boxShadow: _boxShadow, elevation: _elevation, ...ring} = style ?? {}
  if (!focused) {
    const {backgroundColor: _fill, ...idle} = ring
    return {...idle, borderWidth: 2, borderColor: 'transparent'}
  }
  const isTile = variant === 'row' || variant === 'grid'
  return {
    ...ring,
    // Across a room it has to be stronger than any other mark of a card.
    borderWidth: variant === 'grid' ? 4 : isTile ? 2 : 3,
    borderColor: RING_COLOR,
    ...(isTile && {padding: 0}),
  }
}
