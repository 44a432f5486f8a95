import {log} from './log'
import {maskUrls} from './maskUrls'
import {perfBegin, perfEnd} from './perfMarks'

test.each([
  ['http://h:8080/live/ana/clave/12.m3u8', 'http://h:8080/live/***/***/12.m3u8'],
  ['fallo en http://h/ana/clave/12, otra vez', 'fallo en http://h/***/***/12, otra vez'],
  [
    'http://h/get.php?username=ana&password=clave&type=m3u',
    'http://h/get.php?username=***&password=***&type=m3u',
  ],
  ['fin de http://h/ana/clave/12.', 'fin de http://h/***/***/12.'],
  ['http://h/playlist/ana/clave/m3u_plus', 'http://h/playlist/***/***/m3u_plus'],
  ['http://ana:clave@h/lista.m3u', 'http://***@h/lista.m3u'],
  [
    `http://b/stream?url=${encodeURIComponent('http://h/live/ana/clave/1.ts')}&start=5`,
    `http://b/stream?url=${encodeURIComponent('http://h/live/***/***/1.ts')}&start=5`,
  ],
  ['rtmp://h/ana/clave/5', 'rtmp://h/***/***/5'],
  ['rtsp://ana:clave@h/5', 'rtsp://***@h/5'],
  ['http://h/hls/ana/clave/5/index.m3u8', 'http://h/hls/***/***/5/index.m3u8'],
  ['http://h/cine/film.mp4?size=2', 'http://h/cine/film.mp4?size=2'],
])('%s is shown without its credentials', (text, expected) => expect(maskUrls(text)).toBe(expected))

test('an address that names others without end is hidden from some depth on', () => {
  expect(maskUrls('http://b/stream?url='.repeat(20_000))).toMatch(/\*{3}$/)
})

test('the console never gets credentials, wherever they stand', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const url = 'http://h/live/ana/clave/1.ts'
  log.warn(url, new Error(url), {plan: [{url}]})
  expect(JSON.stringify(warn.mock.calls)).not.toContain('clave')
})

test('a mark is cut after its address is masked', () => {
  const print = jest.spyOn(console, 'log').mockImplementation(() => {})
  const url = `http://${'h'.repeat(162)}/ana/clave/12.ts`
  perfEnd(perfBegin('channel_open_to_first_frame', {url}))
  perfEnd(perfBegin('home_load_company', {url}))
  expect(print).toHaveBeenCalledTimes(1)
  const {url: shown} = print.mock.calls[0][1]
  expect(shown).toHaveLength(180)
  expect(shown).not.toContain('clav')
})
