import {dropUnplayableSound} from './dropUnplayableSound'

const variant = (codecs: string, more = '') => `#EXT-X-STREAM-INF:BANDWIDTH=9,CODECS="${codecs}"${more}`
const list = (...lines: string[]) => ['#EXTM3U', ...lines, 'channel.m3u8'].join('\n')
const sound = '#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="d",NAME="Dolby",URI="dolby.m3u8"'

test.each([
  ['its only sound', list(variant('avc1.64,ac-3')), list(variant('avc1.64'))],
  ['a sound apart', list(sound, variant('avc1.64,ec-3', ',AUDIO="d"')), list('', variant('avc1.64', ','))],
])('a list loses %s where that can’t be decoded', (_, before, after) => {
  expect(dropUnplayableSound(before, () => false)).toBe(after)
  expect(dropUnplayableSound(before, () => true)).toBe(before)
})

test.each([
  ['another sound', list(variant('avc1.64,ac-3'), 'dolby.m3u8', variant('avc1.64,mp4a.40.2'))],
  ['no picture', list(variant('ac-3'))],
  ['no variants', list('#EXTINF:4,')],
])('a list with %s stays as it is', (_, text) => {
  expect(dropUnplayableSound(text, () => false)).toBe(text)
})
