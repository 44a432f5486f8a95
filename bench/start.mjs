// How long after a page's start a client that was open before shows its company, and its home.
import {readFile} from 'node:fs/promises'
import {gzipSync} from 'node:zlib'
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {fail, findWebApp, median, startBackend} from './measure.mjs'

const starts = 7
const catalogs = [
  {company: 'brumal', brand: 'Brumal TV', name: '200 entries'},
  {company: 'grande', brand: 'Grande Telecom', name: '50,000 entries'},
]
// A television's processor is about six times as slow as this machine's.
const speeds = [
  {slowdown: 1, name: 'at full speed', longestMs: {look: 500, home: 1500}},
  {slowdown: 6, name: 'slowed sixfold', longestMs: {look: 500, home: 1900}},
]
const largestKb = 320

const webApp = await findWebApp()
await reportFirstScripts()
const {origin, stop} = await startBackend(webApp)
const browser = await chromium.launch({executablePath: findChromium()})
try {
  console.log(`Warm start, median and slowest of ${starts}`)
  for (const catalog of catalogs) await report(catalog)
} finally {
  await browser.close()
  stop()
}

async function reportFirstScripts() {
  const page = await readFile(`${webApp}/index.html`, 'utf8')
  const files = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => readFile(webApp + path))
  const bytes = (await Promise.all(files)).reduce((sum, script) => sum + gzipSync(script).length, 0)
  console.log(`First bundle: ${(bytes / 1000).toFixed(0)} KB compressed`)
  if (files.length === 0 || bytes > largestKb * 1000) fail(`More than ${largestKb} KB, or none found.`)
}

async function report({company, brand, name}) {
  const context = await browser.newContext({viewport: {width: 1280, height: 720}})
  await context.addInitScript(noteFirstPictures, brand)
  await openHome(context, company, 1, page => page.waitForTimeout(8000))

  for (const speed of speeds) {
    const times = []
    for (let start = 0; start < starts; start++) {
      times.push(await openHome(context, company, speed.slowdown))
    }
    const [look, home] = ['look', 'home'].map(picture => times.map(time => time[picture]))
    const tell = values => `${median(values).toFixed(0)} ms (${Math.max(...values).toFixed(0)})`
    console.log(
      `  ${name}, ${speed.name}: something to see after ${tell(look)}, the home after ${tell(home)}`,
    )
    const {longestMs} = speed
    if (median(look) > longestMs.look) fail(`Something to see takes more than ${longestMs.look} ms.`)
    if (median(home) > longestMs.home) fail(`The home takes more than ${longestMs.home} ms.`)
  }
  await context.close()
}

async function openHome(context, company, slowdown, stay = () => {}) {
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', {rate: slowdown})
  // Nothing is asked of the page before: the answer would take a tenth of a slow start.
  const told = page.waitForEvent('console', message => message.text().startsWith('First pictures'))
  await page.goto(`${origin}/${company}`, {waitUntil: 'commit'})
  const times = await (await told).args()[1].jsonValue()
  await stay(page)
  await page.close()
  return times
}

/** The home is drawn under the welcome, which leaves at the earliest 1.6 seconds after the start. */
function noteFirstPictures(brand) {
  let brandAt
  const look = () => {
    if (document.body?.textContent.includes(brand)) brandAt ??= performance.now()
    if (!document.querySelector('[role=banner] ~ * [role=button]')) return requestAnimationFrame(look)
    // A message that is sent while a frame begins comes once it is drawn.
    const {port1, port2} = new MessageChannel()
    port1.onmessage = () => {
      const [{startTime: paintedAt}] = performance.getEntriesByName('first-contentful-paint')
      console.debug('First pictures', {look: Math.max(brandAt, paintedAt), home: performance.now()})
    }
    port2.postMessage('')
  }
  requestAnimationFrame(look)
}
