/*
 * Checks which engine is chosen for each kind of address and how the browser's abilities change
 * that choice. Both abilities are faked through one shared object, which the table tests replace
 * before they resolve an address.
 */
import {classifyWebPlaybackUrl, resolveWebPlaybackEngine} from './webPlaybackEngine'

/**
 * The `mock` prefix lets the hoisted `jest.mock` factory refer to this variable. The fakes read it
 * when called, so replacing the object takes effect at once.
 */
let mockBrowser = {scripts: true, ownHls: false}
jest.mock('../platform/hlsSupport', () => ({
  elementPlaysHls: () => mockBrowser.ownHls,
  scriptFeedsVideo: () => mockBrowser.scripts,
}))

const origin = 'http://iptv.example'
/**
 * The inner address is encoded so that it stays one value of the `url` parameter.
 */
const proxied = (query: string) =>
  `http://api.example/stream?url=${encodeURIComponent(`${origin}/u/p/9`)}&${query}`

test.each([
  ['nothing', ' ', 'none'],
  ['a file', `${origin}/cine/mar.mp4?x=1`, 'vod'],
  ['an Xtream film', `${origin}/movie/u/p/5.mkv`, 'vod'],
  ['an audio file', `${origin}/radio/onda.mp3`, 'vod'],
  ['a station', `${origin}/radio/onda`, 'vod'],
  ['an HLS list', `${origin}/tv/canal.m3u8`, 'hls-js'],
  ['a live stream by its bare id', `${origin}/u/p/9`, 'mpegts'],
  ['a proxy that transcodes', proxied('transcode=aac'), 'mpegts'],
  ['the same as HLS', proxied('transcode=aac&format=hls'), 'hls-js'],
])('%s', (_, url, engine) => {
  // Set again for each case, because the other table leaves different answers behind.
  mockBrowser = {scripts: true, ownHls: false}
  expect(resolveWebPlaybackEngine(url).engine).toBe(engine)
})

test.each([
  ['the browser’s own HLS comes first where it counts', {scripts: true, ownHls: true}, 'hls-native'],
  ['devices answer no to both questions', {scripts: false, ownHls: false}, 'mpegts'],
])('%s', (_, answers, engine) => {
  mockBrowser = answers
  expect(resolveWebPlaybackEngine(`${origin}/tv/canal.m3u8`).engine).toBe(engine)
})

// `transcode=aac` without `format=hls` means MPEG-TS, so the two flags must disagree.
test('files can be left out, and a transcoded stream is no HLS', () => {
  expect(resolveWebPlaybackEngine(`${origin}/a.mp4`, {allowVod: false}).engine).toBe('none')
  expect(classifyWebPlaybackUrl(proxied('transcode=aac'))).toMatchObject({isTranscodedTs: true, isHls: false})
})
