/*
 * Feeds small playlists to the parser and checks the fields of an entry, the decoding of
 * references, numbering and limit, and how the format of a body is recognised.
 */
import {detectPlaylistBodyFormat, parseXspfCatalog} from './xspfCatalog'

/**
 * Supplies the playlist and trackList tags without which the parser wouldn't take the text for
 * XSPF.
 */
const wrap = (tracks: string) =>
  `<?xml version="1.0"?><playlist version="1"><trackList>${tracks}</trackList></playlist>`

test('reads a track', () => {
  // The file address is passed over for the http one, the self-closed meta must not swallow the
  // next, and the group goes before the album.
  const [entry] = parseXspfCatalog(
    wrap(`<track><location>file:///a.ts</location><location>http://tv.example/live/u/p/7.m3u8?token=1</location>
      <title><![CDATA[ Tom &amp; Jerry ]]></title><meta rel="x"/><meta rel='group'>Cine</meta><album>No</album>
      <image>a.png</image><identifier>uno</identifier></track>`),
  )
  expect(entry).toMatchObject({
    name: 'Tom &amp; Jerry',
    streamUrl: 'http://tv.example/u/p/7',
    groupTitle: 'Cine',
    tvgLogo: 'a.png',
    tvgId: 'uno',
    streamReferrer: 'http://tv.example/',
  })
})

test('decodes each reference once', () => {
  // A second decoding would turn "&lt;" into "<" and "&#39;" into an apostrophe.
  const [entry] = parseXspfCatalog(
    wrap(
      '<track><title>a &amp;lt; b &#38;#39; &#xF1;</title><location>http://a/b.ts?c=1&amp;d=2</location></track>',
    ),
  )
  expect(entry).toMatchObject({name: 'a &lt; b &#39; ñ', streamUrl: 'http://a/b.ts?c=1&d=2'})
})

test('skips tracks without a stream, numbers nameless ones and stops at the limit', () => {
  // The track without a location doesn't use up a number, so the first nameless one is still
  // "Canal 1".
  const tracks = `<track><title>x</title></track>${'<track><location>http://a/b.ts</location></track>'.repeat(3)}`
  expect(parseXspfCatalog(wrap(tracks)).map(entry => entry.name)).toEqual(['Canal 1', 'Canal 2', 'Canal 3'])
  expect(parseXspfCatalog(wrap(tracks), {limit: 1})).toHaveLength(1)
  // Here the playlist tags lie beyond the 4096 characters that are looked at.
  expect(parseXspfCatalog(`${' '.repeat(9)}<html>${' '.repeat(5000)}${wrap(tracks)}`)).toEqual([])
})

// A name ending in .xspf decides even against an M3U body, but "xspf" without the dot doesn't.
test.each([
  ['xspf', '#EXTM3U', 'http://a/list.XSPF?x=1'],
  ['xspf', wrap(''), 'http://a/list'],
  ['m3u', '#EXTM3U', 'http://a/xspf'],
])('takes a body for %s', (format, text, url) => expect(detectPlaylistBodyFormat(text, url)).toBe(format))
