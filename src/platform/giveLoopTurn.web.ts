import type {GiveLoopTurn} from './giveLoopTurn.types'

const waiting: (() => void)[] = []
let port: MessagePort | undefined

/** Browsers hold nested timers back for 4 ms each; messages they don't. */
export const giveLoopTurn: GiveLoopTurn = () =>
  new Promise(resolve => {
    if (typeof MessageChannel === 'undefined') {
      setTimeout(resolve, 0)
      return
    }
    port ??= openPort()
    waiting.push(resolve)
    port.postMessage(null)
  })

function openPort() {
  const {port1, port2} = new MessageChannel()
  port1.onmessage = () => waiting.shift()?.()
  return port2
}
