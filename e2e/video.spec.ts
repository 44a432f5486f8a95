import {readFileSync} from 'node:fs'
import {createServer, type RequestListener} from 'node:http'
import type {AddressInfo} from 'node:net'
import {endlessSegments} from '../backend/source/clips'
import {openBundledPage} from '../bench/openBundledPage.mjs'
import {findChromium} from '../scripts/findChromium.mjs'
import {expect, test, visit} from './test'

// The browser's video player by itself: what no controller can make up for.

test.use({
  launchOptions: {
    executablePath: findChromium(),
    // The page and a second server on this machine count as two networks.
    args: ['--disable-features=LocalNetworkAccessChecks'],
    // Else no page is kept for the way back.
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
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

/** An address that doesn't name the list, the bytes that come with it, and how it is sent. */
const unnamedLists: [string, string, number, ('master' | 'late' | 'moved')?][] = [
  ['/u/p/1', '', 0],
  ['/canales/uno', '', 800],
  ['/canales/dos', '\ufeff', 5000],
  ['/canales/tres', '\r\n\n', 700],
  ['/canales/cuatro', '', 0, 'late'],
  ['/canales/cinco', '', 0, 'moved'],
  ['/canales/seis', '', 0, 'master'],
  ['/radio/siete', '\n', 700],
  ['/movie/u/p/8.mp4', '', 700],
]

for (const browser of ['that plays lists by itself', 'that doesn’t']) {
  test(`a list plays at any address in a browser ${browser}`, async ({context, backend}) => {
    const source = await serve(async (request, response) => {
      const [, begin, size, way] = unnamedLists.find(([path]) => path === request.url) ?? []
      if (way === 'moved') return response.writeHead(302, {Location: '/canales/uno'}).end()
      const list = await (await fetch(`${backend.origin}/tv/canal-001.m3u8`)).text()
      const lines =
        way === 'master'
          ? `#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=90000\n${backend.origin}/tv/canal-001.m3u8`
          : list.replace(/^\//gm, `${backend.origin}/`)
      const text = `${begin}${lines}\n`.padEnd(size ?? 0, '#')
      if (way !== 'late') return response.end(text)
      response.write(text.slice(0, 3))
      setTimeout(() => response.end(text.slice(3)), 500)
    })
    const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
    if (browser === 'that doesn’t') await page.evaluate(refuseLists)
    const opened = await page.evaluateHandle(
      urls => urls.map(url => window.openVideo(url)),
      unnamedLists.map(([path]) => source.origin + path),
    )
    const readSilent = () =>
      opened.evaluate(all => all.flatMap(({player}, at) => (player.currentTime > 1 ? [] : at)))
    await expect.poll(readSilent).toEqual([])
    source.close()
  })
}

test('where no script may feed the element it plays a list by itself', async ({context, backend}) => {
  const source = await serve(async (_, response) => {
    const list = await (await fetch(`${backend.origin}/tv/canal-001.m3u8`)).text()
    response.end(list.replace(/^\//gm, `${backend.origin}/`))
  })
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  // As on an iPhone of some years.
  await page.evaluate(() => Object.assign(window, {MediaSource: undefined, ManagedMediaSource: undefined}))
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/u/p/1`)
  await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(1)
  source.close()
})

test('a player that is let go leaves nothing in the window, on a television of 2020 too', async ({
  context,
  backend,
}) => {
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const heard = await page.evaluate(url => {
    const {addEventListener, removeEventListener} = window
    const handlers = new Set<unknown>()
    window.addEventListener = (
      name: string,
      handler: EventListenerOrEventListenerObject,
      options?: AddEventListenerOptions | boolean,
    ) => {
      handlers.add(handler)
      // Its browser doesn't know the signal that ends it.
      const known = typeof options === 'object' ? {...options, signal: undefined} : options
      addEventListener.call(window, name, handler, known)
    }
    window.removeEventListener = (
      name: string,
      handler: EventListenerOrEventListenerObject,
      options?: EventListenerOptions | boolean,
    ) => {
      handlers.delete(handler)
      removeEventListener.call(window, name, handler, options)
    }
    const {player} = window.openVideo(url)
    const before = handlers.size
    player.release()
    return {before, after: handlers.size}
  }, `${backend.origin}/tv/canal-001.m3u8`)
  expect(heard.before).toBeGreaterThan(0)
  expect(heard.after).toBe(0)
})

/** As most browsers do, televisions' among them: only a script plays lists there. */
function refuseLists() {
  const {src} = Object.getOwnPropertyDescriptors(HTMLMediaElement.prototype)
  Object.defineProperty(HTMLMediaElement.prototype, 'src', {
    ...src,
    set(url: string) {
      src.set?.call(this, url.startsWith('blob:') ? url : 'data:text/plain,no')
    },
  })
}

test('subtitles that a stream brings along, or the browser adds, lie over no picture', async ({
  context,
  backend,
}) => {
  const asked: string[] = []
  const source = await serve((request, response) => {
    asked.push(request.url ?? '')
    if (request.url === '/words.vtt') return response.end('WEBVTT\n\n00:00.000 --> 01:00.000\nHola')
    const subtitles = 'TYPE=SUBTITLES,GROUP-ID="s",NAME="Español",LANGUAGE="es",DEFAULT=YES,AUTOSELECT=YES'
    const lines =
      request.url === '/words.m3u8'
        ? ['#EXT-X-TARGETDURATION:60', '#EXTINF:60,', 'words.vtt', '#EXT-X-ENDLIST']
        : [
            `#EXT-X-MEDIA:${subtitles},URI="words.m3u8"`,
            '#EXT-X-STREAM-INF:BANDWIDTH=90000,SUBTITLES="s"',
            `${backend.origin}/tv/canal-001.m3u8`,
          ]
    response.end(['#EXTM3U', ...lines].join('\n'))
  })
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  await page.evaluate(async uri => {
    await window.player.replaceAsync({uri, contentType: 'hls'})
    window.player.play()
  }, `${source.origin}/channel.m3u8`)
  const readSecond = () => page.evaluate(() => (window.player.playing ? window.player.currentTime : 0))
  await expect.poll(readSecond).toBeGreaterThan(0)
  const second = await readSecond()
  await expect.poll(readSecond).toBeGreaterThan(second + 1)
  expect(asked).toEqual(['/channel.m3u8'])

  const readModes = () =>
    page.evaluate(() => [...document.querySelector('video')!.textTracks].map(({mode}) => mode))
  expect(await readModes()).toEqual([])
  await page.evaluate(() => {
    document.querySelector('video')!.addTextTrack('captions').mode = 'showing'
  })
  await expect.poll(readModes).toEqual(['disabled'])
  source.close()
})

test('a list whose only sound browsers don’t decode plays without it', async ({context, backend}) => {
  const codecs = 'BANDWIDTH=90000,CODECS="avc1.42c00c,ec-3"'
  const source = await serve((_, response) =>
    response.end(`#EXTM3U\n#EXT-X-STREAM-INF:${codecs}\n${backend.origin}/tv/canal-001.m3u8`),
  )
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/channel.m3u8`)
  await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(1)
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
  const source = await serveMpegts()
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/1`)
  await expect.poll(() => opened.evaluate(({player}) => player.hasFirstFrame)).toBe(true)
  expect(source.open()).toBe(1)
  await opened.evaluate(({player}) => player.replaceAsync(null))
  await expect.poll(source.open).toBe(0)
  source.close()
})

test('a channel lets its connection go with the page, and plays again when the browser brings that back', async ({
  context,
  backend,
}) => {
  const source = await serveMpegts()
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  await page.evaluate(async uri => {
    await window.player.replaceAsync({uri, webEngine: 'mpegts'})
    window.player.play()
  }, `${source.origin}/1`)
  const readSecond = () => page.evaluate(() => window.player.currentTime)
  await expect.poll(readSecond).toBeGreaterThan(0)
  expect(source.open()).toBe(1)

  // For another site's page the browser stops this one at once.
  await visit(page, `${backend.origin.replace('localhost', '127.0.0.1')}/health`)
  await expect.poll(source.open).toBe(0)
  await page.goBack({waitUntil: 'commit'})
  await expect.poll(source.open).toBe(1)
  await expect.poll(readSecond).toBeGreaterThan(0)
  source.close()
})

/** Gives a clip's pictures or sounds to nobody. */
const silence = (clip: Buffer, stream: 'picture' | 'sound') => {
  for (let packet = 0; packet < clip.length; packet += 188) {
    const isMeant = (clip.readUInt16BE(packet + 1) & 0x1fff) === (stream === 'picture' ? 0x100 : 0x101)
    if (isMeant) clip.writeUInt16BE(0x1fff, packet + 1)
  }
}

const replaceAll = (clip: Buffer, from: number[], to: number[]) => {
  const wanted = Buffer.from(from)
  for (let at = clip.indexOf(wanted); at >= 0; at = clip.indexOf(wanted, at + 1)) clip.set(to, at)
}

const nameDolby = (clip: Buffer) => replaceAll(clip, [0x0f, 0xe1, 0x01], [0x81])

const channelsWithGaps: [string, (clip: Buffer) => void][] = [
  ['a sound that browsers don’t decode', nameDolby],
  [
    'such a sound before it lists its tables',
    clip => {
      nameDolby(clip)
      clip.writeUInt16BE(0x1fff, clip.indexOf(Buffer.from([0x47, 0x40, 0])) + 1)
    },
  ],
  ['a sound that never comes', clip => silence(clip, 'sound')],
  ['a picture that never comes', clip => silence(clip, 'picture')],
]
for (const [gap, change] of channelsWithGaps) {
  test(`a channel that names ${gap} plays without it`, async ({context, backend}) => {
    const source = await serveMpegts({change})
    const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
    const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/1`)
    await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(1)
    source.close()
  })
}

test('a sound that comes late is heard', async ({context, backend}) => {
  let opened = 0
  const source = await serve((_, response) => {
    opened += 1
    const segments = endlessSegments(0)
    const begin = readSegments(segments)
    if (opened === 1) {
      silence(begin, 'sound')
      setTimeout(() => response.write(readSegments(segments)), 1000)
    }
    response.write(begin)
  })
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const channel = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/1`)
  await expect.poll(() => opened).toBe(2)
  await expect.poll(() => channel.evaluate(({player}) => player.currentTime)).toBeGreaterThan(1)
  expect(opened).toBe(2)
  source.close()
})

test('the sound alone of a picture that can’t be decoded is no channel', async ({context, backend}) => {
  const source = await serveMpegts({
    change: clip => replaceAll(clip, [0, 0, 1, 0x67, 0x42], [0, 0, 1, 0x67, 1]),
  })
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/1`)
  const readElement = () =>
    opened.evaluate(({player}) => (player as unknown as {element: HTMLVideoElement}).element.readyState)
  await expect.poll(readElement).toBeGreaterThanOrEqual(2)
  expect(await opened.evaluate(({player}) => [player.status, player.hasFirstFrame])).toEqual(['error', false])
  source.close()
})

test('a film in one MPEG-TS file plays on after it was loaded whole', async ({context, backend}) => {
  const source = await serveMpegts({isFile: true})
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/cine/faro.ts`)
  await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(2)
  expect(await opened.evaluate(({player}) => player.status)).toBe('readyToPlay')
  source.close()
})

test('a film runs, also for who wants to pause it, where its browser tells of no more than one picture', async ({
  context,
  backend,
}) => {
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(
    url => window.openVideo(url),
    `${backend.origin}/cine/la-marea.mp4`,
  )
  await expect.poll(() => opened.evaluate(({player}) => player.playing)).toBe(true)
  await opened.evaluate(({player}) => {
    const {element} = player as unknown as {element: HTMLVideoElement}
    // As WebKit on Linux does after a seek.
    Object.defineProperty(element, 'readyState', {get: () => HTMLMediaElement.HAVE_CURRENT_DATA})
    player.currentTime = 100
  })
  const read = () => opened.evaluate(({player}) => player.currentTime > 101 && player.playing)
  await expect.poll(read).toBe(true)
})

test('a film that is let in right after it was refused plays', async ({context, backend}) => {
  const film = readFileSync('backend/clips/film.mp4')
  let asked = 0
  const source = await serve((_, response) => {
    asked += 1
    if (asked === 1) return response.writeHead(403).end()
    response.writeHead(200, {'Content-Type': 'video/mp4', 'Content-Length': film.length}).end(film)
  })
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/cine/faro.mp4`)
  await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(1)
  source.close()
})

test('a segment that arrives broken is asked for again, and the stream plays on', async ({
  context,
  backend,
}) => {
  const list = ['#EXTM3U', '#EXT-X-TARGETDURATION:4', ...[9, 10, 11].map(name => `#EXTINF:4,\n${name}.ts`)]
  let isBroken = false
  const source = await serve((request, response) => {
    const [, name] = /(\d+)\.ts/.exec(request.url ?? '') ?? []
    if (!name) return response.end([...list, '#EXT-X-ENDLIST'].join('\n'))
    const clip = readFileSync(`backend/clips/tv${name.padStart(2, '0')}.mpegts`)
    if (name === '10' && !isBroken) {
      isBroken = true
      for (let packet = 188 * 8; packet < clip.length; packet += 188) clip.fill(0, packet + 40, packet + 188)
    }
    response.end(clip)
  })
  const page = await openBundledPage(context, backend.origin, 'e2e/pages/videoPage.tsx')
  const opened = await page.evaluateHandle(url => window.openVideo(url), `${source.origin}/film.m3u8`)
  await expect.poll(() => opened.evaluate(({player}) => player.currentTime)).toBeGreaterThan(9)
  expect(isBroken).toBe(true)
  source.close()
})

const readSegments = (segments: Generator<Buffer>) =>
  Buffer.concat([1, 2, 3].map(() => segments.next().value))

/** A provider that sends twelve seconds: as a film, or as a channel that then stands still. */
async function serveMpegts({isFile = false, change = (_: Buffer) => {}} = {}) {
  let open = 0
  const source = await serve((_, response) => {
    open += 1
    const clip = readSegments(endlessSegments(0))
    change(clip)
    response.on('close', () => (open -= 1))
    if (isFile) response.setHeader('Content-Length', clip.length).end(clip)
    else response.write(clip)
  })
  return {...source, open: () => open}
}

/** A provider that plays in any player but allows no page to read its answers. */
async function serveWithoutCors(origin: string) {
  const film = readFileSync('backend/clips/film.mp4')
  return serve(async (request, response) => {
    response.removeHeader('Access-Control-Allow-Origin')
    if (request.url === '/film') return response.writeHead(200, {'Content-Type': 'video/mp4'}).end(film)
    const answer = await fetch(origin + request.url)
    response.writeHead(answer.status, {'Content-Type': answer.headers.get('Content-Type') ?? ''})
    response.end(Buffer.from(await answer.arrayBuffer()))
  })
}

async function serve(answer: RequestListener) {
  const server = createServer((request, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*')
    answer(request, response)
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  const close = () => {
    server.closeAllConnections()
    server.close()
  }
  return {origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`, close}
}
