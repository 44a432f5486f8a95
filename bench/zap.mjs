// How long a channel change takes from the call to the first picture, beside a bare page with the same script player.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {fail, median, startBackend} from './measure.mjs'
import {openBundledPage} from './openBundledPage.mjs'

const blocks = 10
const zapsPerBlock = 2

const {origin, stop} = await startBackend()
const browser = await chromium.launch({executablePath: findChromium()})
try {
  const context = await browser.newContext()
  const pages = {
    own: await openBundledPage(context, origin, 'bench/playbackPage.tsx'),
    bare: await openBundledPage(context, origin, 'bench/bareHlsPage.ts'),
  }
  const times = {own: [], bare: []}
  for (let block = 0; block < blocks; block++) {
    // Taking turns evens out what else the machine does.
    for (const name of block % 2 ? ['own', 'bare'] : ['bare', 'own']) {
      const page = pages[name]
      await page.bringToFront()
      await page.waitForFunction(() => window.play)
      await measureZap(page, 80 + block)
      for (let zap = 0; zap < zapsPerBlock; zap++) {
        times[name].push(await measureZap(page, 1 + block * zapsPerBlock + zap))
      }
      await page.evaluate(() => window.play(''))
    }
  }
  const own = median(times.own)
  const bare = median(times.bare)
  console.log(`Channel change to first picture, median of ${times.own.length}`)
  console.log(
    `  playback controller ${own.toFixed(0)} ms, bare page ${bare.toFixed(0)} ms: ${(own / bare).toFixed(2)} times`,
  )
  if (own > bare * 1.25) fail('More than 1.25 times the bare page.')
} finally {
  await browser.close()
  stop()
}

async function measureZap(page, channel) {
  const url = `${origin}/tv/canal-${String(channel).padStart(3, '0')}.m3u8`
  const elapsedMs = await page.evaluate(async address => {
    const start = performance.now()
    window.play(address)
    return new Promise(resolve => {
      // Media events don't bubble, but they are captured on their way down. The later "loadeddata" may come after the
      // first picture, and the next one is 83 ms away.
      const onOpen = ({target}) => {
        document.removeEventListener('loadedmetadata', onOpen, true)
        target.requestVideoFrameCallback((_, {presentationTime}) => resolve(presentationTime - start))
      }
      document.addEventListener('loadedmetadata', onOpen, true)
    })
  }, url)
  await page.waitForTimeout(1000)
  return elapsedMs
}
