import type {StopStrayMarks, StopStrayPresses} from './strayPresses.types'

export const stopStrayPresses: StopStrayPresses = () => () => {}
export const stopStrayMarks: StopStrayMarks = () => () => {}
