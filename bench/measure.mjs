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
    if (!origin) continue
    const ask = async (path, body) => {
      const answer = await fetch(origin + path, {method: 'POST', body: JSON.stringify(body)})
      if (!answer.ok) throw new Error(`${path}: ${answer.status} ${await answer.text()}`)
      return answer.json()
    }
    return {origin, ask, stop: () => backend.kill()}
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
        [...document.querySelectorAll('[role=button]')].find(
          // The home stays behind an open section, out of sight, with cards of the same names.
          button => button.ariaLabel === name && button.checkVisibility({visibilityProperty: true}),
        )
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

/**
 * Runs in the page before its own scripts: `requests` tells what was asked, and when; `drawFrame` waits until a frame is
 * drawn and tells what `read` saw in it.
 */
export function watchPage() {
  const send = window.fetch
  window.requests = []
  performance.setResourceTimingBufferSize(10_000)
  window.fetch = async (url, options) => {
    const request = {url: String(url), body: String(options?.body), at: performance.now()}
    window.requests.push(request)
    const answer = await send(url, options)
    if (!request.body.includes('channelsCatalog')) return answer
    // The browser copies a catalog for its test driver, which takes longer than to draw it: that is waited for.
    const text = await answer.text()
    await new Promise(resolve => setTimeout(resolve, 300))
    request.endedAt = performance.now()
    return Object.assign(new Response(null, answer), {text: async () => text})
  }
  window.drawFrame = read =>
    new Promise(resolve => {
      requestAnimationFrame(() => {
        const seen = read()
        // The next task runs when the frame is drawn.
        const {port1, port2} = new MessageChannel()
        port1.onmessage = () => resolve(seen)
        port2.postMessage(null)
      })
    })
}

/**
 * Presses a button and waits for the frame that holds its rows: how long that took since the press, or since the last
 * answer to `request` if that came later, and how many rows there are.
 */
export function measureRows(button, row, request) {
  return button.evaluate(
    async (element, [row, pattern]) => {
      const pressed = performance.now()
      element.click()
      while (!(await window.drawFrame(() => document.querySelector(row))));
      const drawn = performance.now()
      const answers = window.requests
        .filter(({url, body}) => new RegExp(pattern, 's').test(url + body))
        .map(({url, at, endedAt}) => {
          const answer = performance.getEntriesByName(url).find(({startTime}) => startTime >= at)
          return endedAt ?? answer?.responseEnd ?? 0
        })
        .filter(end => end < drawn)
      return {ms: drawn - Math.max(pressed, ...answers), rows: document.querySelectorAll(row).length}
    },
    [row, request?.source ?? '^$'],
  )
}

/**
 * How long until the key itself is drawn, and until what it finds is, if the text that `count` matches then changes.
 * The search may wait `pauseMs` for the next key.
 */
export async function pressKey(field, key, {count, pauseMs = 0} = {}) {
  const times = field.page().evaluate(
    async ([pattern, pause]) => {
      const counted = [...document.querySelectorAll('body *')].find(
        ({children, textContent}) => !children.length && new RegExp(pattern).test(textContent),
      )
      const before = counted?.textContent
      const pressed = await new Promise(resolve => {
        addEventListener('keydown', ({timeStamp}) => resolve(timeStamp), {once: true, capture: true})
      })
      const sinceKey = () => performance.now() - pressed
      const hasFound = () => counted && counted.textContent !== before
      let isFound = await window.drawFrame(hasFound)
      const drawn = sinceKey()
      while (counted && !isFound && sinceKey() < pause + 500) isFound = await window.drawFrame(hasFound)
      return {drawn, found: isFound ? sinceKey() - pause : 0}
    },
    [count?.source ?? '^$^', pauseMs],
  )
  await field.press(key === ' ' ? 'Space' : key)
  return times
}

export function tell(what, ms, most, when = '') {
  console.log(`${what} ${ms.toFixed(0)} ms ${when}`.trim())
  if (ms > most) fail(`More than ${most} ms.`)
}

/** The other measurements still run. */
export function fail(line) {
  console.error(`  ${line}`)
  process.exitCode = 1
}
