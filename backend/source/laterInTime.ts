/** A clip of MPEG-TS packets with its clocks (PCR, PTS, DTS) moved on. */
export function laterInTime(clip: Buffer, seconds: number): Buffer {
  const ts = Buffer.from(clip)
  const later = (clock: number) => (clock + seconds * 90_000) % 2 ** 33

  const moveStamp = (at: number) => {
    const low = (ts[at + 1] << 22) | ((ts[at + 2] >> 1) << 15) | (ts[at + 3] << 7) | (ts[at + 4] >> 1)
    const clock = later(((ts[at] >> 1) & 7) * 2 ** 30 + low)
    const rest = clock % 2 ** 30
    ts[at] = (ts[at] & 0xf1) | (Math.floor(clock / 2 ** 30) << 1)
    ts.set([rest >> 22, ((rest >> 14) & 0xfe) | 1, rest >> 7, (rest << 1) | 1], at + 1)
  }

  for (let packet = 0; packet < ts.length; packet += 188) {
    let at = packet + 4
    const has = ts[packet + 3] >> 4
    if (has & 2) {
      if (ts[at] > 0 && ts[at + 1] & 0x10) {
        const pcr = later(ts.readUInt32BE(at + 2) * 2 + (ts[at + 6] >> 7))
        ts.writeUInt32BE(Math.floor(pcr / 2), at + 2)
        ts[at + 6] = (ts[at + 6] & 0x7f) | ((pcr % 2) << 7)
      }
      at += 1 + ts[at]
    }
    const startsMedia =
      ts[packet + 1] & 0x40 && ts.readUIntBE(at, 3) === 1 && ts[at + 3] >= 0xc0 && ts[at + 3] < 0xf0
    if (has & 1 && startsMedia) {
      if (ts[at + 7] & 0x80) moveStamp(at + 9)
      if (ts[at + 7] & 0x40) moveStamp(at + 14)
    }
  }
  return ts
}
