import {crc32, deflateSync} from 'node:zlib'

const shapes = {poster: [240, 360], wide: [480, 270], logo: [160, 160]} as const

export type PictureShape = keyof typeof shapes
type Colour = number[]

const mix = (from: Colour, to: Colour, share: number) =>
  from.map((part, index) => part + (to[index] - part) * share)

const drawn = new Map<string, Buffer>()

export function getPicture(name: string, shape: PictureShape): Buffer {
  const key = `${shape} ${name}`
  const known = drawn.get(key)
  if (known) return known
  const picture = drawPicture(name, shape)
  if (drawn.size > 5000) drawn.clear()
  drawn.set(key, picture)
  return picture
}

/** A PNG made from the name: hills under a low sun, or for a logo two overlapping discs. */
function drawPicture(name: string, shape: PictureShape): Buffer {
  const [width, height] = shapes[shape]
  const colourAt = shape === 'logo' ? makeDiscs(name) : makeHills(name, width / height)

  // Each row holds the difference to the one above, which packs better.
  const stride = width * 3 + 1
  const rows = Buffer.alloc(stride * height)
  let above = new Uint8Array(stride)
  for (let y = 0; y < height; y++) {
    const row = new Uint8Array(stride)
    for (let x = 0; x < width; x++) {
      const colour = colourAt(x / width, y / height)
      for (let part = 0; part < 3; part++) row[x * 3 + part] = colour[part]
    }
    for (let at = 0; at < stride - 1; at++) rows[y * stride + 1 + at] = row[at] - above[at]
    rows[y * stride] = 2
    above = row
  }

  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, 2], 8)
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    makeChunk('IHDR', header),
    makeChunk('IDAT', deflateSync(rows)),
    makeChunk('IEND', Buffer.alloc(0)),
  ])
}

/** Numbers from 0 to 1 that belong to the name. */
const traitsOf = (name: string) => [1, 2, 3, 4].map(turn => (crc32(`${turn} ${name}`) % 1000) / 1000)

function makeHills(name: string, ratio: number) {
  const [hue, place, phase, turn] = traitsOf(name)
  const sky = [toRgb(hue * 360, 0.24), toRgb((hue * 360 + 30 + turn * 40) % 360, 0.66)]
  const ground = toRgb(hue * 360, 0.07)
  const sun = {x: 0.25 + place * 0.5, y: 0.42, size: 0.13}

  const colours = [1, 2, 3].map(ridge => mix(sky[1], ground, 0.35 + ridge * 0.2))
  const sunColour = mix(sky[1], [255, 255, 255], 0.55)
  const ridgesAt = remember((x: number) =>
    [0.62, 0.74, 0.86].map((level, index) => {
      return (
        level +
        0.05 * Math.sin((x * (2 + index) + phase * 9 + index) * 3) +
        0.02 * Math.sin(x * 17 + index * 5)
      )
    }),
  )
  const skyAt = remember((y: number) => mix(sky[0], sky[1], y / 0.7))

  return (x: number, y: number) => {
    const ridge = ridgesAt(x).findLastIndex(top => y > top)
    if (ridge >= 0) return colours[ridge]
    const isSun = Math.hypot((x - sun.x) * ratio, y - sun.y) < sun.size * Math.min(1, ratio)
    return isSun ? sunColour : skyAt(y)
  }
}

function remember<Value>(make: (at: number) => Value) {
  const made = new Map<number, Value>()
  return (at: number) => {
    const value = made.get(at) ?? make(at)
    made.set(at, value)
    return value
  }
}

function makeDiscs(name: string) {
  const [hue, turn, , size] = traitsOf(name)
  const ground = toRgb(hue * 360, 0.3)
  const front = toRgb((hue * 360 + 40) % 360, 0.72)
  const angle = turn * 2 * Math.PI
  const [dx, dy] = [Math.cos(angle) * 0.13, Math.sin(angle) * 0.13]
  const radius = 0.2 + size * 0.06

  const colours = [0, 0.55, 1].map(share => mix(ground, front, share))
  return (x: number, y: number) => {
    const discs = [-1, 1].filter(side => Math.hypot(x - 0.5 - side * dx, y - 0.5 - side * dy) < radius).length
    return colours[discs]
  }
}

function toRgb(hue: number, light: number): Colour {
  const saturation = 0.55
  return [0, 8, 4].map(offset => {
    const turn = (offset + hue / 30) % 12
    const share =
      light - saturation * Math.min(light, 1 - light) * Math.max(-1, Math.min(turn - 3, 9 - turn, 1))
    return Math.round(share * 255)
  })
}

function makeChunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type), data])
  const framed = Buffer.alloc(body.length + 8)
  framed.writeUInt32BE(data.length, 0)
  body.copy(framed, 4)
  framed.writeUInt32BE(crc32(body), body.length + 4)
  return framed
}
