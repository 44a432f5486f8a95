/*
 * Drives the app in a browser the way a viewer does, with taps, a mouse, a remote's keys and the
 * back button, and checks what is shown, focused, played and fetched. Lookups by role and visible
 * name take the place of selectors, so a changed label changes which element a test finds. Most
 * tests run in the same order: prepare the browser, open the page, act, then wait for the result.
 * The preparation has to come first, because init scripts and request listeners reach just what
 * loads after them. The tests of the history open about:blank before the app, so that a last step
 * back has somewhere to land.
 */
import {gzipSync} from 'node:zlib'
import type {Locator, Page} from '@playwright/test'
import {
  beTelevision,
  expect,
  expectHome,
  expectHomeLeft,
  expectPlaying,
  leaveHalfSeen,
  letRest,
  press,
  pressRested,
  test,
  visit,
} from './test'

/**
 * The exact name matters: without it 'TV' would match 'TV en vivo' as well. The search stays
 * inside the banner, because a section or a card may bear the same word.
 */
const tab = (page: Page, name: string) => page.getByRole('banner').getByRole('button', {name, exact: true})
/**
 * The same channel can stand in several rails, and an action on a locator with several matches
 * throws. The first match is the topmost in the document.
 */
const channel = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).first()
const launcher = (page: Page) => page.getByRole('button', {name: 'Reproducir'})
/** Must come before the page opens. How many entries it has added to the browser's history since. */
async function countEntries(page: Page) {
  // An init script runs anew in each document before the page's own scripts. The count therefore
  // starts again at 0 after a full page load, and goes on through navigation inside the app.
  await page.addInitScript(() => {
    const push = history.pushState.bind(history)
    Object.assign(window, {entries: 0})
    history.pushState = (...entry) => {
      Object.assign(window, {entries: Number(Reflect.get(window, 'entries')) + 1})
      push(...entry)
    }
  })
  // The count is read from the page at the moment of the call, so one returned function serves for
  // before and after.
  return () => page.evaluate(() => Reflect.get(window, 'entries'))
}
const openHome = async (page: Page, path = '/') => {
  await visit(page, path)
  await expectHome(page)
}

test.describe('on a phone', () => {
  test.use({viewport: {width: 390, height: 844}, hasTouch: true, isMobile: true})

  test('two presses lead from the start to a channel', async ({page}) => {
    await openHome(page)
    await tab(page, 'TV').tap()
    await expectHomeLeft(page)
    await channel(page, 'Canal 2').tap()
    await expectPlaying(page)
  })

  test('a double tap starts no channel that came under the finger', async ({page}) => {
    // The clock has to be replaced before the page loads, so that timers set during the start are
    // under the test's control as well.
    await page.clock.install()
    await openHome(page)
    await tab(page, 'TV').tap()
    await expectHomeLeft(page)
    await expect(channel(page, 'Canal 2')).toBeVisible()
    // Only a clock that waits for the test makes the second tap quick on a slow machine too.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 2000))
    // The place is measured once, before the first tap. The second tap goes to the same point 250
    // ms later on the page's clock, when `next` already lies there. That `next` is still visible
    // after 2000 ms more shows that the second tap opened nothing on it.
    const tapTwice = async (target: Locator, next: Locator) => {
      const {x, y} = (await target.boundingBox())!
      await page.touchscreen.tap(x + 20, y + 20)
      await page.clock.runFor(250)
      await expect(next).toBeVisible()
      await page.touchscreen.tap(x + 20, y + 20)
      await page.clock.runFor(2000)
      await expect(next).toBeVisible()
    }
    await tapTwice(page.getByRole('button', {name: 'Ver todos los canales'}), page.getByText('Página 1'))
    // The page with all channels lies over the section, which has a 'Canal 2' of its own. The last
    // match belongs to what was drawn later.
    await page.getByRole('button', {name: 'Canal 2', exact: true}).last().tap()
    // The clock stands still since `pauseAt`, so whatever the opening of the channel leaves to
    // timers happens just when the test runs them.
    await page.clock.runFor(1000)
    await tapTwice(page.getByRole('button', {name: 'Volver', exact: true}).last(), tab(page, 'TV'))
  })

  test('a swipe changes the channel, and the browser takes it for nothing else', async ({page}) => {
    await openHome(page)
    await tab(page, 'TV').tap()
    await expectHomeLeft(page)
    await channel(page, 'Canal 2').tap()
    await expectPlaying(page)
    await letRest(page)
    // Playwright's touchscreen can tap but not drag. Raw touch events through the browser's
    // debugging protocol make up the swipe instead.
    const devtools = await page.context().newCDPSession(page)
    const touch = (type: string, ...touchPoints: {x: number; y: number}[]) =>
      devtools.send('Input.dispatchTouchEvent', {type: type as 'touchStart', touchPoints})
    await touch('touchStart', {x: 80, y: 420})
    // From x = 80 the finger goes through 110, 140 and so on up to 320, which is 240 px to the
    // right in eight moves at one height. Coming from channel 2, that has to lead to channel 1.
    for (let x = 110; x <= 320; x += 30) await touch('touchMove', {x, y: 420})
    await touch('touchEnd')
    await expect(page.getByText('CH 1', {exact: true})).toBeVisible()
    // If the browser took the swipe as its own gesture, such as a step back, the player would be
    // gone a moment later. The second look at the picture comes after that moment.
    await page.waitForTimeout(500)
    await expectPlaying(page)
  })
})

test('a press on a section is answered before all else that a slow device still draws', async ({page}) => {
  await openHome(page)
  // Click and reading share one evaluation inside the page. The awaited promise lets microtasks
  // finish but no timer and no new frame, so the text holds just what the press itself has drawn.
  // Separate calls from the test would leave time for the rest.
  const answer = await tab(page, 'Series').evaluate(async element => {
    ;(element as HTMLElement).click()
    // The press's own work is done by then; what may be put off isn't.
    await Promise.resolve()
    return document.body.textContent
  })
  expect(answer).toContain('Cargando series…')
})

test('the browser’s back button closes what lies on top, adds no entry of its own, and leaves the page at last', async ({
  page,
  backend,
}) => {
  // The half-seen film is what makes the launcher ask '¿Continuamos?' further down. It is prepared
  // before the counter is installed.
  await leaveHalfSeen(page, backend, 'Tierra quemada')
  const entries = await countEntries(page)
  await visit(page, 'about:blank')
  // The search's code is here once that of the menu's pages is asked for. Before, no field could take a letter.
  const hasCode = page.waitForRequest(/menuSections/)
  await openHome(page, '/brumal')
  await hasCode
  // Takes something that lies open, goes back once and expects it gone. The count is compared
  // after a rest, so an entry that was added late, in answer to the step back, is noticed too.
  const goBack = async (closed: Locator) => {
    await expect(closed).toBeVisible()
    const added = await entries()
    await page.goBack()
    await expect(closed).toHaveCount(0)
    await letRest(page)
    expect(await entries()).toBe(added)
  }
  await page.getByRole('button', {name: 'Buscar en toda la app'}).click()
  // At once: no letter is lost.
  await page.keyboard.type('marea')
  await expect(page.getByRole('textbox', {name: 'Buscar en toda la app'})).toHaveValue('marea')
  await goBack(page.getByRole('button', {name: /^Serie: /}).first())
  await page.getByRole('button', {name: /^Menú/}).click()
  await goBack(page.getByRole('menu'))
  await launcher(page).click()
  await goBack(page.getByRole('alertdialog', {name: '¿Continuamos?'}))
  // Search, menu and question have added one entry each when they opened. Closing them by going
  // back has added none, so the sum is 3.
  expect(await entries()).toBe(3)

  await tab(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await channel(page, 'Canal 2').click()
  await expectPlaying(page)
  await goBack(page.getByRole('button', {name: 'Canal siguiente'}))
  await expect(channel(page, 'Canal 2')).toBeVisible()
  // The player is closed, so this step leaves the section for the home. Section and player have
  // added one entry each, which makes 5.
  await page.goBack()
  await expect(launcher(page)).toBeVisible()
  expect(await entries()).toBe(5)
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

test('Escape goes the same way, and leaves nothing behind for the back button', async ({page}) => {
  await visit(page, 'about:blank')
  await openHome(page)
  await tab(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await channel(page, 'Canal 2').click()
  await expectPlaying(page)
  await press(page, 'Escape')
  await expect(channel(page, 'Canal 2')).toBeVisible()
  await press(page, 'Escape')
  await expect(launcher(page)).toBeVisible()
  // Escape has closed player and section. Had their entries stayed in the history, this step would
  // land on one of them and not on the blank page.
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

test('a remote’s back key pressed twice at once ends on the home, however slow the browser is', async ({
  page,
}) => {
  await beTelevision(page)
  // Steps through the history take effect 200 ms late here, as in a slow browser. The second
  // Escape can then arrive while the first step is still under way.
  await page.addInitScript(() => {
    const go = history.go.bind(history)
    history.go = steps => void setTimeout(go, 200, steps)
  })
  await visit(page, 'about:blank')
  await openHome(page)
  await tab(page, 'TV en vivo').focus()
  await pressRested(page)
  await expectHomeLeft(page)
  await channel(page, 'Canal 2').focus()
  await pressRested(page)
  await expectPlaying(page)
  await press(page, 'Escape', 'Escape')
  await expect(tab(page, 'Inicio')).toBeFocused()
  // The focus is looked at again after two rests. A delayed step that went too far would have
  // shown itself by then.
  await letRest(page)
  await letRest(page)
  await expect(tab(page, 'Inicio')).toBeFocused()

  await press(page, 'Escape')
  await page.getByRole('button', {name: 'Salir', exact: true}).focus()
  await pressRested(page)
  await expect(page).toHaveURL('about:blank')
})

test('two keys of a remote bring a channel up, and it asks before it leaves the app', async ({page}) => {
  await beTelevision(page)
  await openHome(page)
  await expect(tab(page, 'Inicio')).toBeFocused()
  await press(page, 'ArrowDown')
  await expect(launcher(page)).toBeFocused()
  await press(page, 'Enter')
  // From the picture, Escape leads first to the channels, then to the home's tab, and just then to
  // the question. A fourth Escape answers the question with staying.
  await expectPlaying(page)

  await press(page, 'Escape')
  await expect(channel(page, 'Canal 1')).toBeVisible()
  await press(page, 'Escape')
  await expect(tab(page, 'Inicio')).toBeFocused()
  await press(page, 'Escape')
  const question = page.getByRole('alertdialog', {name: 'Salir de la aplicación'})
  await expect(question).toBeVisible()
  await press(page, 'Escape')
  await expect(question).toHaveCount(0)
  await expect(tab(page, 'Inicio')).toBeVisible()
})

test('the preview of a company’s look passes its login, but plays nothing', async ({page, backend}) => {
  await openHome(page, '/nubera?tovix_preview=1')
  await tab(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await page
    .getByRole('button', {name: /^Canal|^Nubera/})
    .first()
    .click()
  // Nothing signals that a player doesn't come, so a fixed time has to pass before the absence of
  // sources and stream requests means something.
  await page.waitForTimeout(2000)
  expect(
    await page.evaluate(() => [...document.querySelectorAll('video')].filter(video => video.src).length),
  ).toBe(0)
  expect(await backend.calls('/live')).toEqual([])
  expect(await backend.calls('/tv')).toEqual([])

  // No player was there to leave.
  await press(page, 'Escape')
  await expect(page.locator('[aria-current=page]')).toHaveText('Inicio')
})

// Each pair is an address and the heading that has to stand there in place of the home.
for (const [company, title] of [
  ['nubera', 'Entra en Nubera'],
  ['pausa', 'En mantenimiento'],
  ['cercana', 'Acceso no permitido'],
  ['nadie', 'Empresa no encontrada'],
]) {
  test(`nothing of the home shows behind "${title}"`, async ({page}) => {
    await visit(page, `/${company}`)
    // The heading is awaited first. A page that is still blank has no banner either and would pass
    // the next check too early.
    await expect(page.getByRole('heading', {name: title})).toBeVisible()
    await expect(page.getByRole('banner')).toHaveCount(0)
  })
}

test('a lost network takes the place of the home until it is back', async ({page}) => {
  await page.clock.install()
  await openHome(page)
  const addresses = /\/(health|generate_204)$/
  // The route is set once the home is shown, so the start itself still has its network. Requests
  // for other addresses go on as usual.
  await page.route(addresses, route => route.abort())
  // Three checks in a row.
  await page.clock.runFor(30_000)
  await expect(page.getByRole('heading', {name: 'Sin conexión'})).toBeVisible()
  await page.unroute(addresses)
  // Ten seconds on the page's clock have to be enough for the app to notice that the checks
  // succeed again.
  await page.clock.runFor(10_000)
  await expect(launcher(page)).toBeVisible()
})

test('the home needs little to start: no player engine, no back office, no second icon font', async ({
  page,
}) => {
  // The listener can't wait for a body, so it stores the promises, and the test awaits them
  // together after the load.
  const scripts: Promise<Buffer>[] = []
  const fonts: string[] = []
  let isStarting = true
  page.on('response', response => {
    const kind = response.request().resourceType()
    // The sections' code follows in an idle moment, which may be the test's last.
    if (kind === 'script' && isStarting) scripts.push(response.body())
    if (kind === 'font') fonts.push(response.url())
  })
  await visit(page, '/')
  // An engine follows some seconds later, which a slow machine's home may need too.
  isStarting = false
  const codes = await Promise.all(scripts)
  // The bodies arrive unpacked. Packing them here makes the sum comparable whether or not the
  // server compresses.
  const sizes = codes.map(script => gzipSync(script).length)
  // A key of the panel's code, and one of its texts.
  expect(codes.filter(script => /tovix_panel_company_id|Cargando panel/.test(String(script)))).toEqual([])
  // Without any script the check above would pass with nothing examined, and the sum below would
  // throw, as it has no starting value.
  expect(sizes.length).toBeGreaterThan(0)
  expect(sizes.reduce((sum, size) => sum + size)).toBeLessThan(500_000)
  await expectHome(page)
  // Unlike scripts, fonts are counted up to here, so one that comes with the finished home counts
  // too.
  expect(fonts.length).toBeLessThan(2)
})

test('a back office needs nothing of the television, and the way between them is the browser’s', async ({
  page,
  backend,
}) => {
  const scripts: string[] = []
  page.on('request', request => {
    if (request.resourceType() === 'script') scripts.push(request.url())
  })
  await visit(page, '/panel')
  const wayHome = page.getByRole('link', {name: 'Volver al inicio'})
  await expect(wayHome).toBeVisible()
  // Scripts fetched after the link has appeared belong to the list too, so the network has to fall
  // quiet before it is read.
  await page.waitForLoadState('networkidle')
  expect(scripts.filter(url => /TvClient|LiveSection|hls/.test(url))).toEqual([])
  expect(await backend.calls('/graphql')).toEqual([])

  await wayHome.click()
  await expectHome(page)
  expect(new URL(page.url()).pathname).toBe('/')
  await page.goBack()
  await expect(wayHome).toBeVisible()
})

test('a wide logo can be read, and the browser’s tab bears the company’s name', async ({page}) => {
  await openHome(page)
  await expect(page).toHaveTitle('Brumal TV')
  const logo = page.getByRole('banner').getByLabel('Brumal TV', {exact: true})
  // The logo may have no box yet. The defaults then give 0 / 1 = 0, and the poll tries again. A
  // logo of 120 by 40 gives 3 and passes, a square one gives 1.
  await expect
    .poll(async () => {
      const {width = 0, height = 1} = (await logo.boundingBox()) ?? {}
      return width / height
    })
    .toBeGreaterThan(2.5)
})

test('a plain mouse reaches every tab, in a small window too', async ({page}) => {
  await page.setViewportSize({width: 768, height: 700})
  await openHome(page)
  await expect(tab(page, 'Radio')).toBeInViewport({ratio: 1})
  // No "B." beside the logo: the name shows legibly or not at all.
  const name = page.getByRole('banner').getByRole('heading', {name: 'Brumal TV'})
  // The heading may stay in the document for its name alone, so the check asks whether it can be
  // seen in the window. At 768 px it can't, at 860 px it has to be there in full.
  await expect(name).not.toBeInViewport()
  await page.setViewportSize({width: 860, height: 700})
  await expect(name).toBeInViewport({ratio: 1})
  await page.setViewportSize({width: 340, height: 700})
  // At 340 px the last tab doesn't fit. The arrow in the bar has to bring it in, since a plain
  // mouse can't swipe.
  await expect(tab(page, 'Radio')).not.toBeInViewport({ratio: 1})
  await tab(page, 'Series').hover()
  await tab(page, 'Siguientes').click()
  await expect(tab(page, 'Radio')).toBeInViewport({ratio: 1})
})

test('a logo behind the home isn’t hidden by the bar', async ({page}) => {
  // The answer is fetched from the backend and changed in one setting. Its status and headers pass
  // unchanged, because `response` is handed on with the new body.
  await page.route('**/graphql', async route => {
    const response = await route.fetch()
    const text = await response.text()
    const body = text.replace('"logoAsBackground":false', '"logoAsBackground":true')
    await route.fulfill({response, body})
  })
  await openHome(page)
  const bar = await page.getByRole('banner').boundingBox()
  const outsideBar = page.locator('img[src*="brumal-logo"]:not([role=banner] *)')
  const logo = await outsideBar.boundingBox()
  // The bar's lower edge is its top plus its height: a bar at 0 with a height of 64 ends at 64,
  // and the logo may begin there but not higher.
  expect(logo?.y).toBeGreaterThanOrEqual((bar?.y ?? 0) + (bar?.height ?? 0))
})

test('a browser that forbids its storage shows the home all the same', async ({page}) => {
  await page.addInitScript(() => {
    // The bare reading of the property throws, before any method of the storage is called. Code
    // that merely tests whether `localStorage` exists meets the error as well.
    for (const name of ['localStorage', 'sessionStorage', 'indexedDB'])
      Object.defineProperty(window, name, {
        get: () => {
          throw new DOMException('The operation is insecure.', 'SecurityError')
        },
      })
  })
  await visit(page, '/')
  await expect(launcher(page)).toBeVisible()
  await tab(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await channel(page, 'Canal 2').click()
  await expectPlaying(page)
})

test('a browser whose database never answers shows the home all the same', async ({page}) => {
  await page.addInitScript(() => {
    // The request that comes back is an empty object. Its success and error handlers are never
    // called, so a start that waited for either would hang.
    IDBFactory.prototype.open = () => ({}) as IDBOpenDBRequest
  })
  await visit(page, '/')
  await expect(launcher(page)).toBeVisible()
})

test('a television of 2020, whose browser lacks newer functions, plays a channel and tells its end', async ({
  page,
  backend,
}) => {
  await beTelevision(page)
  await page.addInitScript(() => {
    // Deleting a name that this browser doesn't have succeeds without an error, so the lists can
    // hold functions that are newer than the browser under test.
    const drop = (target: object, names: string) => {
      for (const name of names.split(' ')) Reflect.deleteProperty(target, name)
    }
    drop(Object, 'fromEntries hasOwn groupBy')
    drop(Array.prototype, 'flat flatMap at findLast findLastIndex toSorted toReversed toSpliced with')
    drop(String.prototype, 'matchAll replaceAll at')
    drop(AbortSignal, 'abort any timeout')
    drop(AbortSignal.prototype, 'reason throwIfAborted')
    drop(Blob.prototype, 'text arrayBuffer stream')
    drop(Promise, 'allSettled any withResolvers try')
    drop(Element.prototype, 'toggleAttribute checkVisibility replaceChildren')
    drop(Set.prototype, 'union difference intersection')
    drop(window, 'queueMicrotask structuredClone reportError')

    const {supports} = CSS
    // One question about `color-scheme` is answered with no. The others go to the real function,
    // which needs `CSS` as its `this`.
    CSS.supports = (...style: [string]) => style[0] !== 'color-scheme' && supports.apply(CSS, style)
    const {fetch} = window
    // Requests with `keepalive` fail as they do without a network, the others pass. The message to
    // '/stream/terminate' at the end therefore has to get through without that option.
    window.fetch = (address, options) =>
      options?.keepalive ? Promise.reject(new TypeError('Failed to fetch')) : fetch(address, options)
  })
  await visit(page, '/')
  await tab(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await channel(page, 'Canal 2').click()
  await expectPlaying(page)
  await pressRested(page, 'Escape')
  await expect.poll(() => backend.calls('/stream/terminate')).toHaveLength(1)
})
