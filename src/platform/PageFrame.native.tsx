import type {PageFrameComponent} from './PageFrame.types'

export const PageFrame: PageFrameComponent = () => null
