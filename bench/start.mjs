// How long after a page's start a client that was open before shows its company, and its home: beside a bare page of the
// same framework, since a machine's own speed says nothing of the app.
import {mkdtemp, readFile, rm, writeFile} from 'node:fs/promises'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {gzipSync} from 'node:zlib'
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {run} from '../scripts/prepare.mjs'
import {fail, findWebApp, median, startBackend} from './measure.mjs'

const starts = 7
const catalogs = [
  {company: 'brumal', brand: 'Brumal TV', name: '200 entries'},
  {company: 'grande', brand: 'Grande Telecom', name: '50,000 entries'},
]
const speeds = [
  {slowdown: 1, name: 'at full speed'},
  // A television's processor is about six times as slow as this machine's.
  {slowdown: 6, name: 'slowed sixfold', most: {look: 1.4, home: 4.2}},
]
const largestKb = 320

const webApp = await findWebApp()
await reportFirstScripts()
const bareFolder = await buildBarePage()
const [app, bare] = [await startBackend(webApp), await startBackend(bareFolder)]
const browser = await chromium.launch({executablePath: findChromium()})
try {
  console.log(`Warm start, median and slowest of ${starts}`)
  for (const catalog of catalogs) await report(catalog)
} finally {
  await browser.close()
  app.stop()
  bare.stop()
  await rm(bareFolder, {recursive: true})
}

async function buildBarePage() {
  const folder = await mkdtemp(join(tmpdir(), 'tovix-bare-'))
  const entry = ['--entry-file', 'bench/barePage.tsx', '--bundle-output', join(folder, 'bare.js')]
  const options = ['--platform', 'web', '--dev', 'false', '--minify', 'true']
  const env = {CI: '1', NODE_ENV: 'production'}
  if ((await run('expo/bin/cli', ['export:embed', ...entry, ...options], {env, quiet: true})) !== 0) {
    throw new Error('The bare page could not be built.')
  }
  const page =
    '<!doctype html><meta charset="utf-8"><div id="root"></div><script src="/bare.js" defer></script>'
  await writeFile(join(folder, 'index.html'), page)
  return folder
}

async function reportFirstScripts() {
  const page = await readFile(`${webApp}/index.html`, 'utf8')
  const files = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => readFile(webApp + path))
  const bytes = (await Promise.all(files)).reduce((sum, script) => sum + gzipSync(script).length, 0)
  console.log(`First bundle: ${(bytes / 1000).toFixed(0)} KB compressed`)
  if (files.length === 0 || bytes > largestKb * 1000) fail(`More than ${largestKb} KB, or none found.`)
}

async function report({company, brand, name}) {
  const viewer = await newViewer(brand, '[role=banner] ~ * [role=button]')
  const visitor = await newViewer('Bare', '#root *')
  const address = `${app.origin}/${company}`
  await startPage(viewer, address, 1, page => page.waitForTimeout(8000))
  await startPage(visitor, bare.origin, 1)

  for (const {slowdown, name: speed, most} of speeds) {
    const times = {look: [], home: [], bare: []}
    // In turn: what else the machine does meanwhile concerns both.
    for (let start = 0; start < starts; start++) {
      const {look, home} = await startPage(viewer, address, slowdown)
      times.look.push(look)
      times.home.push(home)
      times.bare.push((await startPage(visitor, bare.origin, slowdown)).look)
    }
    const bareMs = median(times.bare)
    const tell = (what, values, limit) => {
      const share = median(values) / bareMs
      console.log(
        `    ${what} ${median(values).toFixed(0)} ms (${Math.max(...values).toFixed(0)}), ${share.toFixed(2)} of it`,
      )
      if (share > limit) fail(`More than ${limit}.`)
    }
    console.log(`  ${name}, ${speed}: a bare page after ${bareMs.toFixed(0)} ms`)
    tell('something to see after', times.look, most?.look)
    tell('the home after', times.home, most?.home)
  }
  await viewer.close()
  await visitor.close()
}

async function newViewer(brand, drawn) {
  const context = await browser.newContext({viewport: {width: 1280, height: 720}})
  await context.addInitScript(noteFirstPictures, [brand, drawn])
  return context
}

async function startPage(context, address, slowdown, stay = () => {}) {
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', {rate: slowdown})
  // Nothing is asked of the page before: the answer would take a tenth of a slow start.
  const told = page.waitForEvent('console', message => message.text().startsWith('First pictures'))
  await page.goto(address, {waitUntil: 'commit'})
  const times = await (await told).args()[1].jsonValue()
  await stay(page)
  await page.close()
  return times
}

/** The home is drawn under the welcome, which leaves at the earliest 1.6 seconds after the start. */
function noteFirstPictures([brand, drawn]) {
  let brandAt
  const look = () => {
    if (document.body?.textContent.includes(brand)) brandAt ??= performance.now()
    if (!document.querySelector(drawn)) return requestAnimationFrame(look)
    // A message that is sent while a frame begins comes once it is drawn.
    const {port1, port2} = new MessageChannel()
    port1.onmessage = () => {
      const home = performance.now()
      const tell = () => {
        const [painted] = performance.getEntriesByName('first-contentful-paint')
        if (!painted) return setTimeout(tell, 50)
        console.debug('First pictures', {look: Math.max(brandAt, painted.startTime), home})
      }
      tell()
    }
    port2.postMessage('')
  }
  requestAnimationFrame(look)
}
