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
/** A channel that is off the air sends its table and empty packets without end. */
const MOST_KEPT_BYTES = 6_000_000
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
  /** What `kept` is joined from at the next look, which goes through all of it. */
  let parts: Bytes[] = []
  let bytesUntilLook = 0

  const meetChannel = () => {
    bytesUntilLook = kept.length > 100_000 ? kept.length / 10 : 0
    const packets = findTsPackets(kept)
    isAsItCame = kept.length > (packets ? MOST_KEPT_BYTES : 1000)
    if (!packets || isAsItCame) return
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
    parts.push(part)
    bytesUntilLook -= part.length
    if (!channel && bytesUntilLook > 0) return new Uint8Array()
    kept = join(parts)
    parts = [kept]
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
    parts = [kept.slice(next)]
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
  const late = isWhole ? [] : kinds.flat().filter(stream => !hasCome(stream))
  const taken = streams.find(stream => sounds.includes(stream.type) && !late.includes(stream))
  // A station that has no other sound must fail, so that its next address gets its turn.
  const mute = taken && isMute(taken) && shown.some(hasCome) ? streams.filter(isMute) : []
  return {leftOut: [...mute, ...late], missing: kinds.filter(kind => !kind.some(hasCome)).flat()}
}

function join(parts: Bytes[]): Bytes {
  if (parts.length === 1) return parts[0]
  const all = new Uint8Array(parts.reduce((sum, {length}) => sum + length, 0))
  let at = 0
  for (const part of parts) {
    all.set(part, at)
    at += part.length
  }
  return all
}
