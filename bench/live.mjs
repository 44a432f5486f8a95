// How soon Live TV opens with 10,000 channels, and how many frames a second it draws while the remote moves.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {countFrames, fail, findWebApp, measureOpening, median, pressKeys, startBackend} from './measure.mjs'

const channelCount = 10_000
const openings = 7
/**
 * The backend serves the web app itself, so pages and their GraphQL requests share one origin.
 */
const {origin, stop} = await startBackend(await findWebApp())
const browser = await chromium.launch({executablePath: findChromium()})
try {
  for (const [name, isTv] of [
    ['desktop', false],
    ['television', true],
  ]) {
    // A context of its own keeps the television flag in localStorage away from the desktop's run.
    const page = await openHome(isTv)
    const times = []
    // `openLive` ends on the home again, where the next opening starts.
    for (let opening = 0; opening < openings; opening++) times.push(await openLive(page))
    const drawn = median(times.map(time => time.drawn))
    const free = median(times.map(time => time.free))
    console.log(
      `${name}: channels drawn ${drawn.toFixed(0)} ms after the press, the splash over them gone after ${free.toFixed(0)} ms`,
    )
    // A miss sets the exit code, and the run goes on.
    if (drawn > 500) fail('More than 500 ms.')
    if (isTv) {
      await page.getByRole('button', {name: 'TV en vivo', exact: true}).first().click()
      for (const key of ['ArrowRight', 'ArrowDown', 'ArrowUp']) {
        // The section gets time to settle after its opening or the last key, so that this work is
        // not counted among the frames.
        await page.waitForTimeout(1500)
        const {fps, longestMs} = await countFrames(page, () => pressKeys(page, key))
        console.log(
          `${name}, ${key}: ${fps.toFixed(0)} frames per second, the longest ${longestMs.toFixed(0)} ms`,
        )
        if (fps < 50) fail('Fewer than 50.')
      }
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
  // Runs before the page's own scripts, so the flag is there when they first read it.
  if (isTv) await context.addInitScript(() => localStorage.setItem('tovix_force_tv', '1'))
  await context.route('**/graphql', async route => {
    const answer = await route.fetch()
    // `JSON.parse` calls `addChannels` for each member from the inside out, so a catalog arrives
    // there with its entries already parsed.
    await route.fulfill({response: answer, json: JSON.parse(await answer.text(), addChannels)})
  })
  const page = await context.newPage()
  await page.goto(`${origin}/brumal`)
  await page.getByText('Cargando').waitFor({state: 'detached'})
  await page.waitForTimeout(4000)
  return page
}

/** Copies of the company's own channels, under names and in groups of their own: each group is a rail. */
function addChannels(member, value) {
  // Null keeps the member in the answer without a value; undefined would remove it.
  if (member === 'liveCategoriesJson') return null
  if (member !== 'channelsCatalog' || !Array.isArray(value)) return value
  const live = value.filter(({streamType}) => streamType === 'live')
  // Fills up to `channelCount`, the company's own live channels included. With 4 of them there are
  // 9,996 copies: number 205 repeats `live[1]` as "Señal 205" in "Grupo 5". The added query keeps
  // the copies' URLs apart. At least one live channel is needed, as there is nothing to copy
  // otherwise.
  const copies = Array.from({length: channelCount - live.length}, (_, at) => ({
    ...live[at % live.length],
    name: `Señal ${at}`,
    streamUrl: `${live[at % live.length].streamUrl}?${at}`,
    groupTitle: `Grupo ${at % 200}`,
  }))
  return [...value, ...copies]
}

async function openLive(page) {
  const times = await measureOpening(page, 'TV en vivo', {drawn: 'Buscar canal', free: 'Canal 2'})
  await page.waitForTimeout(1000)
  const heading = await page.getByText(/^[\d.]+ canales ·/).textContent()
  // A section with fewer channels would open faster and make the time worthless, so the run ends
  // here.
  if (Number.parseInt(heading, 10) < channelCount) throw new Error(`The section has ${heading}.`)
  // The next opening looks for the section's button on the home.
  await page.getByRole('button', {name: 'Inicio', exact: true}).click()
  await page.waitForTimeout(700)
  return times
}
