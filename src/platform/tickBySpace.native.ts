import type {TickBySpace} from './tickBySpace.types'

export const tickBySpace: TickBySpace = () => () => {}
