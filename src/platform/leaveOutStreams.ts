import {canDecodeSound} from './canDecodeSound'
import {
  findTsPackets,
  readPayload,
  readPid,
  readTsProgress,
  readTsTable,
  TS_PACKET,
  type TsStream,
} from './readTsTable'

type Bytes = Uint8Array<ArrayBuffer>

const LONGEST_WAIT_SEC = 2
const NO_STREAM = 0x1fff

const pictures = [0x1b, 0x24]
const sounds = [0x03, 0x04, 0x0f, 0x11, 0x81, 0x87]
const dolby = new Map([
  [0x81, 'ac-3'],
  [0x87, 'ec-3'],
])

/**
 * The script player shows nothing before the picture and the sound that a channel's table names have come, and gives
 * up the picture for a sound that the browser can't decode. So such streams leave the table. Takes what arrives,
 * answers what may be passed on by now. `onReturn`: the missing picture or sound has come after all.
 */
export function leaveOutStreams(onReturn: () => void, canPlay = canDecodeSound): (part: Bytes) => Bytes {
  let kept: Bytes = new Uint8Array()
  let isAsItCame = false
  let channel: {tablePid: number; missing: number[]; step: number} | undefined
  /** Where the next packet begins in what is kept. */
  let next = 0

  const meetChannel = () => {
    const packets = findTsPackets(kept)
    if (!packets) {
      isAsItCame = kept.length > 1000
      return
    }
    const table = readTsTable(kept, packets)
    if (!table) return
    const judgement = judge(table.streams, readTsProgress(kept, packets), canPlay)
    if (!judgement) return
    const {leftOut, missing} = judgement
    isAsItCame = leftOut.length === 0
    for (const {typeAt} of leftOut) kept[typeAt] = 0
    channel = {tablePid: table.pid, missing: missing.map(({pid}) => pid), step: packets.step}
    next = table.nextAt
  }

  return part => {
    if (isAsItCame) return part
    kept = join(kept, part)
    if (!channel) meetChannel()
    if (isAsItCame) return kept
    if (!channel) return new Uint8Array()

    const {tablePid, missing, step} = channel
    for (; next + TS_PACKET <= kept.length; next += step) {
      const pid = readPid(kept, next)
      // The player has its table.
      if (pid === tablePid) kept.set([NO_STREAM >> 8, NO_STREAM & 0xff], next + 1)
      if (missing.includes(pid) && readPayload(kept, next).length > 0) {
        missing.length = 0
        onReturn()
      }
    }
    const passed = kept.slice(0, next)
    kept = kept.slice(next)
    next -= passed.length
    return passed
  }
}

/** Undefined while more of the channel must tell. */
function judge(
  streams: TsStream[],
  {came, seconds}: ReturnType<typeof readTsProgress>,
  canPlay: (codec: string) => boolean,
) {
  const isMute = ({type}: TsStream) => dolby.has(type) && !canPlay(dolby.get(type) ?? '')
  const hasCome = ({pid}: TsStream) => came.has(pid)
  const shown = streams.filter(({type}) => pictures.includes(type))
  const heard = streams.filter(stream => sounds.includes(stream.type) && !isMute(stream))
  const kinds = [shown, heard]
  // The player takes the first of each.
  const isWhole = kinds.every(([first]) => !first || hasCome(first))
  if (!isWhole && seconds < LONGEST_WAIT_SEC) return
  // A station that has no other sound must fail, so that its next address gets its turn.
  const mute = shown.some(hasCome) ? streams.filter(isMute) : []
  const late = isWhole ? [] : kinds.flat().filter(stream => !hasCome(stream))
  return {leftOut: [...mute, ...late], missing: kinds.filter(kind => !kind.some(hasCome)).flat()}
}

function join(first: Bytes, second: Bytes): Bytes {
  if (first.length === 0) return second
  const both = new Uint8Array(first.length + second.length)
  both.set(first)
  both.set(second, first.length)
  return both
}
