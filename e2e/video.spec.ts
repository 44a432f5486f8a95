import {readFileSync} from 'node:fs'
import {createServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {openBundledPage} from '../bench/openBundledPage.mjs'
import {findChromium} from '../scripts/findChromium.mjs'
import {expect, test} from './test'

// The browser's video player by itself: what no controller can make up for.

test.use({
  launchOptions: {
    executablePath: findChromium(),
    // The page and a second server on this machine count as two networks.
    args: ['--disable-features=LocalNetworkAccessChecks'],
  },
})

test('live channels run without a stop, whenever they are opened', async ({context, backend}) => {
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const stops = await page.evaluate(async origin => {
    const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
    const opened = []
    // Segments come every four seconds: each channel begins at another moment between two.
    for (let channel = 10; channel < 18; channel++) {
      opened.push(window.openVideo(`${origin}/tv/canal-0${channel}.m3u8`))
      await wait(500)
    }
    await wait(10_000)
    return opened.map(({player, stops}) => (player.playing ? stops : 'not playing'))
  }, backend.origin)
  expect(stops).toEqual(Array(8).fill(0))
})

test('streams that no script may read play all the same', async ({context, backend}) => {
  const source = await serveWithoutCors(backend.origin)
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  for (const path of ['/tv/canal-001.m3u8', '/film']) {
    const opened = await page.evaluateHandle(url => window.openVideo(url), source.origin + path)
    await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(1)
    await opened.evaluate(({player}) => player.release())
  }
  source.close()
})

test('a few seconds without the source interrupt nothing', async ({context, backend}) => {
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(
    url => window.openVideo(url),
    `${backend.origin}/tv/canal-001.m3u8`,
  )
  await expect.poll(() => opened.evaluate(({player}) => player.playing)).toBe(true)
  await context.setOffline(true)
  await page.waitForTimeout(4000)
  await context.setOffline(false)
  await page.waitForTimeout(8000)
  expect(await opened.evaluate(({player, stops}) => [player.playing, stops])).toEqual([true, 0])
})

test('the picture moves to another place, or away, and the stream plays on', async ({context, backend}) => {
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  await page.evaluate(async uri => {
    await window.player.replaceAsync({uri})
    window.player.play()
  }, `${backend.origin}/cine/la-marea.mp4`)
  for (const place of ['right', 'nowhere', 'left'] as const) {
    await page.evaluate(next => window.showAt(next), place)
    await expect(page.locator('video')).toBeVisible({visible: place !== 'nowhere'})
    const before = await page.evaluate(() => window.player.currentTime)
    await expect.poll(() => page.evaluate(() => window.player.currentTime)).toBeGreaterThan(before + 0.5)
  }
})

test('a channel that stands still lets its connection go when it is left', async ({context, backend}) => {
  const source = await serveStandingChannel(backend.origin)
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  await page.evaluate(async uri => {
    await window.player.replaceAsync({uri, webEngine: 'mpegts'})
    window.player.play()
  }, source.url)
  await expect.poll(() => page.evaluate(() => window.player.hasFirstFrame)).toBe(true)
  expect(source.open()).toBe(1)
  await page.evaluate(() => window.player.replaceAsync(null))
  await expect.poll(source.open).toBe(0)
  source.close()
})

/** A provider that sends the first seconds of a channel and then holds the line. */
async function serveStandingChannel(origin: string) {
  const [segment] = /^[^#\s].*$/m.exec(await (await fetch(`${origin}/tv/canal-001.m3u8`)).text()) ?? []
  const start = Buffer.from(await (await fetch(new URL(segment ?? '', `${origin}/tv/`))).arrayBuffer())
  let open = 0
  const server = createServer((_, response) => {
    open += 1
    response.on('close', () => (open -= 1))
    response.writeHead(200, {'Access-Control-Allow-Origin': '*', 'Content-Type': 'video/mp2t'}).write(start)
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/1`,
    open: () => open,
    close: () => {
      server.closeAllConnections()
      server.close()
    },
  }
}

/** A provider that plays in any player but allows no page to read its answers. */
async function serveWithoutCors(origin: string) {
  const film = readFileSync('backend/clips/film.mp4')
  const server = createServer(async (request, response) => {
    if (request.url === '/film') return response.writeHead(200, {'Content-Type': 'video/mp4'}).end(film)
    const answer = await fetch(origin + request.url)
    response.writeHead(answer.status, {'Content-Type': answer.headers.get('Content-Type') ?? ''})
    response.end(Buffer.from(await answer.arrayBuffer()))
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  const close = () => {
    server.closeAllConnections()
    server.close()
  }
  return {origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`, close}
}
