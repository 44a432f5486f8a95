import {crc32, deflateSync} from 'node:zlib'

const shapes = {poster: [240, 360], wide: [480, 270], logo: [160, 160]} as const

export type PictureShape = keyof typeof shapes

/** A PNG with a colour gradient made from the name. */
export function drawPicture(name: string, shape: PictureShape): Buffer {
  const [width, height] = shapes[shape]
  const hue = crc32(name) % 360
  const from = toRgb(hue, 0.62)
  const to = toRgb((hue + 50) % 360, 0.22)

  const rows = Buffer.alloc((width * 3 + 1) * height)
  let at = 0
  for (let y = 0; y < height; y++) {
    at++
    for (let x = 0; x < width; x++) {
      const share = (x / width + (2 * y) / height) / 3
      for (let colour = 0; colour < 3; colour++) {
        rows[at++] = from[colour] + (to[colour] - from[colour]) * share
      }
    }
  }

  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, 2], 8)
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

function toRgb(hue: number, light: number) {
  const saturation = 0.55
  return [0, 8, 4].map(offset => {
    const turn = (offset + hue / 30) % 12
    const share =
      light - saturation * Math.min(light, 1 - light) * Math.max(-1, Math.min(turn - 3, 9 - turn, 1))
    return Math.round(share * 255)
  })
}

function chunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type), data])
  const framed = Buffer.alloc(body.length + 8)
  framed.writeUInt32BE(data.length, 0)
  body.copy(framed, 4)
  framed.writeUInt32BE(crc32(body), body.length + 4)
  return framed
}
