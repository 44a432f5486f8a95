// A viewer's list of 60,000 entries in Latin-1 on a slow television, beside the browser's own decoder, which is told
// what it reads.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {median, startBackend, tell} from './measure.mjs'
import {openBundledPage} from './openBundledPage.mjs'

/**
 * The processor is throttled to a sixth of its speed; what `tell` compares with its limits are the
 * throttled times, not this machine's own.
 */
const SLOWDOWN = 6
const ROUNDS = 9

const {origin, stop} = await startBackend()
const browser = await chromium.launch({executablePath: findChromium()})
try {
  const page = await openBundledPage(await browser.newContext(), origin, 'bench/decodingPage.ts')
  // The page's script makes its list before it sets this function, so the wait also keeps that
  // work out of the slowed part.
  await page.waitForFunction(() => window.measureDecoding)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', {rate: SLOWDOWN})
  const rounds = []
  // With 9 rounds the median is the fifth of the sorted times, so a single disturbed round cannot
  // decide the result.
  for (let round = 0; round < ROUNDS; round++)
    rounds.push(await page.evaluate(() => window.measureDecoding()))
  // Each median is taken by itself, so the three may come from different rounds.
  const [own, platform, longest] = ['own', 'platform', 'longest'].map(name =>
    median(rounds.map(times => times[name])),
  )
  tell(
    'a list in Latin-1 is decoded in',
    own,
    1000,
    `(${(own / platform).toFixed(1)} times the browser's own)`,
  )
  tell('its longest piece takes', longest, 50)
} finally {
  await browser.close()
  stop()
}
