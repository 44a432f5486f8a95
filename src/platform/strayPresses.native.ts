import type {StopStrayPresses} from './strayPresses.types'

export const stopStrayPresses: StopStrayPresses = () => {}
