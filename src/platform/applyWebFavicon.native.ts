import type {ApplyWebFavicon} from './applyWebFavicon.types'

export const applyWebFavicon: ApplyWebFavicon = () => {}
