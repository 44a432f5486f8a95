import type {RestMovedControls} from './movedControls.types'

export const restMovedControls: RestMovedControls = () => () => {}
