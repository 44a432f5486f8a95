import {matchesHostPattern, parseHostPatterns, parseHostRewrites} from './providerHosts'
import {redactUrlCredentials} from './redactUrlCredentials'
import {
  buildXtreamPlaylistFetchCandidates,
  canFetchM3uListDirectly,
  deriveXtreamDirectHlsCandidates,
  deriveXtreamDirectTsCandidates,
  ensureLiveStreamManifestUrl,
  isDirectPlayableStreamUrl,
  sanitizePlaylistInputUrl,
  stripIptvStreamSessionQuery,
} from './streamUrls'

test.each([
  [
    'https on a port of plain servers',
    ' https://tv.example:8080/get.php?a=1 ',
    'http://tv.example:8080/get.php?a=1',
  ],
  ['https on its own port', 'https://tv.example/list.m3u', 'https://tv.example/list.m3u'],
  ['control characters inside', 'http://tv.exa\u0007mple/li\nst.m3u', 'http://tv.example/list.m3u'],
  ['the default port', 'http://tv.example:80/a', 'http://tv.example/a'],
  ['steps upwards', 'http://tv.example/a/../b', 'http://tv.example/b'],
  ['no http URL', 'rtmp://TV.example/a', 'rtmp://TV.example/a'],
])('cleans a pasted URL: %s', (_, url, cleaned) => expect(sanitizePlaylistInputUrl(url)).toBe(cleaned))

test('moves an alias host of a provider to its own', () => {
  const rewrites = JSON.stringify([{aliases: ['old.example', 'www.old.example'], target: 'new.example'}])
  const sanitize = (url: string) => {
    let cleaned = ''
    jest.isolateModules(() => {
      jest.doMock('../config/buildSettings', () => ({
        readBuildSetting: (name: string) => (name === 'TOVIX_IPTV_HOST_REWRITES' ? rewrites : ''),
      }))
      cleaned = require('./streamUrls').sanitizePlaylistInputUrl(url)
    })
    return cleaned
  }
  expect(sanitize('http://WWW.old.example/live/u/p/1')).toBe('http://new.example:8080/live/u/p/1')
  expect(sanitize('https://old.example:25461/a')).toBe('http://new.example:25461/a')
  expect(sanitize('http://new.example:8888/a')).toBe('http://new.example:8080/a')
  expect(parseHostRewrites('not json')).toEqual([])
})

test.each([
  ['the bare number', 'http://tv.example:8080/user/pass/7', 'http://tv.example:8080/user/pass/7'],
  ['a live folder and HLS', 'http://tv.example/live/user/pass/7.m3u8?x=1#y', 'http://tv.example/user/pass/7'],
  ['MPEG-TS', 'http://tv.example/user/pass/7.TS', 'http://tv.example/user/pass/7'],
  ['a session token', 'http://tv.example/hls/a.m3u8?token=x&b=2', 'http://tv.example/hls/a.m3u8?b=2'],
  // These don't play without their extension.
  [
    'a quality in a deeper folder',
    'http://cdn.example/a/b/c/720.m3u8?q=1',
    'http://cdn.example/a/b/c/720.m3u8?q=1',
  ],
  ['a film', 'http://tv.example/movie/user/pass/55.ts', 'http://tv.example/movie/user/pass/55.ts'],
  [
    'a live folder without an account',
    'http://tv.example/live/news/7.ts',
    'http://tv.example/live/news/7.ts',
  ],
])('brings a stream URL to the form that is played: %s', (_, url, played) => {
  expect(ensureLiveStreamManifestUrl(url)).toBe(played)
})

test('offers the other forms of an Xtream live stream, and none of other streams', () => {
  const url = 'https://tv.example:8443/live/user/pass/7.m3u8?token=1'
  expect(deriveXtreamDirectHlsCandidates(url)).toEqual(['https://tv.example:8443/live/user/pass/7.m3u8'])
  expect(deriveXtreamDirectTsCandidates(url)).toEqual([
    'https://tv.example:8443/user/pass/7',
    'https://tv.example:8443/user/pass/7.ts',
  ])
  expect(deriveXtreamDirectHlsCandidates('http://cdn.example/a/b/c/720.m3u8')).toEqual([])
  expect(deriveXtreamDirectTsCandidates('http://cdn.example/news.m3u8')).toEqual([
    'http://cdn.example/news.m3u8',
  ])
  expect(deriveXtreamDirectTsCandidates('rtmp://tv.example/a/b/7')).toEqual([])
})

test('leaves a URL without session keys letter by letter', () => {
  expect(stripIptvStreamSessionQuery('http://TV.example?q=a b')).toBe('http://TV.example?q=a b')
  expect(stripIptvStreamSessionQuery('http://tv.example/a?Play_Token=1')).toBe('http://tv.example/a')
})

test('asks an Xtream server for its list in all six forms, the given one first', () => {
  const url = 'http://tv.example/get.php?username=u&password=p'
  const candidates = buildXtreamPlaylistFetchCandidates(url)
  expect(candidates[0]).toBe(url)
  expect(candidates).toHaveLength(6)
  expect(candidates).toContain(`${url}&type=m3u_plus&output=mpegts`)
  expect(buildXtreamPlaylistFetchCandidates('http://tv.example/a.m3u')).toEqual(['http://tv.example/a.m3u'])
})

test.each([
  ['http://tv.example/a.m3u8?x', true],
  ['http://tv.example/live/u/p/7', true],
  ['http://tv.example/a.ts', true],
  ['http://tv.example/a.m3u', false],
  ['http://tv.example/get.php?username=u&output=ts&x=.ts', false],
])('%s is a single stream: %s', (url, isStream) => expect(isDirectPlayableStreamUrl(url)).toBe(isStream))

test('downloads a list from its own host only where that is known to work', () => {
  expect(canFetchM3uListDirectly('https://any.example/list.M3U?v=1')).toBe(true)
  expect(canFetchM3uListDirectly('http://any.example/list.m3u')).toBe(false)
  expect(canFetchM3uListDirectly('https://any.example/list')).toBe(false)
  const patterns = parseHostPatterns('*.pages.example, raw.example,*playlists*')
  const isKnown = (host: string) => patterns.some(pattern => matchesHostPattern(host, pattern))
  const hosts = ['me.pages.example', 'raw.example', 'my-playlists.example', 'other.example', 'x.raw.example']
  expect(hosts.map(isKnown)).toEqual([true, true, true, false, false])
})

test.each([
  ['an Xtream stream', 'http://tv.example/user/pass/7.ts', 'http://tv.example/***/***/7.ts'],
  [
    'a query',
    'https://tv.example:8080/get.php?username=u&type=m3u',
    'http://tv.example:8080/get.php?username=***&type=m3u',
  ],
  ['user info', 'http://user:pass@tv.example/a.m3u8', 'http://***@tv.example/a.m3u8'],
  ['no URL', 'see ?password=p&x=1', 'see ?password=***&x=1'],
])('masks %s', (_, url, masked) => expect(redactUrlCredentials(url)).toBe(masked))

test('masks the stream inside a proxy URL', () => {
  const upstream = encodeURIComponent('http://tv.example/live/user/S3cret/7.m3u8')
  const masked = redactUrlCredentials(`https://api.example/stream?url=${upstream}&ref=${upstream}`)
  expect(masked).not.toMatch(/user|S3cret/)
  expect(masked).toContain('tv.example')
})
