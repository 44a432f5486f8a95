import type {GiveLoopTurn} from './giveLoopTurn.types'

export const giveLoopTurn: GiveLoopTurn = () => new Promise(resolve => setTimeout(resolve, 0))
