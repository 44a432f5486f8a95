// How long after a page's start the home is drawn, on a client that was open before.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {fail, findWebApp, median, startBackend} from './measure.mjs'

const starts = 7
const {origin, stop} = await startBackend(await findWebApp())
const browser = await chromium.launch({executablePath: findChromium()})
try {
  console.log(`Warm start, median and slowest of ${starts}`)
  await report('brumal', 'a catalog of 200 entries')
  await report('grande', 'a catalog of 50,000 entries')
} finally {
  await browser.close()
  stop()
}

async function report(company, name) {
  const context = await browser.newContext({viewport: {width: 1280, height: 720}})
  await context.addInitScript(noteFirstPictures)
  await openHome(context, company, page => page.waitForTimeout(8000))

  const times = []
  for (let start = 0; start < starts; start++) times.push(await openHome(context, company))
  await context.close()

  const [welcome, home] = ['welcome', 'home'].map(picture => times.map(time => time[picture]))
  const tell = values => `${median(values).toFixed(0)} ms (${Math.max(...values).toFixed(0)})`
  console.log(`  ${name}: something to see after ${tell(welcome)}, the home after ${tell(home)}`)
  if (median(home) > 1500) fail('More than 1500 ms.')
}

async function openHome(context, company, stay = () => {}) {
  const page = await context.newPage()
  await page.goto(`${origin}/${company}`)
  const times = await page.waitForFunction(() => window.firstPictures.home && window.firstPictures)
  await stay(page)
  const values = await times.jsonValue()
  await page.close()
  return values
}

/** The home is drawn under the welcome, which leaves at the earliest 1.6 seconds after the start. */
function noteFirstPictures() {
  window.firstPictures = {}
  const look = () => {
    const [paint] = performance.getEntriesByName('first-contentful-paint')
    if (paint) window.firstPictures.welcome = paint.startTime
    if (paint && document.querySelector('[role=banner] ~ * [role=button]')) {
      // The frame that holds it ends before the next one begins.
      return requestAnimationFrame(() => {
        window.firstPictures.home = performance.now()
      })
    }
    requestAnimationFrame(look)
  }
  requestAnimationFrame(look)
}
