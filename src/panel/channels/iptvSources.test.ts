import {
  countCatalog,
  formatLookTime,
  listChangedSources,
  looksLikeOneChannel,
  normalizeDraftFromCompany,
} from './iptvSources'

const XTREAM = 'http://tv.example/get.php?username=a&type=m3u_plus'

test.each([
  [
    'a playlist in the guide is a list of logos',
    {epgUrl: ` ${XTREAM} `},
    {channelLogosUrl: XTREAM, epgUrl: ''},
  ],
  [
    'a guide stays, whatever else its address holds',
    {epgUrl: 'http://tv.example/get.php/xmltv.php?a=1'},
    {channelLogosUrl: '', epgUrl: 'http://tv.example/get.php/xmltv.php?a=1'},
  ],
  [
    'nothing moves where there are logos',
    {epgUrl: XTREAM, channelLogosUrl: 'http://a.example/l.m3u'},
    {channelLogosUrl: 'http://a.example/l.m3u', epgUrl: XTREAM},
  ],
])('%s', (_, company, sources) =>
  expect(normalizeDraftFromCompany(company)).toEqual({iptvPlaylistUrl: '', ...sources}),
)

const LIST = 'http://a.example/l.m3u'
const GUIDE = 'http://a.example/xmltv.php'

test.each([
  ['nothing but the guide', {iptvPlaylistUrl: LIST}, {epgUrl: ` ${GUIDE} `}, {epgUrl: GUIDE}],
  [
    'a list, in any format',
    {epgUrl: GUIDE},
    {iptvPlaylistUrl: LIST},
    {iptvPlaylistUrl: LIST, iptvListFormat: 'auto'},
  ],
  [
    'the logos where they were shown',
    {epgUrl: XTREAM},
    {epgUrl: GUIDE},
    {epgUrl: GUIDE, channelLogosUrl: XTREAM},
  ],
  [
    'no guide that was shown as logos',
    {epgUrl: XTREAM},
    {channelLogosUrl: ''},
    {epgUrl: null, channelLogosUrl: null},
  ],
])('a save sends %s', (_, company, typed, sent) =>
  expect(listChangedSources(company, {...normalizeDraftFromCompany(company), ...typed})).toEqual(sent),
)

test.each([
  ['http://a.example/index.M3U8?x=1', true],
  ['http://a.example/lista.m3u', false],
  ['http://a.example/get.php?list=a.m3u8', false],
])('%s is one channel: %s', (url, isOne) => expect(looksLikeOneChannel(url)).toBe(isOne))

test('size and age of a catalog, however the backend tells them', () => {
  expect(countCatalog({channelsCatalog: [], channelsList: ['a', 'b']})).toBe(2)
  const moment = new Date(2024, 4, 21, 10)
  expect(formatLookTime(String(moment.getTime()))).toBe(formatLookTime(moment.toISOString()))
  expect(formatLookTime(moment.getTime())).toContain('21/5/24')
  expect([formatLookTime('pronto'), formatLookTime(null)]).toEqual(['', ''])
})
