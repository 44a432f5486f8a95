import type {ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'

type Outline = Pick<ViewStyle, 'outlineStyle'>

/** For controls that show the focus themselves; a browser would draw its own frame as well. Devices know no "none". */
export const noOutline: Outline = isBrowser ? ({outlineStyle: 'none'} as unknown as Outline) : {}
