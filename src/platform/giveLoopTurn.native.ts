import type {GiveLoopTurn} from './giveLoopTurn.types'
import {readUptime} from './readUptime'

const WORK_MS = 12
let turnAt = 0

/**
 * Android runs what is due only with its next picture: with a turn after every few lines a long list waits for thousands
 * of pictures. So there is one after work for most of a picture's time.
 */
export const giveLoopTurn: GiveLoopTurn = async () => {
  if (readUptime() - turnAt < WORK_MS) return
  await new Promise(resolve => setTimeout(resolve, 0))
  turnAt = readUptime()
}
