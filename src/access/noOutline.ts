import type {ViewStyle} from 'react-native'

/** For controls that show the focus themselves; a browser would draw its own frame as well. */
export const noOutline = {outlineStyle: 'none'} as unknown as Pick<ViewStyle, 'outlineStyle'>
