import {buildSettings} from '../config/buildSettings.generated'
import {buildNativeVideoSource} from './buildNativeVideoSource'
import {buildTransportChain} from './buildTransportChain'
import {buildAutoPreviewTransports, buildDevTransport} from './devTransports'
import {buildDirectPlaybackTransports} from './directTransports'
import {fetchVodDurationFromProxy} from './fetchVodDurationFromProxy'
import {
  extractUpstreamFromPlaybackUrl,
  resolvePlaybackUpstreamRaw,
  sanitizePlaybackTransportUrl,
} from './playbackUpstream'
import {
  playbackUrlLooksLikeHlsManifest,
  urlLooksLikeMpegTsStream,
  urlLooksLikeXtreamVod,
} from './playbackUrlKinds'
import {prepareCatalogForLocalCache} from './prepareCatalogForLocalCache'
import {resolveNativePlaybackTransports} from './resolveNativePlaybackTransports'
import {resolveSeek} from './resolveSeek'
import {appendStreamStartParam, buildStreamProxyPlaybackUrl} from './streamProxyUrl'
import {describePlaybackTransportLabel, devTransportLabel} from './transportModes'
import {buildVodPlaybackTransportPlan, resolveVodUpstreamSeeds} from './vodPlan'

const mockDevice = {isBrowser: false, isTv: false}
jest.mock('../platform/device', () => ({
  get isBrowser() {
    return mockDevice.isBrowser
  },
  isTvDevice: () => mockDevice.isTv,
}))

let mockPage: {protocol: string; origin: string; hostname: string} | null = null
jest.mock('../platform/pageAddress', () => ({readPageAddress: () => mockPage}))

const o = 'http://tv.example:8080'
const bare = `${o}/u/p/123`
const hls = `${o}/live/u/p/123.m3u8`
const proxied = (url: string, more = '') =>
  `http://api.example/stream?url=${encodeURIComponent(url)}&ref=x${more}`

const plainSettings = {...buildSettings}
afterEach(() => {
  for (const name of Object.keys(buildSettings)) delete buildSettings[name]
  Object.assign(buildSettings, plainSettings)
  Object.assign(mockDevice, {isBrowser: false, isTv: false})
  mockPage = null
})

test.each([
  ['a phone tries MPEG-TS first', {}, hls, undefined, [bare, `${bare}.ts`, hls]],
  ['a television stays with MPEG-TS', {isTv: true}, hls, undefined, [bare, `${bare}.ts`]],
  ['a browser needs HLS first', {isBrowser: true}, bare, undefined, [hls, bare, `${bare}.ts`]],
  ['any other list plays as it is', {}, `${o}/hls/index.m3u8`, undefined, [`${o}/hls/index.m3u8`]],
  ['a film plays as it is', {}, `${o}/movie/u/p/55.mkv`, undefined, [`${o}/movie/u/p/55.mkv`]],
  ['pinned to the provider', {}, hls, 'direct', [hls, bare, `${bare}.ts`]],
  ['a pin that the build can not do is none', {}, hls, 'ts-aac', [bare, `${bare}.ts`, hls]],
  ['"hidden" is no way to play', {}, hls, 'hidden', [bare, `${bare}.ts`, hls]],
  ['nothing to play', {}, ' ', undefined, []],
])('plan: %s', (_, device, url, playbackTransport, plan) => {
  Object.assign(mockDevice, device)
  expect(resolveNativePlaybackTransports(url, {channel: {playbackTransport}})).toEqual(plan)
})

test('the backend proxy joins the plan when the build allows it', () => {
  buildSettings.TOVIX_BACKEND_STREAM_FALLBACK = 'on'
  const proxy = buildStreamProxyPlaybackUrl(hls)
  const query = new URL(proxy).searchParams
  expect([...query.keys()]).toEqual(['url', 'ref', 'root', 'ua', 'client'])
  expect(query.get('url')).toBe(bare)
  expect(query.get('ref')).toBe(`${o}/`)
  expect(resolveNativePlaybackTransports(hls)).toEqual([hls, bare, `${bare}.ts`, proxy])
  expect(resolveNativePlaybackTransports(`${o}/movie/u/p/55`)).toEqual([
    `${o}/movie/u/p/55`,
    `${o}/movie/u/p/55.mp4`,
    `${o}/movie/u/p/55.mkv`,
  ])
  buildSettings.TOVIX_ANDROID_AC3_TRANSCODE = 'force'
  const [film] = resolveNativePlaybackTransports(`${o}/movie/u/p/55.mkv`)
  expect(extractUpstreamFromPlaybackUrl(film)).toBe(`${o}/movie/u/p/55.mkv`)
})

test('in a browser a stream that wants headers takes the proxy, where there is one', () => {
  mockDevice.isBrowser = true
  const channel = {streamReferrer: 'http://portal.example/', streamUserAgent: 'VLC/3.0.20 LibVLC/3.0.20'}
  expect(resolveNativePlaybackTransports(bare, {channel})[0]).toBe(hls)
  buildSettings.TOVIX_BACKEND_STREAM_FALLBACK = 'on'
  expect(resolveNativePlaybackTransports(bare, {channel})[0]).toContain('/stream?url=')
  expect(resolveNativePlaybackTransports(bare, {channel: {...channel, streamReferrer: ''}})[0]).toBe(hls)
})

test('a page over HTTPS gets streams over plain HTTP from the proxy, where there is one', () => {
  mockDevice.isBrowser = true
  mockPage = {protocol: 'https:', origin: 'https://tv.brand.example', hostname: 'tv.brand.example'}
  expect(resolveNativePlaybackTransports(bare)[0]).toBe(hls)
  buildSettings.TOVIX_BACKEND_STREAM_FALLBACK = 'on'
  expect(resolveNativePlaybackTransports(bare)[0]).toMatch('https://tv.brand.example/stream?url=')
  // Nor does a backend that was away for a moment change that.
  expect(buildTransportChain(bare, {}, false)[0]).toMatch('/stream?url=')
  expect(resolveNativePlaybackTransports('https://cdn.example/a.m3u8')[0]).toBe('https://cdn.example/a.m3u8')
})

test('who hosts such a page without the proxy is told the setting, once and without the subscriber', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  mockDevice.isBrowser = true
  buildNativeVideoSource(hls)
  mockPage = {protocol: 'https:', origin: 'https://tv.brand.example', hostname: 'tv.brand.example'}
  buildNativeVideoSource('https://cdn.example/a.m3u8')
  buildSettings.TOVIX_BACKEND_STREAM_FALLBACK = 'on'
  buildNativeVideoSource(hls)
  expect(warn).not.toHaveBeenCalled()
  buildSettings.TOVIX_BACKEND_STREAM_FALLBACK = ''
  buildNativeVideoSource(hls)
  buildNativeVideoSource(bare)
  expect(warn.mock.calls).toEqual([[expect.stringContaining('TOVIX_BACKEND_STREAM_FALLBACK=1')]])
  expect(warn.mock.calls[0][0]).toContain('/live/***/***/123.m3u8')
  warn.mockRestore()
})

test.each([
  [`<${bare}>`, bare],
  [`http:\\/\\/tv.example:8080\\/u\\/p\\/123`, bare],
  [`[canal](${bare})`, bare],
  [`${bare}?client=web`, bare],
  [`${bare}?client=web&a=1`, `${bare}?a=1`],
  ['ftp://tv.example/1', ''],
  ['https://tv.example:25461/u/p/1', 'http://tv.example:25461/u/p/1'],
])('%s is cleaned to %s', (url, clean) => expect(sanitizePlaybackTransportUrl(url)).toBe(clean))

test('four proxies in one another are unwrapped, the fifth stays', () => {
  const nest = (levels: number): string => (levels === 0 ? `${o}/a.mp4` : proxied(nest(levels - 1)))
  expect(resolvePlaybackUpstreamRaw(nest(4))).toBe(`${o}/a.mp4`)
  expect(resolvePlaybackUpstreamRaw(nest(5))).toContain('/stream?url=')
})

test.each([
  // url, MPEG-TS, HLS, film
  [bare, true, false, false],
  [`${o}/x.ts?a=1`, true, false, false],
  [hls, false, true, false],
  [`${o}/movie/u/p/5`, false, false, true],
  [proxied(bare), true, false, false],
  [proxied(hls), false, true, false],
  [proxied(hls, '&transcode=aac'), true, false, false],
  [proxied(bare, '&format=hls&transcode=aac'), false, true, false],
  [proxied(`${o}/series/u/p/5.mkv`), false, false, true],
])('%s is known by its text', (url, isTs, isHls, isVod) => {
  expect([
    urlLooksLikeMpegTsStream(url),
    playbackUrlLooksLikeHlsManifest(url),
    urlLooksLikeXtreamVod(url),
  ]).toEqual([isTs, isHls, isVod])
})

test('only a proxy begins at a second', () => {
  expect(appendStreamStartParam(bare, 12)).toBe(bare)
  const started = appendStreamStartParam(proxied(bare), 12.9)
  expect(new URL(started).searchParams.get('start')).toBe('12')
  expect(new URL(appendStreamStartParam(started, -1)).searchParams.has('start')).toBe(false)
})

test.each([
  ['60', '', 0],
  ['5400.5', '', 5_400_500],
  [null, '#EXTM3U\n#EXT-X-TOVIX-DURATION:1\n', 0],
  [null, '#EXTM3U\n#ext-x-tovix-duration:90.5\n', 90_500],
])('the proxy tells a length of %s %j', async (header, body, millis) => {
  const headers: HeadersInit = header ? {'x-tovix-duration-sec': header} : {}
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(body, {status: 500, headers}))
  expect(await fetchVodDurationFromProxy(proxied(bare))).toBe(millis)
})

test.each([
  [`${o}/movie/u/p/55`, ['55', '55.mp4', '55.mkv']],
  [`${o}/series/u/p/77.mp4`, ['77.mp4', '77.mkv']],
  [`${o}/movie/u/p/55.avi`, ['55.avi', '55.mkv', '55.mp4']],
  [`${o}/movie/u/p/55.ts`, ['55.ts', '55.mkv', '55.mp4']],
  [`${o}/vod/Title.ts`, ['Title.ts']],
  [`${o}/cine/mar.mkv`, ['mar.mkv']],
])('a film at %s is also looked for as %j', (url, files) => {
  expect(resolveVodUpstreamSeeds(url).map(seed => seed.split('/').at(-1))).toEqual(files)
})

test('browsers are offered fewer conversions of a film', () => {
  const url = `${o}/movie/u/p/55`
  expect(
    buildVodPlaybackTransportPlan(url, 'android')
      .map(step => step.transcode)
      .join(),
  ).toBe('aac,full,aac,full,aac,full')
  expect(buildVodPlaybackTransportPlan(url, 'web-chrome')).toEqual([
    {seed: url, format: 'mpegts', transcode: 'aac', allowVodTranscode: true},
    {seed: `${url}.mp4`, format: 'mpegts', transcode: 'aac', allowVodTranscode: true},
  ])
})

test.each([
  [hls, 'ts-smart', 'TS · SMART'],
  [hls, 'auto', 'DIRECTO'],
  [proxied(bare, '&format=hls'), undefined, 'REMUX HLS'],
  [proxied(bare, '&format=hls&transcode=full'), '', 'HLS · FULL'],
  [proxied(bare), undefined, 'PASSTHROUGH'],
  ['', undefined, ''],
])('%s pinned to %s shows as %s', (url, pinned, label) => {
  expect(describePlaybackTransportLabel(url, pinned)).toBe(label)
})

test('the console tries the ways that the build has', () => {
  expect(devTransportLabel('custom')).toBe('CUSTOM')
  expect(buildDevTransport('auto', bare)).toBeNull()
  expect(buildDevTransport('ts-full', bare)).toBeNull()
  expect(buildAutoPreviewTransports(hls)).toEqual([
    {mode: 'direct', url: hls, engine: 'hls', label: 'DIRECTO'},
  ])
  buildSettings.TOVIX_BACKEND_STREAM_FALLBACK = 'on'
  const modes = buildAutoPreviewTransports(hls, {codec_video: 'HEVC Main 10'}).map(({mode}) => mode)
  expect(modes).toEqual(['ts-full', 'direct'])
})

test('native HLS first, and direct playback off', () => {
  buildSettings.TOVIX_NATIVE_HLS_FIRST = 'yes'
  expect(buildDirectPlaybackTransports(bare)[0]).toBe(hls)
  buildSettings.TOVIX_DIRECT_PLAYBACK = 'no'
  expect(resolveNativePlaybackTransports(hls)).toEqual([bare])
})

test('a snapshot keeps the shortest form of a stream', () => {
  const [kept, empty] = prepareCatalogForLocalCache<object>([
    {name: 'a', url: `${o}/live/u/p/7.ts`},
    {name: 'b'},
  ])
  expect(kept).toEqual({name: 'a', url: `${o}/u/p/7`, streamUrl: `${o}/u/p/7`})
  expect(empty).toEqual({name: 'b'})
})

test('a company’s names are cut where a browser would need seconds to draw them', () => {
  const long = 'a'.repeat(100_000)
  const [entry] = prepareCatalogForLocalCache([{name: long, groupTitle: long, streamUrl: bare}])
  expect([entry.name.length, entry.groupTitle.length]).toEqual([500, 500])
})

const converted = proxied(`${o}/movie/u/p/5.mkv`, '&format=hls&transcode=aac')
const at = (currentTime: number, bufferedPosition = 0) => ({currentTime, bufferedPosition})
test.each([
  ['a file goes anywhere', bare, 3000, 10, at(10), {playerSec: 3000, placeSec: 3000}],
  ['a conversion as far as it has got', converted, 40, 10, at(10, 30), {playerSec: 28.75, placeSec: 28.75}],
  [
    'a conversion begins anew for a far jump',
    converted,
    60,
    10,
    at(10, 30),
    {mustRestart: true, playerSec: 0, placeSec: 60},
  ],
  [
    'and for a point before its start',
    `${converted}&start=600`,
    300,
    610,
    at(10),
    {mustRestart: true, playerSec: 0, placeSec: 300},
  ],
  ['counting from its start', `${converted}&start=600`, 605, 610, at(10), {playerSec: 5, placeSec: 605}],
])('seek: %s', (_, url, target, place, player, expected) => {
  expect(resolveSeek(url, target, place, player)).toEqual(expected)
})
