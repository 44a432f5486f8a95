/*
 * Drives the player in a real browser by keyboard, mouse, touch and a television's remote, and
 * compares what it shows and plays with what was asked of it. Channels are reached through the
 * home, while films come from a page that is bundled once for a worker and served under the
 * backend's origin. The helpers find controls by role and name and then poll, since the picture
 * may follow an input late. Two tests install the page's clock before the visit, to stop it and
 * move it by hand.
 */
import {execFileSync} from 'node:child_process'
import {mkdtempSync, readFileSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import type {Locator, Page} from '@playwright/test'
import {
  test as base,
  beTelevision,
  expect,
  expectHomeLeft,
  expectPlaying,
  letPass,
  letRest,
  press,
  readPicture,
  showControls,
  visit,
} from './test'

declare global {
  interface Window {
    /** How often each component was drawn, and in how many commits. */
    drawings: Map<string, number>
  }
}

/** No section of the home plays a film yet: this page does, made by the app's own bundler. */
const test = base.extend<{openPlayer: (kind: 'film' | 'error') => Promise<void>}, {filmScript: string}>({
  filmScript: [
    // biome-ignore lint/correctness/noEmptyPattern: the first argument must be a pattern
    async ({}, use) => {
      // Bundling is slow, so it is done once for a worker, with five minutes allowed, and the
      // worker's tests share the result. A folder of its own keeps workers side by side from
      // overwriting each other's script.
      const folder = mkdtempSync(join(tmpdir(), 'tovix-player-'))
      const script = join(folder, 'player.js')
      const options = {
        platform: 'web',
        'entry-file': 'e2e/pages/playerPage.tsx',
        dev: 'false',
        minify: 'false',
      }
      const words = Object.entries({...options, 'bundle-output': script, 'assets-dest': folder})
      execFileSync(
        process.execPath,
        [
          'node_modules/expo/bin/cli',
          'export:embed',
          ...words.flatMap(([name, value]) => [`--${name}`, value]),
        ],
        {env: {...process.env, CI: '1', NODE_ENV: 'production'}, stdio: 'ignore'},
      )
      // The script is handed on as text, not as a path. What follows runs once the worker is done
      // with the fixture.
      await use(readFileSync(script, 'utf8'))
      rmSync(folder, {recursive: true})
    },
    {scope: 'worker', timeout: 300_000},
  ],
  openPlayer: async ({page, backend, filmScript}, use) => {
    const html = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<style>html,body,#root{height:100%;margin:0}#root{display:flex}</style>
<div id="root"></div><script src="/film/player.js"></script>`
    // An address ending in .js gets the bundle, and other addresses get the page around it. The
    // one openPlayer visits ends in its query, so it gets the page.
    await page.route(`${backend.origin}/film/**`, route =>
      route.request().url().endsWith('.js')
        ? route.fulfill({contentType: 'text/javascript', body: filmScript})
        : route.fulfill({contentType: 'text/html', body: html}),
    )
    await use(async kind => {
      await visit(page, `/film/?kind=${kind}&source=${backend.origin}`)
      // A failing player has no picture to wait for, so a test of the 'error' kind must itself
      // wait for what it needs.
      if (kind === 'film') await expectPlaying(page)
    })
  },
})

/**
 * The name must match whole, or 'Canal 2' would also find 'Canal 20'. Several elements may bear
 * one name, and acting on more than one match throws, hence the first.
 */
const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).first()

/** Hidden controls stay in their place. */
const isHidden = (page: Page, name: string) =>
  button(page, name).evaluate(element => !!element.closest('[inert]'))

/**
 * Asks again until the named fields agree or the time is up. Fields left out may have any value:
 * {volume: 90} says nothing about isPaused.
 */
const expectPicture = (page: Page, picture: Record<string, unknown>) =>
  expect.poll(() => readPicture(page)).toMatchObject(picture)
const expectFullscreen = (page: Page, isFull: boolean) =>
  expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(isFull)

async function clickControl(page: Page, name: string) {
  await showControls(page)
  await button(page, name).click()
}

async function drag(page: Page, [fromX, fromY]: number[], [toX, toY]: number[]) {
  await page.mouse.move(fromX, fromY)
  await page.mouse.down()
  await page.mouse.move(toX, toY, {steps: 4})
  await page.mouse.up()
}

/** Between the lightest and the darkest point of what is seen there. */
async function readContrast(locator: Locator) {
  // The screenshot holds what is really seen there, with the layers above and below the element,
  // which its computed colours wouldn't tell. A canvas in the page decodes it, so Node needs no
  // PNG reader.
  const png = await locator.screenshot()
  return locator.evaluate(async (_, data) => {
    const image = new Image()
    image.src = `data:image/png;base64,${data}`
    await image.decode()
    const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d')!
    canvas.drawImage(image, 0, 0)
    const {data: bytes} = canvas.getImageData(0, 0, image.width, image.height)
    // Four bytes make a pixel, and the fourth, its opacity, is left out. The power of 2.2 comes
    // close to sRGB's curve. White on black gives (1 + 0.05) / (0 + 0.05) = 21, and one flat
    // colour gives 1.
    const toLight = (byte: number) => (byte / 255) ** 2.2
    const lights = Array.from(
      {length: bytes.length / 4},
      (_, at) =>
        0.2126 * toLight(bytes[4 * at]) +
        0.7152 * toLight(bytes[4 * at + 1]) +
        0.0722 * toLight(bytes[4 * at + 2]),
    ).sort((a, b) => a - b)
    return (lights.at(-1)! + 0.05) / (lights[0] + 0.05)
  }, png.toString('base64'))
}

/**
 * Looks before it presses, so a button that already has the focus costs no key. The limit of 60
 * ends the search where the focus is caught somewhere. Afterwards the focus stays on the button,
 * and a test can press Enter again without another search.
 */
async function tabTo(page: Page, name: string) {
  for (let tries = 0; tries < 60; tries++) {
    if (await button(page, name).evaluate(element => element === document.activeElement)) return
    await press(page, 'Tab')
  }
  throw new Error(`The tab key never reached "${name}".`)
}

test('a channel obeys the keyboard alone', async ({page}) => {
  await visit(page, '/')
  const pressButton = async (name: string) => {
    await tabTo(page, name)
    await press(page, 'Enter')
  }
  await pressButton('TV en vivo')
  await expectHomeLeft(page)
  await pressButton('Canal 2')
  await expectPlaying(page)

  await press(page, ' ')
  await expectPicture(page, {isPaused: true})
  await press(page, ' ')
  await expectPlaying(page)
  await press(page, 'ArrowDown', 'ArrowDown')
  await expectPicture(page, {volume: 90})
  // Muting shows as volume 0. The second Enter, on the button that still has the focus, must bring
  // back the 90 from before and not the full volume.
  await pressButton('Silenciar o activar volumen')
  await expectPicture(page, {volume: 0})
  await press(page, 'Enter')
  await expectPicture(page, {volume: 90})

  await pressButton('Canal siguiente')
  await expect(page.getByText('CH 3', {exact: true})).toBeVisible()
  await expectPlaying(page)
  await pressButton('Canal anterior')
  await expect(page.getByText('CH 2', {exact: true})).toBeVisible()

  await pressButton('Pantalla completa')
  await expectFullscreen(page, true)
  await press(page, 'Enter')
  await expectFullscreen(page, false)
  // The viewer goes on from the card that opened the player.
  await press(page, 'Escape')
  await expect(button(page, 'Canal 3')).toBeVisible()
  await expect(button(page, 'Canal 2')).toBeFocused()
  await press(page, 'Tab')
  await expect(button(page, 'Canal 3')).toBeFocused()
})

test('a channel obeys the mouse alone, also when the clock is set back meanwhile', async ({page}) => {
  await visit(page, '/')
  await button(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await button(page, 'Canal 2').click()
  await expectPlaying(page)

  await clickControl(page, 'Pausar')
  await expectPicture(page, {isPaused: true})
  await clickControl(page, 'Reproducir o pausar')
  await expectPlaying(page)
  // From here on the page reads an hour less. Controls whose leaving was reckoned from Date.now()
  // would stay for that hour, and the poll below would run out of time.
  await page.evaluate(() => {
    const now = Date.now
    Date.now = () => now() - 3_600_000
  })
  await expect.poll(() => isHidden(page, 'Canal siguiente')).toBe(true)
  // Under controls that still move, the way would be measured short.
  await letRest(page)
  await drag(page, [900, 300], [900, 330])
  await expectPicture(page, {volume: 70})
  await clickControl(page, 'Silenciar o activar volumen')
  await expectPicture(page, {volume: 0})

  await clickControl(page, 'Canal siguiente')
  await expect(page.getByText('CH 3', {exact: true})).toBeVisible()
  await expectPlaying(page)
  await clickControl(page, 'Canal anterior')
  await expect(page.getByText('CH 2', {exact: true})).toBeVisible()

  await clickControl(page, 'Pantalla completa')
  await expectFullscreen(page, true)
  await clickControl(page, 'Pantalla completa')
  await expectFullscreen(page, false)
  await clickControl(page, 'Volver')
  await expect(button(page, 'Canal 3')).toBeVisible()
})

test('the smallest texts can be read over a white picture', async ({page}) => {
  await page.clock.install()
  await visit(page, '/')
  await button(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await button(page, 'Canal 2').click()
  await expectPlaying(page)
  // Moves the video's image out of its box, which leaves the white background where the picture
  // was.
  await page.addStyleTag({content: 'video {object-position: -9999px 0; background: #ffffff}'})
  // The controls stay as they are while the clock stands.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))
  await page.mouse.move(600, 300)
  await page.mouse.move(640, 300)
  await page.clock.runFor(500)
  for (const text of ['Deportes', 'Codec: DIRECTO']) {
    expect(await readContrast(page.getByText(text, {exact: true}).last())).toBeGreaterThan(4.5)
  }
})

test('a film is sought by keys and by its bar', async ({page, openPlayer}) => {
  await openPlayer('film')
  // Paused first, so that the second stands still between two readings. Two steps forward and one
  // back come to 15 seconds, and the double click adds 10, which makes 25. Closeness to 0 digits
  // allows less than half a second of difference.
  await press(page, ' ')
  const {second} = (await readPicture(page))!
  await press(page, 'ArrowRight', 'ArrowRight', 'ArrowLeft')
  await expect.poll(async () => (await readPicture(page))!.second).toBeCloseTo(second + 15, 0)

  await page.mouse.dblclick(1100, 300)
  await expect.poll(async () => (await readPicture(page))!.second).toBeCloseTo(second + 25, 0)
  expect(await page.evaluate(() => getSelection()?.toString())).toBe('')

  const bar = page.getByRole('slider', {name: 'Progreso'})
  const {x, y, width, height} = (await bar.boundingBox())!
  const middle = y + height / 2
  // Half of the bar is second 300, which makes the film 600 seconds long. At 80 percent it is then
  // at 480, shown as 8:00.
  await page.mouse.click(x + width / 2, middle)
  await expect.poll(async () => (await readPicture(page))!.second).toBeCloseTo(300, 0)

  await page.mouse.move(x + width / 2, middle)
  await page.mouse.down()
  await page.mouse.move(x + width * 0.8, middle, {steps: 4})
  // Read while the button is still down, because the knob has to follow the pointer before it is
  // let go. The -1 allows its middle to be less than 5 pixels off.
  const knob = (await bar.locator('div').last().boundingBox())!
  expect(knob.x + knob.width / 2).toBeCloseTo(x + width * 0.8, -1)
  await page.mouse.up()
  await expect.poll(async () => (await readPicture(page))!.second).toBeCloseTo(480, 0)
  await expect(page.getByText('8:00')).toBeVisible()

  // Past its end there is nothing; least of all its beginning.
  await press(page, ' ')
  await page.mouse.click(x + width - 1, middle)
  const hasEnded = () => page.evaluate(() => [...document.querySelectorAll('video')].some(({ended}) => ended))
  await expect.poll(hasEnded).toBe(true)
  // Two steps forward from the end mustn't lead round to the start, and the step back must have
  // the film play on from near 600. Resting after each key lets one step take effect before the
  // next.
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowLeft']) {
    await press(page, key)
    await letRest(page)
  }
  await expectPlaying(page)
  expect((await readPicture(page))!.second).toBeGreaterThan(584)
})

test.describe('on a phone', () => {
  test.use({viewport: {width: 844, height: 390}, hasTouch: true, isMobile: true})

  test('a film held sideways is steered at its edges, and locked', async ({page, openPlayer}) => {
    await openPlayer('film')
    const {x, y, width, height} = (await page.getByRole('slider', {name: 'Volumen'}).boundingBox())!
    // The slider is full at its top and silent at its foot, so letting go three quarters of the
    // way down leaves 25.
    await drag(page, [x + width / 2, y + 4], [x + width / 2, y + height * 0.75])
    await expectPicture(page, {volume: 25})

    await button(page, 'Transmitir').tap()
    const message = (await page.getByText('Cast no disponible aún').boundingBox())!
    const play = (await button(page, 'Pausar').boundingBox())!
    expect(message.y + message.height).toBeLessThanOrEqual(play.y)

    await button(page, 'Bloquear controles').tap()
    // The film plays on behind the lock, so its second can't be compared as equal. A limit of 20
    // seconds leaves room for playing, but not for a long jump made by the drag.
    const {second} = (await readPicture(page))!
    await drag(page, [300, 200], [600, 200])
    await expect(button(page, 'Pausar')).toHaveCount(0)
    await letPass(page, 500)
    expect((await readPicture(page))!.second).toBeLessThan(second + 20)
    await button(page, 'Desbloquear controles').tap()
    await button(page, 'Pausar').tap()
    await expectPicture(page, {isPaused: true})

    await page.setViewportSize({width: 568, height: 320})
    const readBox = async (name: string) => (await page.getByRole('slider', {name}).boundingBox())!
    // The layout follows the new size a moment later. Boxes read before the bar is narrower than
    // the screen could still be the old ones.
    await expect.poll(async () => (await readBox('Progreso')).width).toBeLessThan(568)
    const volume = await readBox('Volumen')
    expect(volume.y + volume.height).toBeLessThanOrEqual((await readBox('Progreso')).y)
  })

  test('a dead channel can be loaded again while the controls show', async ({page, backend}) => {
    await visit(page, '/')
    await backend.next({on: '/tv/canal-002', times: 0, reply: {status: 404, type: 'text/plain', body: ''}})
    await button(page, 'TV en vivo').tap()
    await expectHomeLeft(page)
    await button(page, 'Canal 2').tap()
    const reload = button(page, 'Volver a cargar el canal')
    await expect(reload).toBeVisible()
    await press(page, 'ArrowUp')
    await expect.poll(() => isHidden(page, 'Subtítulos')).toBe(false)
    // A tap alone would wait until the controls have left.
    const isOnTop = await reload.evaluate(element => {
      const {x, y, width, height} = element.getBoundingClientRect()
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
    expect(isOnTop).toBe(true)
    await reload.tap()
    await expect(page.getByText('Reconectando…')).toBeVisible()
  })

  test('subtitles lie above the controls of a film held sideways', async ({page, openPlayer}) => {
    await page.setViewportSize({width: 390, height: 844})
    await openPlayer('film')
    await button(page, 'Subtítulos').tap()
    await page.setViewportSize({width: 844, height: 390})
    await expect(button(page, 'Pausar')).toBeVisible()
    // At once, before the controls leave by themselves.
    expect(await readContrast(page.getByText('Subtítulos (vista previa)'))).toBeGreaterThan(12)
  })

  const openChannelUpright = async (page: Page) => {
    await page.setViewportSize({width: 390, height: 844})
    await visit(page, '/')
    await button(page, 'TV').tap()
    await expectHomeLeft(page)
    await button(page, 'Canal 2').tap()
    await expectPlaying(page)
  }

  test('a picture that fills the screen is whole, also where the phone can’t be turned', async ({page}) => {
    await openChannelUpright(page)
    await button(page, 'Pantalla completa').tap()
    await expectFullscreen(page, true)
    await expectPicture(page, {fit: 'contain'})
  })

  test('an iPhone, where only a video can fill the screen, is left as it was found there', async ({page}) => {
    // Runs before the page's own code, so the app finds no way to fill the screen with an element
    // and has to ask the video. The class 'fills' marks the video that was asked, and both ways
    // out send the event that tells the app its full screen has ended.
    await page.addInitScript(() => {
      Reflect.deleteProperty(Element.prototype, 'requestFullscreen')
      Object.defineProperty(document, 'fullscreenEnabled', {value: false})
      const end = (video: HTMLVideoElement) => {
        video.classList.remove('fills')
        video.dispatchEvent(new Event('webkitendfullscreen'))
      }
      Object.assign(HTMLVideoElement.prototype, {
        webkitEnterFullscreen(this: HTMLVideoElement) {
          this.classList.add('fills')
        },
        webkitExitFullscreen(this: HTMLVideoElement) {
          end(this)
        },
        // The phone's own button for the way back.
        pressDone(this: HTMLVideoElement) {
          this.pause()
          end(this)
        },
      })
    })
    await openChannelUpright(page)
    // As a preview would stand there.
    await page.evaluate(() => {
      // Put first in the body, to be found by an app that simply takes the document's first video.
      // Its width of 40 pixels would then fail the check for more than 300.
      const preview = document.createElement('video')
      preview.style.cssText = 'position: fixed; width: 40px; height: 30px'
      document.body.prepend(preview)
    })

    const filling = page.locator('video.fills')
    const pressDone = () =>
      filling.evaluate(video => (video as unknown as {pressDone: () => void}).pressDone())
    await button(page, 'Pantalla completa').tap()
    await expect(filling).toHaveCount(1)
    expect(await filling.evaluate(video => video.clientWidth)).toBeGreaterThan(300)
    // Done pauses the video before the full screen ends. The channel was playing, so the app has
    // to set it going again.
    await pressDone()
    await expectPlaying(page)

    await button(page, 'Pantalla completa').tap()
    await expect(filling).toHaveCount(1)
    // Now the viewer pauses while the video fills the screen, some time before Done. That pause is
    // the viewer's own and must outlast the way back.
    await filling.evaluate(video => (video as HTMLVideoElement).pause())
    await letRest(page)
    await letRest(page)
    await pressDone()
    await letRest(page)
    await letRest(page)
    await expectPicture(page, {isPaused: true})
  })
})

test('the controls leave after their time, with the pointer, and come back with the focus', async ({
  page,
}) => {
  await page.clock.install()
  await visit(page, '/')
  await button(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await button(page, 'Canal 2').click()
  await expectPlaying(page)
  await page.mouse.move(640, 300)
  const readPointer = () => page.evaluate(() => getComputedStyle(document.elementFromPoint(640, 300)!).cursor)
  await expect.poll(readPointer).toBe('none')
  await page.mouse.move(660, 300)
  await expect.poll(readPointer).not.toBe('none')
  // A slow machine would let them leave before the test looks.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))
  for (const name of ['Subtítulos', 'Actualizar']) {
    // With the clock stopped, time passes through runFor: after 4.5 seconds the focus is still
    // there, and after 5.5 it has gone. Tab must then bring it back to the same button and not
    // move on to the next.
    await tabTo(page, name)
    await page.clock.runFor(4500)
    await expect(button(page, name)).toBeFocused()
    await page.clock.runFor(1000)
    await expect(button(page, name)).not.toBeFocused()
    await press(page, 'Tab')
    await page.clock.runFor(100)
    await expect(button(page, name)).toBeFocused()
  }
})

test('a remote finds its way to a dead channel’s reload button and back', async ({page, backend}) => {
  await beTelevision(page)
  await visit(page, '/')
  await backend.next({on: '/tv/canal-002', times: 0, reply: {status: 404, type: 'text/plain', body: ''}})
  await button(page, 'TV en vivo').click()
  await expectHomeLeft(page)
  await button(page, 'Canal 2').click()
  const reload = button(page, 'Volver a cargar el canal')
  await expect(reload).toBeVisible()
  await expect(button(page, 'Canal siguiente')).toBeFocused()
  // The dock learns of its new neighbour a moment after it was drawn.
  await letPass(page, 200)
  await press(page, 'ArrowUp')
  await expect(reload).toBeFocused()
  // The rule goes before Enter is pressed, or loading again would meet the same 404. The focus
  // then has to pass to a control that remains, since a remote has no pointer to find one.
  await backend.dropRules()
  await press(page, 'Enter')
  await expect(page.getByText('Reconectando…')).toBeVisible()
  await expect(button(page, 'Canal siguiente')).toBeFocused()
  await expectPlaying(page)
})

test('a remote finds its way out of a player that failed', async ({page, openPlayer}) => {
  await beTelevision(page)
  await openPlayer('error')
  await expect(button(page, 'Reintentar')).toBeFocused()
  await press(page, 'ArrowRight')
  await expect(button(page, 'Volver')).toBeFocused()
  // Read from the sofa.
  expect((await button(page, 'Volver').boundingBox())!.height).toBeGreaterThan(44)
  await press(page, 'Enter')
  await expect(button(page, 'Abrir')).toBeVisible()
})

test('a ticking clock and leaving controls draw only themselves anew', async ({page, openPlayer}) => {
  // React looks for the hook when its own code loads, so it has to be in the page before the
  // film's script.
  await page.addInitScript(noteDrawings)
  await openPlayer('film')
  // What came over the picture while it loaded still fades.
  await letRest(page)
  // The time is measured and not taken as four seconds, because a timer may come late on a busy
  // machine. Four seconds allow 10 commits, and five allow 12.
  const {ticking, seconds} = await page.evaluate(async () => {
    const started = performance.now()
    window.drawings.clear()
    await new Promise(resolve => setTimeout(resolve, 4000))
    return {ticking: Object.fromEntries(window.drawings), seconds: (performance.now() - started) / 1000}
  })
  expect(ticking.TitleProgress).toBeGreaterThan(4)
  // Two a second, and none for the bar's way from one place to the next.
  expect(ticking.commits).toBeLessThanOrEqual(2 * seconds + 2)
  expect(Object.keys(ticking).filter(name => !clockParts.has(name))).toEqual([])

  await expect.poll(() => isHidden(page, 'Subtítulos')).toBe(true)
  // The map wasn't cleared again, so it still holds the ticking. CinemaPane isn't among the
  // clock's parts and wasn't drawn then, so its one drawing belongs to what came after.
  const leaving = await page.evaluate(() => Object.fromEntries(window.drawings))
  expect(leaving.CinemaPane).toBe(1)
  for (const name of ['PlayerDock', 'Icon', 'Reproductor', 'StreamStatusCard']) {
    expect(leaving).not.toHaveProperty(name)
  }
})

const clockParts = new Set([
  'commits',
  'TitleProgress',
  'PlayerProgressBar',
  'GlideView',
  'View',
  'Text',
  'LocaleProvider',
])

/** What React tells its developer tools at each commit. */
function noteDrawings() {
  // The few fields read here of what React keeps for each place in its tree. alternate is the same
  // place in the tree before, or null where it is new.
  type Fiber = {
    flags: number
    type: string | {name?: string; displayName?: string} | null
    child: Fiber | null
    sibling: Fiber | null
    alternate: Fiber | null
  }
  const performedWork = 1
  const drawings = new Map<string, number>()
  const note = (name: string) => drawings.set(name, (drawings.get(name) ?? 0) + 1)
  // Plain elements have a string as their type and aren't counted, nor are components without a
  // name, but the walk goes on below them. A new fiber has no alternate: its child, null at the
  // least, doesn't equal undefined, so it isn't taken for unchanged.
  const visit = (fiber: Fiber) => {
    const name = typeof fiber.type === 'string' ? '' : fiber.type?.displayName || fiber.type?.name
    if (name && fiber.flags & performedWork) note(name)
    // React went no further here.
    if (fiber.child === fiber.alternate?.child) return
    for (let child = fiber.child; child; child = child.sibling) visit(child)
  }
  Object.assign(window, {
    drawings,
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: {current: Fiber}) => {
        note('commits')
        visit(root.current)
      },
      onPostCommitFiberRoot() {},
      onCommitFiberUnmount() {},
    },
  })
}
