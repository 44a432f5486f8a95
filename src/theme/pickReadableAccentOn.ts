import {readRgb} from './toColor'

/** What signs and large letters need; full white on full black has 21. */
const READABLE_CONTRAST = 3
const STEPS = 20

/** The accent itself where it can be read on the ground, else its nearest darker or lighter shade that can. */
export function pickReadableAccentOn(ground: string, accent: string): string {
  const groundLight = readLight(readRgb(ground))
  const end = readContrast(groundLight, 1) > readContrast(groundLight, 0) ? 255 : 0
  const channels = readRgb(accent)
  for (let step = 0; step <= STEPS; step++) {
    const shade = channels.map(channel => Math.round(channel + ((end - channel) * step) / STEPS))
    if (readContrast(groundLight, readLight(shade)) < READABLE_CONTRAST) continue
    return step === 0 ? accent : `#${shade.map(channel => channel.toString(16).padStart(2, '0')).join('')}`
  }
  return accent
}

/** How much light a screen gives for the colour, from 0 to 1: its channels don't grow evenly. */
function readLight(channels: number[]) {
  const [red, green, blue] = channels.map(channel => (channel / 255) ** 2.2)
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

const readContrast = (a: number, b: number) => (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05)
