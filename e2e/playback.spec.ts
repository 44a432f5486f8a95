/*
 * Plays real streams in a small bundled page and watches the playback controller through what that
 * page puts on its window. A test opens the page, hands it an address with play, and then polls
 * the controller's state until the picture runs. Most streams come from the backend fixture, which
 * also records the requests. For losses in the middle of a stream there are two small servers at
 * the end, whose returned functions damage or cut what they send, and which the test has to close
 * itself.
 */
import {readFileSync} from 'node:fs'
import {createServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import type {BrowserContext, Page} from '@playwright/test'
import {endlessSegments} from '../backend/source/clips'
import {openBundledPage} from '../bench/openBundledPage.mjs'
import {findChromium} from '../scripts/findChromium.mjs'
import {expect, test} from './test'

// The playback controller alone with its picture: what the journeys of the app take for granted.

test.use({
  // Whatever looks into the page counts as a press for the autoplay rules, a recording too.
  trace: 'off',
  launchOptions: {
    executablePath: findChromium(),
    args: [
      '--autoplay-policy=document-user-activation-required',
      // The page and a second server on this machine count as two networks.
      '--disable-features=LocalNetworkAccessChecks',
    ],
  },
})

/**
 * The page is served under the backend's origin, so streams from there need no permission across
 * origins.
 */
const openPlayer = (context: BrowserContext, origin: string): Promise<Page> =>
  openBundledPage(context, origin, 'bench/playbackPage.tsx')

const play = async (page: Page, url: string, more = {}) => {
  // The function exists only once the bundle has run, so calling it straight after opening could
  // come too early.
  await page.waitForFunction(() => window.play)
  await page.evaluate(([address, input]) => window.play(address, input), [url, more] as const)
}

const readState = (page: Page) =>
  page.evaluate(() => {
    const {playback, channelError, isChannelLoading, positionStore, soundBlocked} = window.controller
    // Rounded down to whole seconds: 7990 milliseconds count as 7.
    const seconds = Math.floor(positionStore.getSnapshot().positionMillis / 1000)
    return {...playback, channelError, isChannelLoading, seconds, soundBlocked}
  })

/**
 * A controller that says it is playing may still stand on one picture. So the position is read
 * once and has to pass that second as well.
 */
const expectPlaying = async (page: Page) => {
  await expect.poll(() => readState(page)).toMatchObject({isPlaying: true, hasFrame: true, channelError: ''})
  const {seconds} = await readState(page)
  await expect.poll(async () => (await readState(page)).seconds).toBeGreaterThan(seconds)
}

const streams = [
  ['HLS', '/tv/canal-001.m3u8'],
  ['a numbered channel', '/live/brumal/demo/301.ts'],
  ['a film', '/cine/faro.mp4'],
  ['a film in the other container', '/movie/brumal/demo/55.mkv'],
  ['radio', '/radio/onda-1.m3u8'],
]
for (const [name, path] of streams) {
  test(`plays ${name}`, async ({context, backend}) => {
    const page = await openPlayer(context, backend.origin)
    await play(page, backend.origin + path)
    await expectPlaying(page)
  })
}

test('plays an endless MPEG-TS stream that has no other form', async ({context, backend}) => {
  const page = await openPlayer(context, backend.origin)
  await play(page, `${backend.origin}/tv/senal-sin-fin.ts`)
  await expectPlaying(page)
  // Exactly one request may have been made: the player must not first try the address in another
  // form.
  expect((await backend.calls('/tv')).map(({path}) => path)).toEqual(['/tv/senal-sin-fin.ts'])
})

test('three quick channel changes end on one playing channel', async ({context, backend}) => {
  const page = await openPlayer(context, backend.origin)
  for (const channel of ['001', '002', '003', '004']) {
    await play(page, `${backend.origin}/tv/canal-${channel}.m3u8`)
    // Long enough for a channel to start loading and too short for it to settle, so each change
    // cuts into the one before.
    await page.waitForTimeout(80)
  }
  await expectPlaying(page)
  const before = (await backend.calls('/tv')).length
  await page.waitForTimeout(5000)
  const listLater = async () => (await backend.calls('/tv')).slice(before).map(({path}) => path)
  // Only requests made after the channel was seen playing count. One for an earlier channel would
  // stay in the list and fail the test, while the poll allows for the next request of the last
  // channel still being on its way.
  await expect.poll(async () => new Set(await listLater())).toEqual(new Set(['/tv/canal-004.m3u8']))
})

test('a channel that is gone says so, and plays when it is back', async ({context, backend}) => {
  await backend.next({on: '/tv/canal-012', times: 0, reply: {status: 404, type: 'text/plain', body: ''}})
  const page = await openPlayer(context, backend.origin)
  // Own lists name another server than the stream's, which a browser can't tell it.
  const playbackStreamHeaders = {streamReferrer: 'http://lista.example/'}
  // The short delay between tries keeps the wait after the channel's return small.
  await play(page, `${backend.origin}/tv/canal-012.m3u8`, {streamReconnectDelaySec: 3, playbackStreamHeaders})
  await expect(page.getByText('Problemas de red. Compruebe la conexión.')).toBeVisible()
  // Nothing is pressed from here on; the player has to come back by its own retries.
  await backend.dropRules()
  await expectPlaying(page)
})

test('a channel that stands still is noticed', async ({context, backend}) => {
  const page = await openPlayer(context, backend.origin)
  await play(page, `${backend.origin}/tv/senal-congelada.m3u8`)
  // The stream runs at first, so the message below comes from its standing still and not from a
  // failed start.
  await expectPlaying(page)
  await expect(page.getByText('Problemas de red. Compruebe la conexión.')).toBeVisible()
})

test('a channel of which a second gets lost on its way is opened again at once', async ({
  context,
  backend,
}) => {
  const source = await serveChannel()
  const page = await openPlayer(context, backend.origin)
  await play(page, source.url)
  await expect.poll(async () => (await readState(page)).seconds).toBeGreaterThan(6)
  // A handle keeps the set alive in the page, where it goes on filling with every frame. A plain
  // evaluate would return a copy from the first moment. This way even a message shown for an
  // instant is caught.
  const errors = await page.evaluateHandle(() => {
    const seen = new Set<string>()
    const look = () => {
      seen.add(window.controller.channelError)
      requestAnimationFrame(look)
    }
    look()
    return seen
  })
  source.sendDamaged()
  await expect.poll(source.countOpened).toBe(2)
  await expectPlaying(page)
  expect(await errors.evaluate(seen => [...seen])).toEqual([''])
  // Asked again after playback has resumed, since a needless third opening could have followed.
  expect(source.countOpened()).toBe(2)
  source.close()
})

test('a film whose source is cut goes on at the same minute when it is back', async ({context, backend}) => {
  const source = await serveFilmSlowly()
  const page = await openPlayer(context, backend.origin)
  await play(page, source.url, {startPositionMillis: 300_000, streamReconnectDelaySec: 3})
  await expectPlaying(page)
  expect((await readState(page)).seconds).toBeGreaterThanOrEqual(300)

  source.cut()
  // What the browser has already loaded is played to its end before the cut shows, hence the long
  // limit.
  await expect(page.getByText('Problemas de red. Compruebe la conexión.')).toBeVisible({timeout: 70_000})
  const {seconds} = await readState(page)
  source.giveBack()
  await expectPlaying(page)
  const resumed = (await readState(page)).seconds
  expect(resumed).toBeGreaterThanOrEqual(seconds - 1)
  // If the film stopped at second 320, it must go on somewhere from 319 to 329, and not at the
  // start or at the 300 it was opened with.
  expect(resumed).toBeLessThan(seconds + 10)
  source.close()
})

test('sound that the browser holds back comes with the first press', async ({context, backend}) => {
  // The address travels in the hash, so the page starts by itself. Calling play from here would
  // count as a press and release the sound.
  const hash = `#${backend.origin}/tv/canal-001.m3u8`
  const page = await openBundledPage(context, backend.origin, 'bench/playbackPage.tsx', hash)
  // A plain pause instead of a poll, because polling looks into the page and would count as a
  // press too.
  await page.waitForTimeout(3000)
  const isMuted = () => page.locator('video').evaluate(video => (video as HTMLVideoElement).muted)
  expect(await isMuted()).toBe(true)
  expect(await readState(page)).toMatchObject({isPlaying: true, soundBlocked: true})
  await page.mouse.click(300, 200)
  await expect.poll(isMuted).toBe(false)
  await expectPlaying(page)
})

/** A provider of one connection, on which some of what it sends gets lost. */
async function serveChannel() {
  let opened = 0
  let isOpen = false
  let send = (_: (clip: Buffer) => void) => {}
  const server = createServer((_, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*')
    // A second connection is refused as long as the first is open, so the player has to let go of
    // the old one before it opens the channel again.
    if (isOpen) return response.writeHead(458).end()
    isOpen = true
    opened += 1
    const segments = endlessSegments(0)
    // Replaced with each connection, so sendDamaged reaches the one opened last.
    send = change => {
      const clip = Buffer.from(segments.next().value)
      change(clip)
      response.write(clip)
    }
    // Two segments are sent at the start and nothing more follows until the test calls
    // sendDamaged.
    for (let segment = 0; segment < 2; segment++) send(() => {})
    response.on('close', () => {
      isOpen = false
    })
  })
  // Port 0 lets the system choose a free one, which is known only when the server is listening.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/tv/uno.ts`,
    countOpened: () => opened,
    sendDamaged: () =>
      send(clip => {
        // MPEG-TS comes in packets of 188 bytes. The first 8 stay whole, which is 1504 bytes; of
        // each later one the first 40 bytes remain and the other 148 become zero. The packets keep
        // their headers and can still be told apart, but their content is lost.
        for (let packet = 188 * 8; packet < clip.length; packet += 188)
          clip.fill(0, packet + 40, packet + 188)
      }),
    close: () => {
      // Closing the server alone would wait for the endless answer, which never finishes.
      server.closeAllConnections()
      server.close()
    },
  }
}

/** A provider with a thin line, so that the browser never holds the whole film. */
async function serveFilmSlowly() {
  const film = readFileSync('backend/clips/film.mp4')
  let isCut = false
  const server = createServer((request, response) => {
    // Drops the line without any answer, as a network failure would, instead of sending an error
    // status.
    if (isCut) return request.socket.destroy()
    // 'bytes=5000-' gives 5000; a request without a range starts at 0.
    const start = Number(/bytes=(\d+)/.exec(request.headers.range ?? '')?.[1] ?? 0)
    response.writeHead(206, {
      'Access-Control-Allow-Origin': '*',
      'Content-Type': 'video/mp4',
      'Accept-Ranges': 'bytes',
      'Content-Range': `bytes ${start}-${film.length - 1}/${film.length}`,
      'Content-Length': film.length - start,
    })
    let at = start
    const send = (bytes: number) => {
      response.write(film.subarray(at, at + bytes))
      at += bytes
    }
    // A first piece gets playback going, larger at the start of the file than after a jump. From
    // then on 1000 bytes every 200 milliseconds make 5000 a second.
    send(start === 0 ? 400_000 : 60_000)
    const timer = setInterval(() => (at < film.length ? send(1000) : response.end()), 200)
    // Without this the timer would go on after the browser has left.
    response.on('close', () => clearInterval(timer))
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  const close = () => {
    server.closeAllConnections()
    server.close()
  }
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/movie/u/p/55.mp4`,
    cut: () => {
      // Set before the connections are closed, so that a browser which reconnects at once is
      // turned away as well.
      isCut = true
      server.closeAllConnections()
    },
    giveBack: () => {
      isCut = false
    },
    close,
  }
}
