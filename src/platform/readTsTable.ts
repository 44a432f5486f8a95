export const TS_PACKET = 188
const SYNC = 0x47
const CHANNEL_TABLE = 0x02
/** Tells which packets bring the tables. */
const TABLE_LIST_PID = 0

/** Where the first packet begins, and how far apart they stand. */
type TsPackets = {first: number; step: number}

/** One picture, sound or other stream of a channel, and where in the data its type stands. */
export type TsStream = {type: number; pid: number; typeAt: number}

const readNumber = (high: number, low: number) => (high << 8) | low

export const readPid = (bytes: Uint8Array, at: number) => readNumber(bytes[at + 1], bytes[at + 2]) & 0x1fff

/** What a packet brings; empty when it only keeps the time. */
export function readPayload(bytes: Uint8Array, at: number): Uint8Array {
  const [, , , flags, skipped] = bytes.subarray(at, at + 5)
  const from = flags & 0x10 ? at + 4 + (flags & 0x20 ? 1 + skipped : 0) : at + TS_PACKET
  return bytes.subarray(from, at + TS_PACKET)
}

const isBeginning = (bytes: Uint8Array, at: number) => (bytes[at + 1] & 0x40) !== 0

/** Packets stand close together, or with a time before or a check sum behind each. Undefined for what is no MPEG-TS. */
export function findTsPackets(bytes: Uint8Array): TsPackets | undefined {
  for (const step of [188, 192, 204]) {
    for (let first = 0; first < step; first++) {
      if ([0, 1, 2].every(packet => bytes[first + packet * step] === SYNC)) return {first, step}
    }
  }
}

/** The table of a channel's streams. A long one is spread over packets, between which others stand. */
export function readTsTable(bytes: Uint8Array, {first, step}: TsPackets) {
  let tablePid = -1
  /** Where the table's bytes stand. */
  let places: number[] = []
  // Until then the player passes over every table.
  let hasList = false
  for (let at = first; at + TS_PACKET <= bytes.length; at += step) {
    const payload = readPayload(bytes, at)
    const start = isBeginning(bytes, at) ? 1 + payload[0] : 0
    hasList ||= start > 0 && readPid(bytes, at) === TABLE_LIST_PID
    if (!hasList) continue
    if (start > 0 && payload[start] === CHANNEL_TABLE) {
      tablePid = readPid(bytes, at)
      places = []
    } else if (start > 0 || readPid(bytes, at) !== tablePid) continue

    const payloadAt = at + TS_PACKET - payload.length
    for (let index = start; index < payload.length; index++) places.push(payloadAt + index)
    const streams = listStreams(bytes, places)
    if (streams) return {pid: tablePid, streams, nextAt: at + step}
  }
}

/** Undefined while the table isn't whole. */
function listStreams(bytes: Uint8Array, places: number[]): TsStream[] | undefined {
  const read = (index: number) => readNumber(bytes[places[index]], bytes[places[index + 1]])
  const length = 3 + (read(1) & 0xfff)
  if (places.length < length) return
  const streams: TsStream[] = []
  for (let index = 12 + (read(10) & 0xfff); index < length - 4; index += 5 + (read(index + 3) & 0xfff)) {
    streams.push({type: bytes[places[index]], pid: read(index + 1) & 0x1fff, typeAt: places[index]})
  }
  return streams
}

/** Who has sent something by now, and how many seconds of the channel that makes. */
export function readTsProgress(bytes: Uint8Array, {first, step}: TsPackets) {
  const came = new Set<number>()
  const beganAt = new Map<number, number>()
  let seconds = 0
  for (let at = first; at + TS_PACKET <= bytes.length; at += step) {
    const payload = readPayload(bytes, at)
    if (payload.length === 0) continue
    const pid = readPid(bytes, at)
    came.add(pid)
    const time = isBeginning(bytes, at) ? readTime(payload) : undefined
    if (time === undefined) continue
    if (!beganAt.has(pid)) beganAt.set(pid, time)
    seconds = Math.max(seconds, Math.abs(time - (beganAt.get(pid) ?? time)))
  }
  return {came, seconds}
}

/** To a third of a second. Undefined for what is no picture or sound. */
function readTime(payload: Uint8Array): number | undefined {
  const hasTime = payload[0] === 0 && payload[1] === 0 && payload[2] === 1 && (payload[7] & 0x80) !== 0
  if (!hasTime) return
  return ((payload[9] & 0x0e) * 2 ** 29 + payload[10] * 2 ** 22 + (payload[11] & 0xfe) * 2 ** 14) / 90_000
}
