import type {GiveLoopTurn} from './giveLoopTurn.types'

const WORK_MS = 12
let turnAt = 0

/**
 * Android runs what is due only with the next picture, 60 times a second: a turn after every few lines would make a list
 * wait for a thousand pictures. So a turn comes when there was work for most of one.
 */
export const giveLoopTurn: GiveLoopTurn = async () => {
  const workedMs = Date.now() - turnAt
  // The clock may be set back.
  if (workedMs >= 0 && workedMs < WORK_MS) return
  await new Promise(resolve => setTimeout(resolve, 0))
  turnAt = Date.now()
}
