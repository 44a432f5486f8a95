import {spawn} from 'node:child_process'
import {exportApp, root} from '../scripts/prepare.mjs'

/** The folder of the web app as people get it: the one that `WEB_FOLDER` names, or a fresh build. */
export async function findWebApp() {
  if (process.env.WEB_FOLDER) return process.env.WEB_FOLDER
  if ((await exportApp('web', 'dist')) !== 0) process.exit(1)
  return `${root}dist`
}

/** A local backend for this measurement alone. It takes a free port and says which. */
export async function startBackend(webFolder = '') {
  const backend = spawn(
    process.execPath,
    [`${root}node_modules/tsx/dist/cli.mjs`, `${root}backend/main.ts`],
    {
      env: {...process.env, PORT: '0', ...(webFolder && {WEB_FOLDER: webFolder})},
      stdio: ['ignore', 'pipe', 'inherit'],
    },
  )
  for await (const line of backend.stdout) {
    const [origin] = /http:\/\/\S+/.exec(line) ?? []
    if (origin) return {origin, stop: () => backend.kill()}
  }
  throw new Error('The backend ended at once: its message stands above.')
}

export function median(values) {
  return [...values].sort((a, b) => a - b)[values.length >> 1]
}

/** How evenly a page draws while `work` goes on. */
export async function countFrames(page, work) {
  await page.evaluate(() => {
    const times = []
    window.frameTimes = times
    const note = time => {
      times.push(time)
      if (window.frameTimes === times) requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
  })
  await work()
  const times = await page.evaluate(() => window.frameTimes)
  const longestMs = Math.max(...times.slice(1).map((time, at) => time - times[at]))
  return {fps: ((times.length - 1) * 1000) / (times.at(-1) - times[0]), longestMs}
}

/**
 * How long after the press on a section its control `drawn` is on screen, and how long until the splash over `free` is
 * gone.
 */
export function measureOpening(page, section, {drawn, free = drawn}) {
  return page.evaluate(
    async names => {
      const find = name =>
        [...document.querySelectorAll('[role=button]')].find(({ariaLabel}) => ariaLabel === name)
      const frame = () => new Promise(requestAnimationFrame)
      const start = performance.now()
      find(names.section).click()
      while (!find(names.drawn)) await frame()
      // The frame that holds it ends before the next one begins.
      await frame()
      const drawn = performance.now() - start
      const {x, y} = find(names.free).getBoundingClientRect()
      while (!find(names.free).contains(document.elementFromPoint(x + 20, y + 20))) await frame()
      return {drawn, free: performance.now() - start}
    },
    {section, drawn, free},
  )
}

/** Presses the remote's keys 30 times in all, one after another. */
export async function pressKeys(page, ...keys) {
  const readFocus = () =>
    page.evaluate(() => document.activeElement?.getBoundingClientRect().x + document.activeElement?.ariaLabel)
  let moves = 0
  for (let press = 0; press < 30; press++) {
    const before = await readFocus()
    await page.keyboard.press(keys[press % keys.length])
    await page.waitForTimeout(150)
    if ((await readFocus()) !== before) moves++
  }
  // A list that stopped would be the fastest.
  if (moves < 15) throw new Error(`Only ${moves} of 30 keys moved the focus.`)
}

/** How long the page's main thread works while `action` goes on: on a busy machine the clock tells more of others. */
export async function measureWork(page, action) {
  const devtools = await page.context().newCDPSession(page)
  const readMs = async () => {
    const {metrics} = await devtools.send('Performance.getMetrics')
    return metrics.find(({name}) => name === 'TaskDuration').value * 1000
  }
  await devtools.send('Performance.enable', {timeDomain: 'threadTicks'})
  const before = await readMs()
  const result = await action()
  const workMs = (await readMs()) - before
  await devtools.detach()
  return {...result, workMs}
}

/** The other measurements still run. */
export function fail(line) {
  console.error(`  ${line}`)
  process.exitCode = 1
}
