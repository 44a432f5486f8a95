import {type ChildProcess, spawn} from 'node:child_process'
import {type Browser, test as base, expect, type Page} from '@playwright/test'

export {expect}

export type Backend = {
  origin: string
  /** Rules for coming calls of this worker's backend; they are dropped with the test. */
  next: (...rules: Record<string, unknown>[]) => Promise<void>
  dropRules: () => Promise<void>
  calls: (on: string) => Promise<{path: string; variables?: Record<string, unknown>}[]>
}

type Fixtures = {
  backend: Backend
  /** A page in a browser that doesn't get this one of Playwright's switches. */
  openWithout: (flag: string) => Promise<Page>
}

/** Each worker has a backend of its own, so tests that run side by side don't see one another's data. */
export const test = base.extend<Fixtures, {ownBackend: string}>({
  ownBackend: [
    // biome-ignore lint/correctness/noEmptyPattern: the first argument must be a pattern
    async ({}, use, worker) => {
      const port = Number(process.env.E2E_PORT || 4300) + worker.parallelIndex
      const origin = `http://localhost:${port}`
      const child = spawn(process.execPath, ['node_modules/tsx/dist/cli.mjs', 'backend/main.ts'], {
        env: {...process.env, PORT: String(port), TEST_DOOR: '1'},
        stdio: ['ignore', 'ignore', 'inherit'],
      })
      try {
        await waitUntilUp(origin, child)
        await use(origin)
      } finally {
        child.kill()
      }
    },
    {scope: 'worker'},
  ],

  backend: async ({ownBackend: origin}, use) => {
    const ask = async (method: string, path: string, body?: unknown) => {
      const answer = await fetch(origin + path, {method, body: body ? JSON.stringify(body) : undefined})
      if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${await answer.text()}`)
      return answer
    }
    await ask('POST', '/test/reset')
    await use({
      origin,
      next: async (...rules) => void (await ask('POST', '/test/next', rules)),
      dropRules: async () => void (await ask('DELETE', '/test/next')),
      calls: async on => (await ask('GET', `/test/calls?on=${encodeURIComponent(on)}`)).json(),
    })
  },

  // The app takes two quick presses close together for a double press. A hand is never so quick at the next control,
  // these tests are: for them only presses at the very same place belong together.
  context: async ({context}, use) => {
    await context.addInitScript(() => {
      let lastPlace = ''
      const noteHand = ({clientX, clientY}: PointerEvent) => {
        const place = `${clientX} ${clientY}`
        // Whoever scrolls means the next row at the same place.
        if (place !== lastPlace) window.dispatchEvent(new Event('wheel'))
        lastPlace = place
      }
      window.addEventListener('pointerdown', noteHand, true)
    })
    await use(context)
  },

  openWithout: async ({playwright, launchOptions, contextOptions, viewport, baseURL}, use) => {
    const browsers: Browser[] = []
    await use(async flag => {
      const browser = await playwright.chromium.launch({...launchOptions, ignoreDefaultArgs: [flag]})
      browsers.push(browser)
      return browser.newPage({...contextOptions, viewport, baseURL})
    })
    for (const browser of browsers) await browser.close()
  },

  // By way of the fixture, so that no page finds what the test before it left.
  baseURL: async ({backend}, use) => use(backend.origin),
})

async function waitUntilUp(origin: string, child: ChildProcess) {
  for (let tries = 0; tries < 600; tries++) {
    if (child.exitCode !== null) throw new Error('The backend ended at once: its message stands above.')
    const isUp = await fetch(`${origin}/health`).then(
      answer => answer.ok,
      () => false,
    )
    if (isUp) return
    await new Promise(resolve => setTimeout(resolve, 200))
  }
  throw new Error(`The backend at ${origin} didn't start.`)
}

/** The remote, as a television's browser has it: arrow keys, Enter and Escape. */
export async function press(page: Page, ...keys: string[]) {
  for (const key of keys) await page.keyboard.press(key)
}

/** Requests to this address that name the text, in it or in what they send, wait until they are let go. */
export async function holdRequests(page: Page, address: string, text = '') {
  let count = 0
  let release = () => {}
  const isReleased = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route(address, async route => {
    const request = route.request()
    if (`${request.url()} ${request.postData()}`.includes(text)) {
      count++
      await isReleased
    }
    await route.fallback()
  })
  const waitForOne = () => expect.poll(() => count).toBeGreaterThan(0)
  return {
    waitForOne,
    letGo: async () => {
      await waitForOne()
      release()
    },
  }
}

/** The next change that names the text is done, but its answer gets lost. */
export async function loseAnswer(page: Page, text: string) {
  let isLost = false
  await page.route(/\/(graphql|developer\/.+)$/, async route => {
    if (isLost || !route.request().postData()?.includes(text)) return route.fallback()
    isLost = true
    await route.fetch()
    await route.abort()
  })
}

/** Whoever left the tab for some minutes looks at it again. */
export const comeBack = (page: Page, afterMinutes = 6) =>
  page.evaluate(minutes => {
    const now = Date.now
    Date.now = () => now() + minutes * 60_000
    document.dispatchEvent(new Event('visibilitychange', {bubbles: true}))
  }, afterMinutes)

/** The home can be used. The welcome lies over it at first: it tells the version too. */
export async function expectHome(page: Page) {
  await expect(page.getByRole('banner')).toBeVisible()
  await expect(page.getByText('v4.0.1')).toHaveCount(1)
}

/**
 * The home stays behind an open section, and its cards bear the same names: a press must wait until they are gone. A
 * remote steers nothing under the section's splash.
 */
export async function expectHomeLeft(page: Page) {
  await expect(page.getByRole('heading', {name: 'Lo más visto · Canales'})).toBeHidden()
  await expect(page.getByText('Preparando tu experiencia…')).toHaveCount(0)
}

/** By the page's own clock: what it does later than that comes later on a busy machine, too. */
export const letPass = (page: Page, ms: number) =>
  page.evaluate(ms => new Promise<void>(done => setTimeout(done, ms)), ms)

/** What a press has just opened takes the next one only after half a second. */
export const letRest = (page: Page) => letPass(page, 600)

export async function pressRested(page: Page, key = 'Enter') {
  await letRest(page)
  await page.keyboard.press(key)
}

/** A page whose window has just closed takes a step back of its own a moment later: it must not meet the way elsewhere. */
export async function visit(page: Page, address: string) {
  if (page.url() !== 'about:blank') await letRest(page)
  await page.goto(address)
}

export async function reload(page: Page, options?: Parameters<Page['reload']>[0]) {
  await letRest(page)
  await page.reload(options)
}

/** Must come before the page opens: from then on it takes itself for a television. */
export async function beTelevision(page: Page) {
  await page.setViewportSize({width: 1920, height: 1080})
  await page.addInitScript(() => localStorage.setItem('tovix_force_tv', '1'))
}

/** The large picture, not the muted preview above the channels. */
export const readPicture = (page: Page) =>
  page.evaluate(() => {
    const video = [...document.querySelectorAll('video')].find(
      ({clientWidth, clientHeight}) => clientWidth >= innerWidth * 0.9 && clientHeight >= innerHeight * 0.9,
    )
    if (!video) return null
    const {currentTime, paused, muted, volume} = video
    const fit = getComputedStyle(video).objectFit
    return {second: currentTime, isPaused: paused, volume: muted ? 0 : Math.round(volume * 100), fit}
  })

/** The player's leave by themselves, and a slow machine may be slower than they. A television's wait for the remote. */
export async function showControls(page: Page) {
  await page.mouse.move(180, 300)
  await page.mouse.move(200, 320)
}

export async function expectPlaying(page: Page) {
  const readSecond = async () => (await readPicture(page))?.second ?? 0
  await expect.poll(readSecond).toBeGreaterThan(0)
  const second = await readSecond()
  await expect.poll(readSecond).toBeGreaterThan(second)
}

/** Must come before the page opens: the viewer left this title of the open company after five of its ten minutes. */
export async function leaveHalfSeen(page: Page, backend: Backend, name: string, kind = 'movie') {
  const list = await (await fetch(`${backend.origin}/lists/brumal.m3u`)).text()
  const streamKey = list.split(`,${name}\n`)[1].split('\n')[0]
  const item = {streamKey, kind, name, coverUrl: '', updatedAt: 1}
  const place = {positionMillis: 300_000, durationMillis: 600_000, progressRatio: 0.5}
  await page.addInitScript(
    text => localStorage.setItem('tovix_continue_watching_v1:brumal__t1:', text),
    JSON.stringify({v: 1, items: [{...item, ...place}]}),
  )
}
