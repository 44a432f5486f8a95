/*
 * Checks which content type each shape of URL gets, and which sources carry a user agent. An
 * undefined type means that the URL does not settle it.
 */
import {buildNativeVideoSource} from './buildNativeVideoSource'

const origin = 'http://iptv.example:8080'
/**
 * The upstream is encoded whole, so its slashes and ending are seen only after the url parameter
 * is decoded.
 */
const proxied = (upstream: string, query = '') =>
  `http://api.example/stream?url=${encodeURIComponent(`${origin}${upstream}`)}${query}&client=native`

test.each([
  ['a live stream by its bare id', `${origin}/u/p/123`, 'progressive'],
  ['the same with .ts', `${origin}/u/p/123.ts`, 'progressive'],
  ['its HLS form', `${origin}/live/u/p/123.m3u8`, 'hls'],
  ['a film', `${origin}/movie/u/p/55.mkv`, 'progressive'],
  ['a film as HLS', `${origin}/movie/u/p/55.m3u8`, 'hls'],
  ['a named stream without ending', `${origin}/stream/channel`, undefined],
  ['a proxy that remuxes, also a film', proxied('/movie/u/p/55.mkv', '&format=hls'), 'hls'],
  ['a proxy that transcodes', proxied('/u/p/123', '&transcode=aac'), 'progressive'],
  ['a proxy for an HLS list', proxied('/live/u/p/123.m3u8'), 'hls'],
  ['a proxy for a bare id', proxied('/u/p/123'), undefined],
  ['a proxy for a film as HLS', proxied('/movie/u/p/55.m3u8'), undefined],
])('%s', (_, url, contentType) => {
  // The blanks around the URL must be gone from the source's uri.
  const source = buildNativeVideoSource(` ${url} `, {streamUserAgent: 'Box/1'})
  expect(source?.uri).toBe(url)
  expect(source?.contentType).toBe(contentType)
  // Only direct URLs carry the entry's user agent; a source through the proxy has no headers at
  // all.
  expect(source?.headers).toEqual(url.includes('/stream?') ? undefined : {'User-Agent': 'Box/1'})
})

test('an entry without a user agent gets the platform’s, and no URL gives no source', () => {
  // A bare call, without an entry, must still find a user agent.
  expect(buildNativeVideoSource(`${origin}/u/p/1`)?.headers?.['User-Agent']).toMatch(/^Mozilla/)
  expect(buildNativeVideoSource('  ')).toBeNull()
})
