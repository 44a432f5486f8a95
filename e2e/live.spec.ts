/*
 * Tests live channels and radio in the browser, first with one set of tests repeated for a phone,
 * a desktop and a television, then with tests for what just one of them has. `openSection` starts
 * nearly all of them: it sets up a television if asked, loads the home and enters the section.
 * From there a test presses, holds or searches, and checks the channel's number and name, the
 * picture, the focus or the backend's list of requests. Where speed decides the result, the page's
 * clock is stopped or held, so that a slow machine gives the same answer.
 */
import type {Locator, Page, ViewportSize} from '@playwright/test'
import {
  beTelevision,
  expect,
  expectHomeLeft,
  expectPlaying,
  letPass,
  letRest,
  press,
  pressRested,
  showControls,
  test,
  visit,
} from './test'

/**
 * Inside this module the name hides the browser's own `Window` type. It describes one way to use
 * the app: how the page is set up and what its section is called there.
 */
type Window = {
  name: string
  /**
   * A television isn't made by window size or touch, so `use` can stay empty for it.
   * `beTelevision` does the work in `openSection`.
   */
  isTv?: boolean
  /** The section's name in the navigation. */
  live: string
  use: {viewport?: ViewportSize; hasTouch?: boolean; isMobile?: boolean}
}

/**
 * The order counts: a later test takes the television by its index, 2.
 */
const windows: Window[] = [
  {
    name: 'in a phone window',
    live: 'TV',
    use: {viewport: {width: 390, height: 844}, hasTouch: true, isMobile: true},
  },
  {name: 'in a desktop window', live: 'TV en vivo', use: {viewport: {width: 1280, height: 720}}},
  {name: 'as a television', isTv: true, live: 'TV en vivo', use: {}},
]

const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

/**
 * Without a third argument the section is the window's live one. 'Radio' has one name in all
 * windows and is passed explicitly. `beTelevision` has to come before the visit.
 */
async function openSection(page: Page, {isTv, live}: Pick<Window, 'isTv' | 'live'>, section = live) {
  if (isTv) await beTelevision(page)
  await visit(page, '/')
  await page.getByRole('banner').getByRole('button', {name: section, exact: true}).click()
  await expectHomeLeft(page)
}

const expectChannel = async (page: Page, number: number, name: string) => {
  // The exact text keeps 'CH 1' from matching 'CH 12'.
  await expect(page.getByText(`CH ${number}`, {exact: true})).toBeVisible()
  await expect(page.getByText(name, {exact: true}).last()).toBeVisible()
}

/**
 * The centre counts in window coordinates, so the target is scrolled into view first. A box at x =
 * 100 with a width of 60 gives 130. Without a box there is no point to press, and the test stops
 * here with a message.
 */
async function findCentre(target: Locator): Promise<[number, number]> {
  await target.scrollIntoViewIfNeeded()
  const box = await target.boundingBox()
  if (!box) throw new Error('There is nothing to press.')
  return [box.x + box.width / 2, box.y + box.height / 2]
}

/** A long press, with whatever the window is used with. */
async function hold(page: Page, target: Locator, {isTv, use}: Window) {
  // A remote has no pointer: the key acts on what has the focus, so the target is focused before
  // the key goes down.
  if (isTv) {
    await target.focus()
    await page.keyboard.down('Enter')
    await letPass(page, 800)
    return page.keyboard.up('Enter')
  }
  const [x, y] = await findCentre(target)
  if (use.hasTouch) {
    // A phone offers to save a picture that is pressed long.
    const pressed = await page.evaluate(([x, y]) => document.elementFromPoint(x, y)?.tagName, [x, y])
    expect(pressed).not.toBe('IMG')
    const devtools = await page.context().newCDPSession(page)
    await devtools.send('Input.dispatchTouchEvent', {type: 'touchStart', touchPoints: [{x, y}]})
    await letPass(page, 800)
    // A lifted finger leaves no touch points, hence the empty list.
    return devtools.send('Input.dispatchTouchEvent', {type: 'touchEnd', touchPoints: []})
  }
  await page.mouse.move(x, y)
  await page.mouse.down()
  await letPass(page, 800)
  await page.mouse.up()
}

/**
 * Both conditions apply to one element: it has the name and it has the focus. A button of that
 * name elsewhere doesn't satisfy the check.
 */
const expectFocusInView = (page: Page, name: string | RegExp) =>
  expect(page.getByRole('button', {name}).and(page.locator(':focus'))).toBeInViewport({ratio: 1})

for (const window of windows) {
  test.describe(window.name, () => {
    test.use(window.use)

    test('two presses bring a picture, and a step names the next channel before its picture is there', async ({
      page,
      backend,
    }) => {
      await openSection(page, window)
      await button(page, 'Canal 2').first().click()
      await expectPlaying(page)
      await expectChannel(page, 2, 'Canal 2')

      // The third channel's stream is held up for a minute. Its number and name must appear long
      // before a picture could.
      await backend.next({on: '/tv/canal-003', times: 0, delayMs: 60_000})
      await showControls(page)
      await button(page, 'Canal siguiente').click()
      await expectChannel(page, 3, 'Canal 3')
    })

    test('leaving the player forgets the steps that wait', async ({page, backend}) => {
      await page.clock.install()
      await openSection(page, window)
      await button(page, 'Canal 2').first().click()
      await expectPlaying(page)

      // Only a clock that waits for the test makes the steps quick on a slow machine too.
      await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))
      await showControls(page)
      // Three presses at 230 ms distance take 690 ms of the page's clock. Starting at channel 2,
      // the first leads to channel 3 and the others are still waiting when the player is left.
      for (let step = 0; step < 3; step++) {
        await button(page, 'Canal siguiente').click()
        // Shorter ones count as one press.
        await page.clock.runFor(230)
      }
      await button(page, 'Volver').first().click()
      // Five seconds give a forgotten step time to come out after all. It would show as a channel
      // number on the screen or as a request for channel 4.
      await page.clock.runFor(5000)
      await page.clock.resume()
      await expect(button(page, 'Canal 2').first()).toBeVisible()
      await expect(page.getByText(/^CH \d+$/)).toHaveCount(0)
      const opened = (await backend.calls('/tv')).map(({path}) => path)
      expect(opened).toContain('/tv/canal-003.m3u8')
      expect(opened).not.toContain('/tv/canal-004.m3u8')
    })

    test('a search by name plays the channel that it found', async ({page}) => {
      await openSection(page, window)
      // Button and field share their accessible name, and the role tells them apart.
      const search = button(page, 'Buscar canal')
      const field = page.getByRole('textbox', {name: 'Buscar canal'})
      // From the sofa, both need the ring that other controls have.
      const expectRing = async (control: Locator) => {
        if (window.isTv) await expect(control).toHaveCSS('border-color', 'rgb(255, 255, 255)')
      }
      await search.focus()
      await expectRing(search)
      await search.click()
      // Typed without tilde and accent, the word still has to find 'Ñandú TV'.
      await field.fill('nandu')
      // The field itself carries no ring. The element around it does, and '..' selects that
      // parent.
      await expectRing(field.locator('..'))
      // The rails below the search hold it too.
      await page.getByRole('dialog').getByRole('button', {name: 'Ñandú TV', exact: true}).click()
      await expectPlaying(page)
      await expect(page.getByText('Ñandú TV', {exact: true})).toBeVisible()

      // At a desk the keyboard goes on at what opened the search, which is gone.
      await press(page, 'Escape')
      await expect(search).toBeVisible()
      if (!window.isTv && !window.use.hasTouch) await expect(search).toBeFocused()
    })

    test('a long press makes a favourite, which is there after a reload', async ({page}) => {
      await openSection(page, window)
      await hold(page, button(page, 'Canal 2').first(), window)
      await expect(page.getByRole('heading', {name: 'Favoritos'})).toBeVisible()
      // Letting go after a long press must not count as a press too, which would start the
      // channel.
      await expect(page.getByText(/^CH \d+$/)).toHaveCount(0)
      if (window.isTv) await expectFocusInView(page, 'Canal 2')
      await openSection(page, window)
      await expect(page.getByRole('heading', {name: 'Favoritos'})).toBeVisible()
      // The label shows that the favourite came back from storage once, and that a single channel
      // is counted in the singular.
      await expect(button(page, 'Ver todos · 1 canal')).toBeVisible()

      if (!window.isTv) return
      // The second long press takes the favourite away, and the rail disappears with the focused
      // card. The focus then has to be on another channel that is fully in view.
      await hold(page, button(page, 'Canal 2').first(), window)
      await expect(page.getByRole('heading', {name: 'Favoritos'})).toHaveCount(0)
      await expectFocusInView(page, /^Canal/)
    })

    test('a category of the company’s own opens and plays', async ({page}) => {
      await openSection(page, window)
      await expect(page.getByRole('heading', {name: 'Selección'})).toBeVisible()
      // The company's category has seven channels, and its page must show all of them at once:
      // '1–7 de 7'.
      await button(page, 'Ver todos · 7 canales').click()
      await expect(page.getByText('1–7 de 7')).toBeVisible()
      // The category's page lies over the rails, so the last match is the card on top.
      await button(page, 'Satélite 2').last().click()
      await expectPlaying(page)
      await expect(page.getByText('Satélite 2', {exact: true})).toBeVisible()
    })

    test('a radio station plays', async ({page}) => {
      await openSection(page, window, 'Radio')
      await button(page, 'Brisa FM').first().click()
      await expectPlaying(page)
      await expectChannel(page, 1, 'Brisa FM')

      await showControls(page)
      // The numbers follow the order of the stations: from 'Brisa FM' at 1, a step leads to 'Onda
      // 1' at 2.
      await button(page, 'Canal siguiente').click()
      await expectChannel(page, 2, 'Onda 1')
      // A stream of sound alone has its station's logo for a picture.
      await expect(page.locator('#tovix-player-host img').first()).toBeVisible()
    })
  })
}

test('the preview begins at the bar, and the rails run to the window’s edge', async ({page}) => {
  await openSection(page, {live: 'TV en vivo'})
  const bar = await page.getByRole('banner').boundingBox()
  // Gives undefined as long as the preview has no box, so the poll waits for it to be drawn and to
  // settle right at the bar's lower edge.
  const findPreview = async () => (await button(page, 'Ver canal en pantalla completa').boundingBox())?.y
  await expect.poll(findPreview).toBe((bar?.y ?? 0) + (bar?.height ?? 0))

  // Just the height of the first card is needed, to look along its rail to the right.
  const [, y] = await findCentre(button(page, 'Canal 1').first())
  const readEdge = () =>
    page.evaluate(
      y =>
        document
          .elementFromPoint(innerWidth - 2, y)
          ?.closest('[role=button]')
          ?.getAttribute('aria-label'),
      y,
    )
  await expect.poll(readEdge).toMatch(/^Canal/)
})

test('a television’s viewer can read what stands where a picture is missing', async ({page}) => {
  const name = 'El canal de las noticias internacionales y del deporte'
  await page.route('**/graphql', async route => {
    const response = await route.fetch()
    // The quotation marks belong to the search, so 'Canal 30' keeps its name.
    await route.fulfill({response, body: (await response.text()).replaceAll('"Canal 3"', `"${name}"`)})
  })
  await openSection(page, {isTv: true, live: 'TV en vivo'})
  await button(page, 'Buscar canal').click()
  await page.getByRole('textbox', {name: 'Buscar canal'}).fill('internacionales')
  const card = button(page, name).last()
  // A part without a box counts as 0 high. The check for a height above 0 then fails, where a
  // missing icon would otherwise seem to end above the caption.
  const findPart = async (part: Locator) => (await part.boundingBox()) ?? {y: 0, height: 0}
  const icon = await findPart(card.locator('[aria-hidden]').first())
  const caption = await findPart(card.getByText(name))
  expect(icon.height).toBeGreaterThan(0)
  expect(icon.y + icon.height).toBeLessThanOrEqual(caption.y)

  await page.getByRole('textbox', {name: 'Buscar canal'}).fill('zzz')
  // The size has to begin with a 2 or 3 and a further digit: '24px' passes, '18px' doesn't.
  await expect(page.getByText('No hay canales que coincidan con «zzz».')).toHaveCSS('font-size', /^(2|3)\d/)
})

test('a remote’s digits tune a channel, and a number past the end says so', async ({page}) => {
  await openSection(page, {isTv: true, live: 'TV en vivo'})
  await expect(button(page, 'Canal 1').first()).toBeFocused()
  // Two digits in a row make one number, 12, and don't tune to channel 1 and then 2.
  await press(page, '1', '2')
  await expect(page.getByText('Presione OK para confirmar')).toBeVisible()
  await press(page, 'Enter')
  await expectChannel(page, 12, 'Canal 12')
  await expectPlaying(page)

  await press(page, '9', '9', '9')
  await expect(page.getByText('Canal no encontrado')).toBeVisible()
  // The message must go away by itself, and the channel that played before stays.
  await expect(page.getByText('Canal no encontrado')).toHaveCount(0)
  await expectChannel(page, 12, 'Canal 12')
})

test('a remote climbs back over every rail, then to the section’s controls, then to the tabs', async ({
  page,
}) => {
  await openSection(page, {isTv: true, live: 'TV en vivo'})
  await expect(button(page, 'Canal 1').first()).toBeFocused()
  const findControls = async () => (await button(page, 'Ver todos los canales').boundingBox())?.y
  const place = await findControls()
  const move = async (key: string) => {
    // The handle keeps the element itself. Comparing elements shows a move even between two cards
    // of the same name in neighbouring rails.
    const from = await page.evaluateHandle(() => document.activeElement)
    // Rails are drawn as they come near, which takes a slow machine a while.
    await expect(async () => {
      await press(page, key)
      expect(await from.evaluate(element => element === document.activeElement)).toBe(false)
    }).toPass()
    return page.evaluate(async () => {
      const readPlace = () => document.activeElement?.getBoundingClientRect().y
      // Lists scroll after the focus.
      for (let place: number | undefined; place !== readPlace(); ) {
        place = readPlace()
        await new Promise(resolve => setTimeout(resolve, 200))
      }
      return document.activeElement?.getAttribute('aria-label')
    })
  }
  // Four steps down lead from the first rail to the fifth. Of the six steps up, four land on
  // channels again, the fifth on the section's controls and the sixth on the tabs.
  for (let rail = 1; rail < 5; rail++) await move('ArrowDown')
  const climb: (string | null | undefined)[] = []
  for (let rail = 0; rail < 6; rail++) climb.push(await move('ArrowUp'))
  expect(climb.slice(0, 4).filter(name => !name?.startsWith('Canal'))).toEqual([])
  expect(climb[4]).toBe('Ver todos los canales')
  await expect(page.getByRole('banner').locator(':focus')).toHaveCount(1)
  // The preview above them is back too.
  await expect.poll(findControls).toBe(place)
})

test('a remote finds all of a category’s channels left of the first one', async ({page}) => {
  await openSection(page, {isTv: true, live: 'TV en vivo'})
  await expect(button(page, 'Canal 1').first()).toBeFocused()
  const all = button(page, 'Ver todos · 7 canales')
  await expect(all).toBeAttached()
  // Down to the category's rail, where the focus lies on its first card, then left of it.
  await press(page, 'ArrowDown', 'ArrowLeft')
  await expect(all).toBeFocused()
})

test('who takes the last favourite away on its page goes on beside where that was opened', async ({page}) => {
  const television = windows[2]
  await openSection(page, television)
  // The rail of favourites exists from here on, with one channel. Its button opens the page on
  // which the same channel is then taken away.
  await hold(page, button(page, 'Canal 2').first(), television)
  await button(page, 'Ver todos · 1 canal').focus()
  await pressRested(page)
  const favourite = page.getByRole('dialog').getByRole('button', {name: 'Canal 2', exact: true})
  await favourite.focus()
  await letRest(page)
  await hold(page, favourite, television)
  await press(page, 'Escape')
  // The button that opened the page went with the rail, so the focus can't return to it. It has to
  // be on something fully in view, and not in the bar.
  await expect(page.getByRole('heading', {name: 'Favoritos'})).toHaveCount(0)
  await expect(page.locator(':focus')).toBeInViewport({ratio: 1})
  await expect(page.getByRole('banner').locator(':focus')).toHaveCount(0)
})

test('an impatient second OK leaves the chosen channel', async ({page}) => {
  await openSection(page, {isTv: true, live: 'TV en vivo'})
  const first = button(page, 'Canal 2').first()
  await first.focus()
  // Once the focus has moved, the page's clock stands 300 ms later: a busy machine can't turn the second press into a late one.
  await page.evaluate(() => {
    const readClock = Date.now
    const holdClock = ({target}: FocusEvent) => {
      if ((target as Element).getAttribute('aria-label') !== 'Canal siguiente') return
      // The clock is held once. Without the removal, each later focus on the button would stop it
      // anew.
      removeEventListener('focusin', holdClock)
      const held = readClock() + 300
      // Every reading gives the same moment until the event 'clock-goes-on' puts the real function
      // back.
      Date.now = () => held
      addEventListener('clock-goes-on', () => (Date.now = readClock))
    }
    addEventListener('focusin', holdClock)
  })
  // The first press opens channel 2, and the focus moves to the button for the next channel. The
  // second press hits that button, yet channel 2 has to stay.
  await press(page, 'Enter')
  await expect(button(page, 'Canal siguiente')).toBeFocused()
  await press(page, 'Enter')
  await page.evaluate(() => dispatchEvent(new Event('clock-goes-on')))
  await expectPlaying(page)
  await expectChannel(page, 2, 'Canal 2')

  // On the button that steps on, each press is meant. Closer than a hand is, two are one.
  await letRest(page)
  await press(page, 'Enter')
  await letPass(page, 250)
  // 250 ms after the press before, this one counts separately: from channel 2 two steps lead to 4.
  await press(page, 'Enter')
  await expectChannel(page, 4, 'Canal 4')
})

test('arrows pressed while the splash lies over the channels move nothing', async ({page}) => {
  await beTelevision(page)
  await visit(page, '/')
  await expect(page.getByRole('banner').getByRole('button', {name: 'Inicio'})).toBeFocused()
  // The splash stays ten times as long, else a slow machine's cards come when it leaves. The page itself presses.
  await page.evaluate(() => {
    const setTimer = window.setTimeout
    Object.assign(window, {
      // Timers under 400 ms keep their length, so presses and focus work as usual. One of 400 ms
      // becomes 4000. Intervals aren't touched.
      setTimeout: (task: () => void, ms = 0) => setTimer(task, ms < 400 ? ms : 10 * ms),
    })
    const isSplashOnTop = () => {
      // Climbs from the element at the window's centre to the nearest one that holds the splash's
      // text. If that one also contains 'Canal', it encloses the channels too, so the splash isn't
      // what lies on top.
      let part = document.elementFromPoint(innerWidth / 2, innerHeight / 2)
      while (part && !part.textContent?.includes('Preparando tu experiencia…')) part = part.parentElement
      return part !== null && !part.textContent?.includes('Canal')
    }
    const arrow = {key: 'ArrowRight', bubbles: true, cancelable: true}
    setInterval(() => {
      if (!isSplashOnTop()) return
      for (const type of ['keydown', 'keyup'])
        document.activeElement?.dispatchEvent(new KeyboardEvent(type, arrow))
    }, 100)
  })
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo'}).click()
  await expectHomeLeft(page)
  // An arrow that got through would have moved the focus to the right, away from the first
  // channel.
  await expect(button(page, 'Canal 1').first()).toBeFocused()
})

test('slow logos don’t hold up the channel that is pressed', async ({page, backend}) => {
  // They lie on the streams' host, to which a browser opens six connections.
  await backend.next({on: '/art/canal', times: 0, delayMs: 80_000})
  await openSection(page, {live: 'TV en vivo'})
  await button(page, 'Canal 5').first().click()
  await expectPlaying(page)
  // At most five logos may be requested, so that one of the six connections remains for the
  // stream.
  expect((await backend.calls('/art/canal')).length).toBeLessThan(6)
})

test.describe('with a plain mouse', () => {
  test.use({viewport: {width: 1280, height: 720}})

  test('the cards beyond the window’s edge come in', async ({page}) => {
    await openSection(page, {live: 'TV en vivo'})
    const card = button(page, 'Canal 2').first()
    await card.hover()
    const before = await card.boundingBox()
    await page.getByRole('button', {name: 'Siguientes'}).first().click()
    // The card has to move more than 300 px to the left: from x = 400 to below 100. A card that
    // has no box any more counts as far outside, at -9999.
    await expect.poll(async () => (await card.boundingBox())?.x ?? -9999).toBeLessThan((before?.x ?? 0) - 300)
    await expect(page.getByRole('button', {name: 'Anteriores'})).toBeVisible()
  })

  test('at a rail’s end, where its arrow goes, the next press of a quick series starts no channel', async ({
    page,
  }) => {
    await page.clock.install()
    await openSection(page, {live: 'TV en vivo'})
    // A short rail: one press leads to its end, another back.
    await button(page, 'Ñandú TV').first().hover()
    await button(page, 'Siguientes').click()
    await expect(button(page, 'Siguientes')).toHaveCount(0)
    const arrow = button(page, 'Anteriores')
    // The point is measured while the arrow exists. The second press needs it when the arrow is
    // gone and a locator would wait in vain.
    const [x, y] = await findCentre(arrow)
    // Only a clock that waits for the test makes the second press quick on a slow machine too.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 2000))
    await page.mouse.click(x, y)
    // Time advances in steps of 20 ms until the arrow has gone, so the second press follows as
    // soon as it can by the page's clock.
    await expect(async () => {
      await page.clock.runFor(20)
      await expect(arrow).toHaveCount(0, {timeout: 200})
    }).toPass()
    // The pointer hasn't moved since the first click. A click count of 2 reports the press as the
    // second of a double click, now on the card that lies there.
    await page.mouse.down({clickCount: 2})
    await page.mouse.up({clickCount: 2})
    await page.clock.runFor(2000)
    // The arrow of the rail is back in view and the section is still there, so no player has
    // opened over it.
    await expect(button(page, 'Siguientes')).toBeVisible()
  })
})
