// How soon films and series open among 50,000 entries, how soon their search answers a key, and how many frames a
// second they draw while the remote moves and the page scrolls.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {
  countFrames,
  fail,
  findWebApp,
  measureOpening,
  measureWork,
  median,
  pressKeys,
  startBackend,
} from './measure.mjs'

/**
 * The first opening follows openHome, the other four a return through goHome; the medians are
 * taken over all five.
 */
const openings = 5
/**
 * The name in `search` is handed to measureOpening as `free` and is also the button that
 * measureKeys clicks. The 12 characters of `words`, spaces included, make 12 key presses.
 */
const sections = [
  {section: 'Películas', search: 'Buscar película', words: 'noche de mar'},
  {section: 'Series', search: 'Buscar serie', words: 'noche de mar'},
]
const {origin, stop} = await startBackend(await findWebApp())
const browser = await chromium.launch({executablePath: findChromium()})
try {
  for (const [name, isTv] of [
    ['desktop', false],
    ['television', true],
  ]) {
    const page = await openHome(isTv)
    for (const {section, search, words} of sections) {
      const at = `${name}, ${section}`
      const times = []
      for (let opening = 0; opening < openings; opening++) {
        if (opening > 0) await goHome(page)
        times.push(
          await measureWork(page, () => measureOpening(page, section, {drawn: 'Todas', free: search})),
        )
        // Waited outside the measured call, so this second counts in none of the times.
        await page.waitForTimeout(1000)
      }
      // Each median is taken on its own, so the three numbers printed together may come from
      // different openings.
      const drawn = median(times.map(time => time.drawn))
      const free = median(times.map(time => time.free))
      const work = median(times.map(time => time.workMs))
      console.log(
        `${at}: drawn ${drawn.toFixed(0)} ms after the press with ${work.toFixed(0)} ms of work, the splash over it gone after ${free.toFixed(0)} ms`,
      )
      if (drawn > 500) fail('More than 500 ms.')

      // First the CPU's throttling rate, then the fewest frames per second that pass: 50 at full
      // speed, 25 at rate 4.
      for (const [slowness, least] of [
        [1, 50],
        [4, 25],
      ]) {
        await slowDown(page, slowness)
        const {fps, longestMs} = await countFrames(page, () => (isTv ? moveAbout(page) : scroll(page)))
        const doing = isTv ? 'moving the focus' : 'scrolling'
        console.log(
          `${at}, ${doing}${slowness > 1 ? `, ${slowness} times slower` : ''}: ${fps.toFixed(0)} frames per second, the longest ${longestMs.toFixed(0)} ms`,
        )
        if (fps < least) fail(`Fewer than ${least}.`)
      }
      await slowDown(page, 1)

      const answers = await measureKeys(page, search, words)
      // Only the median is held against the limit: a single slow key is printed but fails nothing.
      const answer = median(answers)
      console.log(
        `${at}: a key in the search answers after ${answer.toFixed(0)} ms, the slowest after ${Math.max(...answers).toFixed(0)} ms`,
      )
      if (answer > 50) fail('More than 50 ms.')
      // The next section's first opening doesn't go home by itself, so the page has to be left
      // there.
      await goHome(page)
    }
    await page.context().close()
  }
} finally {
  await browser.close()
  stop()
}

async function openHome(isTv) {
  const viewport = isTv ? {width: 1920, height: 1080} : {width: 1280, height: 720}
  const context = await browser.newContext({viewport})
  // An init script runs before the page's own scripts, so the flag is stored by the time the app
  // starts.
  if (isTv) await context.addInitScript(() => localStorage.setItem('tovix_force_tv', '1'))
  const page = await context.newPage()
  await page.goto(`${origin}/grande`)
  await page.getByRole('button', {name: 'Películas', exact: true}).first().waitFor({timeout: 120_000})
  await page.getByText('Cargando').waitFor({state: 'detached'})
  await page.waitForTimeout(4000)
  return page
}

async function goHome(page) {
  await page.getByRole('button', {name: 'Inicio', exact: true}).click()
  await page.waitForTimeout(700)
}

async function slowDown(page, rate) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', {rate})
  await devtools.detach()
}

async function moveAbout(page) {
  await page.getByRole('button', {name: 'Todas', exact: true}).focus()
  await pressKeys(page, 'ArrowRight', 'ArrowUp', 'ArrowDown', 'ArrowLeft')
}

/**
 * The wheel acts on what lies under the pointer, so that is placed first. 25 turns of 60 pixels
 * ask for 1500 down, the next 25 for the same way back, and the pauses alone take 1.5 seconds.
 */
async function scroll(page) {
  await page.mouse.move(640, 500)
  for (const step of [60, -60]) {
    for (let turn = 0; turn < 25; turn++) {
      await page.mouse.wheel(0, step)
      await page.waitForTimeout(30)
    }
  }
}

/** From each key's press to the frame that shows what it did, as the browser counts it. */
async function measureKeys(page, search, words) {
  await page.getByRole('button', {name: search, exact: true}).click()
  await page.getByPlaceholder('Buscar cualquier título…').focus()
  await page.waitForTimeout(700)
  await page.evaluate(() => {
    // One key press brings several events with the same interactionId, such as keydown and keyup.
    // The map keeps the longest of them: 24 ms and then 40 ms leave 40. It hangs on the window
    // because the later evaluate has to find it.
    window.keyTimes = new Map()
    const note = list => {
      for (const {interactionId, duration} of list.getEntries()) {
        if (interactionId) {
          window.keyTimes.set(interactionId, Math.max(duration, window.keyTimes.get(interactionId) ?? 0))
        }
      }
    }
    new PerformanceObserver(note).observe({type: 'event', durationThreshold: 16})
  })
  // The pause lets one letter be answered before the next is pressed.
  for (const letter of words) {
    await page.keyboard.press(letter === ' ' ? 'Space' : letter)
    await page.waitForTimeout(200)
  }
  const answers = await page.evaluate(() => [...window.keyTimes.values()])
  // The browser leaves out what took less than a frame.
  while (answers.length < words.length) answers.push(16)
  await page.getByRole('button', {name: 'Volver al catálogo', exact: true}).click()
  await page.waitForTimeout(300)
  return answers
}
