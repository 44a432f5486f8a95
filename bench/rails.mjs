// Frames per second while 200 rails with 10,000 cards scroll and the focus moves through them.
import {spawn} from 'node:child_process'
import {createServer} from 'node:net'
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {root} from '../scripts/prepare.mjs'
import {countFrames, fail} from './measure.mjs'

// The app's own bundler: its React compiler is a part of what is measured.
const port = Number(process.env.PORT) || (await findFreePort())
const origin = `http://localhost:${port}`
/**
 * The query asks the bundler for a minified production script with the React compiler on.
 */
const script = `${origin}/bench/railsPage.bundle?platform=web&dev=false&minify=true&transform.reactCompiler=true&transform.routerRoot=app`
/**
 * The body does not scroll and the root fills the window, so the list scrolls within itself;
 * `scrollDown` reads that list's own `scrollTop`.
 */
const html = `<!doctype html><meta charset="utf-8"><style>html,body,#root{height:100%}body{margin:0;overflow:hidden}#root{display:flex}</style>
<body><div id="root"></div><script src="${script}"></script>`

/**
 * Its output is ignored, so a failed build shows only through the answer that `waitForBundle`
 * gets.
 */
const bundler = spawn(
  process.execPath,
  [`${root}node_modules/expo/bin/cli`, 'start', '--port', String(port)],
  {cwd: root, env: {...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1'}, stdio: 'ignore'},
)
const browser = await chromium.launch({executablePath: findChromium()})
try {
  // The first request makes the bundler build the script. Waiting here keeps that time out of the
  // first page's load.
  await waitForBundle()
  // At a quarter of the speed half the frames are enough.
  for (const [slowdown, leastFps] of [
    [1, 50],
    [4, 25],
  ]) {
    await report('desktop, scrolling', slowdown, leastFps, {isTv: false}, scrollDown)
    await report('television, moving right', slowdown, leastFps, {isTv: true}, page =>
      pressKeys(page, 'ArrowRight'),
    )
    await report('television, moving down', slowdown, leastFps, {isTv: true}, page =>
      pressKeys(page, 'ArrowDown'),
    )
  }
} finally {
  await browser.close()
  // The bundler is a process of its own and would go on holding its port.
  bundler.kill()
}

async function report(name, slowdown, leastFps, {isTv}, work) {
  const context = await browser.newContext({viewport: {width: 1280, height: 720}})
  if (isTv) await context.addInitScript(() => localStorage.setItem('tovix_force_tv', '1'))
  const page = await context.newPage()
  // The page is answered here, under the bundler's origin, so the gallery finds its address and
  // section without a route on the server.
  await page.route(`${origin}/gallery*`, route => route.fulfill({contentType: 'text/html', body: html}))
  await page.goto(`${origin}/gallery?section=wall`)
  await page.getByTestId('rail-wall').waitFor()
  await page.waitForTimeout(1000)

  const devtools = await context.newCDPSession(page)
  // Slowed only now, so that loading and the first drawing run at full speed and the wait above
  // suffices.
  await devtools.send('Emulation.setCPUThrottlingRate', {rate: slowdown})
  const {fps} = await countFrames(page, () => work(page))
  await context.close()

  console.log(
    `${slowdown === 1 ? 'full speed' : `${slowdown} times slower`}, ${name}: ${fps.toFixed(0)} frames per second`,
  )
  // Only a miss is noted, and the other reports still run.
  if (fps < leastFps) fail(`Fewer than ${leastFps}.`)
}

async function scrollDown(page) {
  const position = () => page.getByTestId('rail-wall').evaluate(list => list.scrollTop)
  // Looks at the point where the mouse stands: a card there means that the list has kept up with
  // the scrolling.
  const hasCard = () => page.evaluate(() => !!document.elementFromPoint(640, 400)?.closest('[role="button"]'))
  let drawn = 0
  await page.mouse.move(640, 400)
  // 80 turns of 120 pixels make 9,600, so the 9,000 asked for below leave room for the last turns
  // to arrive late.
  for (let turn = 1; turn <= 80; turn++) {
    await page.mouse.wheel(0, 120)
    await page.waitForTimeout(50)
    if (turn % 4 === 0 && (await hasCard())) drawn++
  }
  // A list that stopped drawing would be the fastest.
  if ((await position()) < 9000) throw new Error(`The list stopped at ${await position()}.`)
  // Every fourth turn looks, 20 times in all. Half may miss, as a look can also meet the space
  // between cards.
  if (drawn < 10) throw new Error(`Only ${drawn} of 20 looks met a card.`)
}

async function pressKeys(page, key) {
  // Focus is told by label alone, so a move between two cards of the same label does not count.
  const readFocus = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'))
  let moves = 0
  // This press comes before the count and is not among the 30.
  await page.keyboard.press('ArrowDown')
  for (let press = 0; press < 30; press++) {
    const before = await readFocus()
    await page.keyboard.press(key)
    await page.waitForTimeout(150)
    if ((await readFocus()) !== before) moves++
  }
  // Frames are cheap while nothing moves, so a focus that stands still must not pass as a good
  // result.
  if (moves < 20) throw new Error(`Only ${moves} of 30 keys moved the focus.`)
}

async function waitForBundle() {
  for (;;) {
    // A refused connection means that the bundler does not listen yet, and is tried again after
    // half a second. An answer with an error ends the wait with the bundler's own message.
    const answer = await fetch(script).catch(() => null)
    if (answer?.ok) return
    if (answer) throw new Error(await answer.text())
    // Without this a bundler that has ended would be asked forever.
    if (bundler.exitCode !== null) throw new Error('The bundler ended.')
    await new Promise(resolve => setTimeout(resolve, 500))
  }
}

function findFreePort() {
  return new Promise(resolve => {
    // Port 0 lets the system choose. The server is closed before the number is handed on, so that
    // the bundler can take the port.
    const server = createServer().listen(0, () => {
      const {port: free} = server.address()
      server.close(() => resolve(free))
    })
  })
}
