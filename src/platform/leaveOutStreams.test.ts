import {leaveOutStreams} from './leaveOutStreams'

const [TABLE, PICTURE, SOUND, OTHER_SOUND] = [0x100, 0x101, 0x102, 0x103]
const [H264, AAC, DOLBY] = [0x1b, 0x0f, 0x81]

type Named = [type: number, pid: number][]

function makePacket(pid: number, payload: number[], begins = true) {
  const packet = Array(188).fill(0xff)
  packet.splice(0, 4, 0x47, (begins ? 0x40 : 0) | (pid >> 8), pid & 0xff, 0x10)
  packet.splice(4, payload.length, ...payload)
  return packet
}

/** The list of tables and the table of a channel, after so many bytes about its provider. */
function makeTable(named: Named, noteLength = 0) {
  const streams = named.flatMap(([type, pid]) => [type, 0xe0 | (pid >> 8), pid & 0xff, 0xf0, 0])
  const rest = [0, 1, 0xc1, 0, 0, 0xe1, 0, 0xf0, noteLength, ...Array(noteLength).fill(0x55), ...streams]
  const section = [0, 2, 0xb0, rest.length + 4, ...rest, 0, 0, 0, 0]
  const pieces = [makePacket(0, [0, 0]), makePacket(TABLE, section.slice(0, 184))]
  if (section.length > 184) pieces.push(makePacket(TABLE, section.slice(184), false))
  return pieces
}

/** A picture or sound that begins at this second. */
const makeFrame = (pid: number, second: number) => {
  const time = second * 90_000
  const stamp = [0x21 | ((time >> 29) & 0x0e), time >> 22, (time >> 14) | 1, time >> 7, (time << 1) | 1]
  return makePacket(pid, [0, 0, 1, 0xe0, 0, 0, 0x80, 0x80, 5, ...stamp.map(byte => byte & 0xff)])
}

/** The table comes anew each second, as it does in a real channel. */
const makeChannel = (named: Named, sent: number[], noteLength: number) =>
  [0, 1, 2, 3].flatMap(second => [
    ...makeTable(named, noteLength),
    ...sent.map(pid => makeFrame(pid, second)),
  ])

/** What the player is to get: the table once, without these streams. */
function leaveOut(pids: number[], packets: number[][], named: Named, noteLength: number) {
  if (pids.length === 0) return packets
  const table = makeTable(
    named.map(([type, pid]) => [pids.includes(pid) ? 0 : type, pid]),
    noteLength,
  )
  const isTable = ([, high, low]: number[]) => (((high & 0x1f) << 8) | low) === TABLE
  return packets.map(
    (packet, at) => table[at] ?? (isTable(packet) ? [0x47, 0x1f, 0xff, ...packet.slice(3)] : packet),
  )
}

/** In parts as a network has them. */
function pass(bytes: number[], canPlay: boolean, onReturn = () => {}) {
  const passOn = leaveOutStreams(onReturn, () => canPlay)
  const passed: number[] = []
  for (let at = 0; at < bytes.length; at += 500)
    passed.push(...passOn(new Uint8Array(bytes.slice(at, at + 500))))
  return passed
}

const television: Named = [
  [H264, PICTURE],
  [DOLBY, SOUND],
]
const twoSounds: Named = [...television, [AAC, OTHER_SOUND]]
const dolbyBeside: Named = [
  [H264, PICTURE],
  [AAC, OTHER_SOUND],
  [DOLBY, SOUND],
]
const station: Named = [[DOLBY, SOUND]]

test.each<[string, Named, number[], boolean, number[]]>([
  ['a channel that the browser can play', television, [PICTURE, SOUND], true, []],
  ['a sound that it can’t decode', television, [PICTURE, SOUND], false, [SOUND]],
  ['the first of two sounds', twoSounds, [PICTURE, SOUND, OTHER_SOUND], false, [SOUND]],
  [
    'a second sound that it can’t decode: nobody takes it',
    dolbyBeside,
    [PICTURE, SOUND, OTHER_SOUND],
    false,
    [],
  ],
  ['the second, behind one that never comes', dolbyBeside, [PICTURE, SOUND], false, [SOUND, OTHER_SOUND]],
  ['a sound that never comes', television, [PICTURE], true, [SOUND]],
  ['the first of two, which never comes', twoSounds, [PICTURE, OTHER_SOUND], true, [SOUND]],
  ['a station’s picture that never comes', television, [SOUND], true, [PICTURE]],
  ['a station whose only sound can’t be decoded: it must fail', station, [SOUND], false, []],
])('%s', (_, named, sent, canPlay, leftOut) => {
  for (const noteLength of [0, 180]) {
    const packets = makeChannel(named, sent, noteLength)
    const expected = leaveOut(leftOut, packets, named, noteLength)
    expect(pass(packets.flat(), canPlay)).toEqual(expected.flat())
  }
})

test.each<[string, (packets: number[][]) => number[]]>([
  ['begin in the middle of one', packets => [...Array(88).fill(1), ...packets.flat()]],
  ['have a time before them', packets => packets.flatMap(packet => [1, 1, 1, 1, ...packet])],
  [
    'come after a table whose list is yet to come',
    packets => [makeTable(television)[1], ...Array(9).fill(makeFrame(PICTURE, 0)), ...packets].flat(),
  ],
  ['come after the rest of a table', packets => [makeTable(television, 180)[2], ...packets].flat()],
  ['have a check sum behind them', packets => packets.flatMap(packet => [...packet, ...Array(16).fill(1)])],
])('packets that %s', (_, send) => {
  const packets = makeChannel(television, [PICTURE, SOUND], 0)
  const expected = leaveOut([SOUND], packets, television, 0)
  expect(pass(send(packets), false)).toEqual(send(expected))
})

test('what is no such stream arrives as it was sent', () => {
  const bytes = Array(3000).fill(7)
  expect(pass(bytes, false)).toEqual(bytes)
})

test('a sound that comes after all is told once', () => {
  const onReturn = jest.fn()
  const silent = makeChannel(television, [PICTURE], 0)
  pass([...silent, ...makeChannel(television, [PICTURE, SOUND], 0)].flat(), true, onReturn)
  expect(onReturn).toHaveBeenCalledTimes(1)
})

test.each([
  ['is off the air', makeTable(television)],
  ['never lists its tables', makeTable(television).slice(1)],
])('a channel that %s is not kept in memory without end', (_, table) => {
  const passOn = leaveOutStreams(() => {})
  const empty = makePacket(0x1fff, [])
  const part = new Uint8Array([...table.flat(), ...Array(5000).fill(empty).flat()])
  const sent = Array.from({length: 10}, () => passOn(part).length)
  expect(sent.reduce((sum, length) => sum + length)).toBe(10 * part.length)
})
