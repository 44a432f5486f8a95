/*
 * Tests the client's first moments: what is on the screen before its code or its catalog is there,
 * and what happens when files are missing or old. openBefore fills the browser's storage as an
 * earlier visit would, and a reload then starts from it. Other tests put routes between page and
 * server, so that scripts come late, fail or are replaced.
 */
import {readdirSync} from 'node:fs'
import type {Page} from '@playwright/test'
import {
  type Backend,
  beTelevision,
  expect,
  expectHome,
  expectHomeLeft,
  expectPlaying,
  holdRequests,
  reload,
  test,
  visit,
} from './test'

const tab = (page: Page, name: string) => page.getByRole('banner').getByRole('button', {name, exact: true})
const splash = (page: Page) => page.locator('#first-picture')

/** What a former start leaves in the browser. */
async function openBefore(page: Page, path: string) {
  // Both keys must be stored before a test goes on, or its reload would be like a first start.
  // They may come after the home shows, hence the poll.
  await visit(page, path)
  await expect(tab(page, 'TV en vivo')).toBeVisible()
  const listKept = () => page.evaluate(() => Object.keys(localStorage).join())
  await expect.poll(listKept).toContain('tovix_company_look_v1')
  expect(await listKept()).toContain('tovix_first_picture_v1')
}

/** Notes what each frame from the page's first on shows. */
async function watchFrames(page: Page) {
  await page.addInitScript(() => {
    const seen = {texts: new Set<string>(), pictures: new Set<string>(), grounds: new Set<string>()}
    Object.assign(window, {readSeen: () => Object.values(seen).map(values => [...values].join('\n'))})
    const look = () => {
      requestAnimationFrame(look)
      // The first frames may come before there is a body. The next look is already asked for, so
      // leaving here doesn't end the watching.
      if (!document.body) return
      // biome-ignore lint/performance/useDomNodeTextContent: only what can be seen
      seen.texts.add(document.title).add(document.body.innerText)
      for (const picture of document.querySelectorAll<HTMLElement>('img, [style*=url]')) {
        seen.pictures.add((picture as HTMLImageElement).src || picture.style.backgroundImage)
      }
      const colors = document
        .elementsFromPoint(1, innerHeight - 2)
        .map(layer => getComputedStyle(layer).backgroundColor)
      // The layers come topmost first, and this takes the first that isn't fully transparent:
      // 'rgba(0, 0, 0, 0)' ends in ', 0)' and is passed over. If none is left, an empty text is
      // noted.
      seen.grounds.add(colors.find(color => !color.endsWith(', 0)')) ?? '')
    }
    requestAnimationFrame(look)
  })
  return () => page.evaluate(() => (window as unknown as {readSeen: () => string[]}).readSeen())
}

test('a company’s own address shows its splash before the app’s code is there, and never another brand', async ({
  page,
}) => {
  await openBefore(page, '/brumal')
  const readSeen = await watchFrames(page)
  const code = await holdRequests(page, '**/*.js')
  // A reload normally waits for the load event, which can't come while the page's scripts are
  // held.
  await reload(page, {waitUntil: 'commit'})
  await expect(splash(page).getByText('Brumal TV')).toBeVisible()
  await expect(page).toHaveTitle('Brumal TV')
  await expect(page.locator('link[rel~=icon]')).toHaveAttribute('href', /brumal-logo/)
  await code.letGo()
  await expect(page.getByText('v4.0.1')).toHaveCount(1)
  await expect(tab(page, 'TV en vivo')).toBeVisible()
  await expect(splash(page)).toHaveCount(0)

  const [texts, pictures, grounds] = await readSeen()
  expect(texts).not.toMatch(/lumatrix|tovix|pralumex|vantoro|nubera/i)
  expect(pictures).toContain('brumal-logo')
  expect(pictures).not.toMatch(/logo_dravo|apps|pralumex|vantoro|nubera/i)
  // A second colour would stand on a line of its own and fail this. trim takes off only an outer
  // line break, such as that of an empty entry.
  expect(grounds.trim()).toBe('rgb(6, 18, 26)')
})

test('whatever stands in the browser’s storage, the client starts, and none of it becomes markup', async ({
  page,
}) => {
  await openBefore(page, '/brumal')
  // Values of unexpected types, and texts that would break out of the markup, style or address
  // they are put into. Several contain 'foreign', so an element with that id or a request with
  // that word gives them away.
  const spoilt = {
    name: '<img id="foreign">',
    subtitle: 5,
    ground: 'red; background: url(/foreign)',
    textColor: {},
    accentRgb: ['0), url(/foreign', null],
    textRgb: [],
    logoUrl: 'javascript:alert(1)',
    iconUrl: 'data:text/html,foreign',
    logoSize: 'huge',
    zoom: -1,
    look: {appName: 5, logoUrl: {}, primaryColor: [], splashText: 7},
    modules: {permitirRadio: 'x'},
    companyKey: '',
    authType: 'OPEN',
  }
  const requests: string[] = []
  page.on('request', request => requests.push(request.url()))
  for (const value of [JSON.stringify(spoilt), '{"name":5}', '{"name":"Brumal TV"}', 'nada']) {
    await page.evaluate(text => {
      for (const key of Object.keys(localStorage)) {
        if (/first_picture|company_look|company_access/.test(key)) localStorage.setItem(key, text)
      }
    }, value)
    await reload(page)
    await expect(page.locator('#foreign')).toHaveCount(0)
    await expect(tab(page, 'TV en vivo')).toBeVisible()
    await expect(splash(page)).toHaveCount(0)
  }
  expect(requests.filter(url => url.includes('foreign'))).toEqual([])
})

test('the home stands before its catalog is read, and Live TV pressed by then waits for it', async ({
  page,
}) => {
  await openBefore(page, '/brumal')
  await page.addInitScript(() => {
    // get returns an object of its own in place of the real request. The reading goes on, but
    // result and onsuccess come only after releaseStore. No other event is passed on, so the
    // reader has to use onsuccess. The replacement isn't an arrow function because it needs the
    // store as its this.
    const isReleased = new Promise<void>(resolve => Object.assign(window, {releaseStore: resolve}))
    const read = IDBObjectStore.prototype.get
    IDBObjectStore.prototype.get = function (key) {
      const request = read.call(this, key)
      const held = {} as {result: unknown; onsuccess?: () => void}
      request.onsuccess = async () => {
        await isReleased
        held.result = request.result
        held.onsuccess?.()
      }
      return held as unknown as IDBRequest
    }
  })
  // The store isn't waited for without an end: then the backend is asked.
  await holdRequests(page, '**/graphql', 'companyRuntimeConfig')
  await reload(page)
  await expect(page.getByRole('heading', {name: 'Lo más visto · Canales'})).toBeVisible()
  await expect(page.getByRole('button', {name: 'Canal 2', exact: true})).toHaveCount(0)
  await expect(page.getByText('v4.0.1')).toHaveCount(1)
  // Pressed while the store is held. The viewer must see that something is being prepared, not
  // that there are no channels, and the press must still lead there once the store answers.
  await tab(page, 'TV en vivo').click()
  await expect(page.getByText('Preparando tu experiencia…')).toBeVisible()
  await expect(page.getByText('No hay canales')).toHaveCount(0)

  await page.evaluate(() => (window as unknown as {releaseStore: () => void}).releaseStore())
  await expectHomeLeft(page)
  await page.getByRole('button', {name: 'Canal 2', exact: true}).first().click()
  await expectPlaying(page)
})

/** The company's page, with more in its head than the build puts there. */
async function addToHead({origin}: Backend, markup: string) {
  // Fetched by Node, so the page's routes don't touch it. The replacement is a function because a
  // '$' in a plain string could be read as a pattern.
  const page = await (await fetch(`${origin}/brumal`)).text()
  return {contentType: 'text/html', body: page.replace('</head>', () => `${markup}</head>`)}
}

/**
 * Two ways a server answers for a file that is gone: a 404, or a page with status 200, which then
 * fails as a script.
 */
const missingScripts = {
  'isn’t there': {status: 404},
  'is the page again': {contentType: 'text/html', body: '<!DOCTYPE html>'},
}
for (const [what, answer] of Object.entries(missingScripts)) {
  test(`a page that was kept from an older version, whose code ${what}, gives way to the newest one once`, async ({
    page,
    backend,
  }) => {
    // The company counts its visits with another host's script, which the page can run but not read.
    await page.route('https://visits.example/**', route =>
      route.fulfill({contentType: 'text/javascript', headers: {'Access-Control-Allow-Origin': 'null'}}),
    )
    const newest = await addToHead(backend, '<script src="https://visits.example/count.js"></script>')
    await page.route('**/brumal', route => route.fulfill(newest))
    const kept = {...newest, body: newest.body.replaceAll('/js/web/', '/js/web/older-')}
    const maintenance = {contentType: 'text/html', body: '<h1>Mantenimiento</h1>'}
    // The route registered last is asked first. So the first request gets the kept page, the next
    // two get the maintenance page and later ones the newest. Only two pages may be opened, the
    // kept and the newest, so the maintenance page may be fetched but not shown.
    await page.route('**/brumal', route => route.fulfill(maintenance), {times: 2})
    await page.route('**/brumal', route => route.fulfill(kept), {times: 1})
    await page.route('**/older-*.js', route => route.fulfill(answer))
    // The server is still being filled.
    await page.route('**/index-*.js', route => route.fulfill(answer), {times: 1})
    let opened = 0
    page.on('domcontentloaded', () => opened++)
    await visit(page, '/brumal')
    await expectHome(page)
    expect(opened).toBe(2)
  })
}

test('scripts that extensions put into the page may fail as they like', async ({page, backend}) => {
  await page.route('**/blocked.js', route => route.abort())
  await page.route('**/failing.js', route => route.fulfill({body: 'missing()'}))
  const files = ['blocked', 'failing'].map(name => `<script src="/${name}.js"></script>`)
  // Put there by a script, a text fails at its first letter too.
  const texts = ['missing()', 'JSON.parse("<html>")', '<html>'].map(
    text =>
      `<script>document.head.append(Object.assign(document.createElement('script'), {text: '${text}'}))</script>`,
  )
  const withExtension = await addToHead(backend, [...files, ...texts].join(''))
  // Counts requests for the page. Had it taken these failures for missing code of its own, it
  // would ask for its address again and the count would pass 1.
  let asked = 0
  await page.route('**/brumal', route => {
    asked++
    return route.fulfill(withExtension)
  })
  await visit(page, '/brumal')
  await expectHome(page)
  expect(asked).toBe(1)
})

test('on a television OK leaves a section whose code can’t be had any more', async ({page}) => {
  await beTelevision(page)
  await page.route(/playerSections/, route => route.fulfill({status: 404}))
  await visit(page, '/')
  await expectHome(page)
  await tab(page, 'TV en vivo').click()
  await expect(page.getByRole('heading', {name: 'Algo salió mal'})).toBeVisible()
  await expect(page.getByRole('button', {name: 'Empezar de nuevo'})).toBeFocused()
  // The section's code can be had again before the new start. Enter then works without a move,
  // because the button already has the focus.
  await page.unroute(/playerSections/)
  await page.keyboard.press('Enter')
  await expectHome(page)
})

test('what a viewer may need days later comes while the server still has this version’s files', async ({
  page,
}) => {
  // The finished build's files are the list to tick off, so the build must exist beforehand. The
  // listener is set before the visit, and each response strikes the last part of its address from
  // the list.
  const awaited = new Set(readdirSync('dist/_expo/static/js/web').filter(name => !/^BackOffice/.test(name)))
  page.on('response', response => awaited.delete(response.url().split('/').at(-1) ?? ''))
  await visit(page, '/')
  await expect.poll(() => [...awaited]).toEqual([])
})

test('where scrollbars always show, none is a white strip beside the dark home', async ({openWithout}) => {
  const page = await openWithout('--hide-scrollbars')
  await visit(page, '/brumal')
  await expectHome(page)
  // Looks for an element with more content than height whose outer width exceeds its inner one,
  // the difference being the room the scrollbar takes. With hidden scrollbars there would be no
  // such room to measure.
  const [width, bar] = await page.evaluate(() => {
    const [scroller] = [...document.querySelectorAll<HTMLElement>('#root *')].filter(
      ({clientHeight, scrollHeight, offsetWidth, clientWidth}) =>
        scrollHeight > clientHeight && offsetWidth > clientWidth,
    )
    return [scroller.offsetWidth - scroller.clientWidth, scroller.getBoundingClientRect().right] as const
  })
  expect(width).toBeGreaterThan(5)
  const clip = {x: bar - width, y: 600, width, height: 60}
  const png = (await page.screenshot({clip})).toString('base64')
  const lightest = await page.evaluate(async data => {
    const image = new Image()
    image.src = `data:image/png;base64,${data}`
    await image.decode()
    const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d')!
    canvas.drawImage(image, 0, 0)
    // Each fourth byte is opacity, 255 in an opaque picture, and would hide the result, so it is
    // left out. A white strip would give 255, far above the limit of 100.
    return Math.max(
      ...canvas.getImageData(0, 0, image.width, image.height).data.filter((_, at) => at % 4 < 3),
    )
  }, png)
  expect(lightest).toBeLessThan(100)
})
