import {setFlagsFromString} from 'node:v8'
import {runInNewContext} from 'node:vm'
import type {CatalogChannel} from '../theme/catalogTypes'
import {buildSyntheticM3uFromDirectStreamUrl} from './buildSyntheticM3uFromDirectStreamUrl'
import {parsePersonalM3uCatalog} from './parsePersonalM3uCatalog'
import {parsePersonalM3uCatalogAsync} from './parsePersonalM3uCatalogAsync'
import {balancePersonalCatalogByKind, resolvePersonalM3uQuotas} from './personalM3uQuotas'

const URL_LINE = 'http://tv.example/a.m3u8'
const parseOne = (info: string) => parsePersonalM3uCatalog(`#EXTM3U\r\n${info}\r\n${URL_LINE}`)[0]

test.each([
  ['a comma in the name', '#EXTINF:-1 tvg-id="x" group-title="Cine, TV",Yo, robot', 'Yo, robot'],
  ['commas between attributes', '#EXTINF:-1,tvg-id="x",group-title="Cine",Yo, robot', 'Yo, robot'],
  [
    'commas between unquoted attributes',
    '#EXTINF:-1,tvg-id=x,tvg-logo=http://a/b.png,Yo, robot',
    'Yo, robot',
  ],
  ['single quotes', "#EXTINF:-1 tvg-logo='http://a/b,c.png',Yo, robot", 'Yo, robot'],
  ['an equals sign in the name', '#EXTINF:-1 tvg-id="x",E=mc2, la serie', 'E=mc2, la serie'],
  ['quotes in the name', '#EXTINF:-1 tvg-id="x",El "Rey", parte 2', 'El "Rey", parte 2'],
  ['a placeholder, the name in an attribute', '#EXTINF:-1 tvg-name="#NAME: Uno",#channel', 'Uno'],
  ['no name but an id', '#EXTINF:-1 tvg-id="uno.tv",', 'uno.tv'],
  ['no comma at all', '#EXTINF:-1 tvg-name="Uno" group-title="a, b"', 'Uno'],
  ['attributes behind the name', '#EXTINF:-1,Yo, robot tvg-id="x" group-title="Cine"', 'Yo, robot'],
  ['nothing', '#EXTINF:-1,', 'Canal'],
])('reads a name: %s', (_, info, name) => expect(parseOne(info).name).toBe(name))

test('no name or group is so long that a browser needs seconds to draw it', () => {
  const long = 'a'.repeat(100_000)
  const {name, groupTitle} = parseOne(`#EXTINF:-1 group-title="${long}",${long}`)
  expect([name.length, groupTitle?.length]).toEqual([500, 500])
})

test.each(['tvg-logo="a b"', 'tvg-logo ="a b"', 'tvg-logo = "a b"', "logo='a b'"])(
  'reads a logo: %s',
  logo => {
    expect(parseOne(`#EXTINF:-1 tvg-id="x" ${logo} group-title="Cine",Uno`).logoUrl).toBe('a b')
  },
)

test('leaves out a picture that is written into the list', () => {
  expect(
    parseOne('#EXTINF:-1 tvg-logo="data:image/png;base64,iVBO/+==" group-title="Cine",Uno'),
  ).toMatchObject({
    name: 'Uno',
    groupTitle: 'Cine',
    tvgLogo: null,
    logoUrl: null,
  })
})

test('reads what the header lines say of an entry, and no more than that', () => {
  const text = `#EXTM3U
#EXTVLCOPT:http-user-agent=lost
#EXTINF:-1 TVG-ID="uno" tvg-logo="img/uno.png" group-title="",Uno
#EXTVLCOPT:HTTP-Referer=http://ref.example/
/live/u/p/1.ts?token=x
http://tv.example/dos.m3u8?sid=1&q=2`
  const playlistSourceUrl = 'http://tv.example/lists/mine.m3u'
  expect(parsePersonalM3uCatalog(text, {playlistSourceUrl})).toEqual<CatalogChannel[]>([
    {
      name: 'Uno',
      streamUrl: 'http://tv.example/live/u/p/1.ts',
      tvgId: 'uno',
      groupTitle: '',
      tvgLogo: 'http://tv.example/lists/img/uno.png',
      logoUrl: 'http://tv.example/lists/img/uno.png',
      streamType: 'live',
      streamReferrer: 'http://ref.example/',
      streamUserAgent: 'VLC/3.0.20 LibVLC/3.0.20',
    },
    {
      name: 'Canal 2',
      streamUrl: 'http://tv.example/dos.m3u8?q=2',
      tvgId: null,
      groupTitle: null,
      tvgLogo: null,
      logoUrl: null,
      streamType: 'live',
      streamReferrer: 'http://tv.example/',
      streamUserAgent: 'VLC/3.0.20 LibVLC/3.0.20',
    },
  ])
  expect(parsePersonalM3uCatalog('#EXTINF:-1,Uno\na.ts\nhttp://a/b.ts').map(entry => entry.name)).toEqual([
    'Uno',
  ])
})

const makeList = (counts: Record<string, number>) =>
  Object.entries(counts)
    .flatMap(([kind, count]) => Array.from({length: count}, (_, number) => `http://a/${kind}/u/p/${number}`))
    .join('\n')

test.each([
  ['a list of channels comes whole', {live: 3000, movie: 2}, 20000, [3000, 2, 0]],
  [
    'what some kinds leave free goes to the rest',
    {live: 6000, series: 10, movie: 3000},
    5000,
    [3240, 1750, 10],
  ],
  ['the rest comes in the order of the list', {movie: 3000, live: 6000, series: 10}, 5000, [1990, 3000, 10]],
  ['a long list keeps its last channels', {series: 60000, live: 300, movie: 9}, 5000, [200, 9, 4791]],
  ['never more than the limit', {live: 500, movie: 500}, 100, [60, 40, 0]],
])('%s', (_, counts, limit, expected) => {
  const entries = parsePersonalM3uCatalog(makeList(counts), {limit})
  const count = (kind: string) => entries.filter(entry => entry.streamType === kind).length
  expect([count('live'), count('movie'), count('series')]).toEqual(expected)
})

test('keeps a share for each kind, and stops at the first entry when one is asked for', () => {
  const entries = parsePersonalM3uCatalog(makeList({live: 6000, series: 10, movie: 3000}), {limit: 5000})
  expect(entries[200].streamType).toBe('movie')
  const channels = entries.filter(entry => entry.streamType === 'live').map(entry => entry.streamUrl)
  expect(channels).toEqual(Array.from(channels, (_, number) => `http://a/live/u/p/${number}`))
  expect(parsePersonalM3uCatalog(makeList({live: 9}), {limit: 1})).toHaveLength(1)
})

test.each([
  [1, [60, 400, 400, 10]],
  [1000, [60, 400, 530, 10]],
  [2000, [80, 700, 1190, 30]],
  [10000, [400, 3500, 6000, 100]],
  [20000, [400, 9500, 10000, 100]],
])('quotas of %d entries', (limit, expected) => {
  const {live, movie, series, radio} = resolvePersonalM3uQuotas(limit)
  expect([live, movie, series, radio]).toEqual(expected)
})

test('never gives more than the limit of a parsed list, and fills up with what is left', () => {
  const entries = parsePersonalM3uCatalog(makeList({movie: 20, live: 500, radio: 2}))
  expect(balancePersonalCatalogByKind(entries, 600)).toBe(entries)
  expect(balancePersonalCatalogByKind(entries, 10).map(entry => entry.streamType)).toEqual(
    Array(10).fill('live'),
  )
  const balanced = balancePersonalCatalogByKind(entries, 100)
  expect(balanced).toHaveLength(100)
  expect(balanced.filter(entry => entry.streamType === 'live')).toHaveLength(78)
})

test('reads in slices what it reads at once, and lets the event loop run between', async () => {
  const text = makeList({live: 40, movie: 40})
  const progress: number[] = []
  let turns = 0
  const timer = setInterval(() => turns++, 0)
  // Each slice takes a while.
  let now = 0
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => (now += 20))
  const entries = await parsePersonalM3uCatalogAsync(text, {
    chunkSize: 10,
    onProgress: part => progress.push(part),
  })
  clearInterval(timer)
  clock.mockRestore()
  expect(entries).toEqual(parsePersonalM3uCatalog(text))
  expect(progress.at(-1)).toBe(100)
  expect(progress).toEqual([...progress].sort((first, second) => first - second))
  expect(turns).toBeGreaterThan(2)
  await expect(parsePersonalM3uCatalogAsync(' \n')).resolves.toEqual([])
})

test('keeps nothing of a list in memory but its entries', async () => {
  setFlagsFromString('--expose-gc')
  const collectGarbage = runInNewContext('gc')
  const readHeapMb = () => {
    collectGarbage()
    return process.memoryUsage().heapUsed / 1e6
  }
  const parseBigList = () => {
    const entry =
      '#EXTINF:-1 group-title="Una categoría larga",Un canal de nombre largo\nhttp://a.example/canal.ts'
    const text = Buffer.from(`${entry}\n${`# ${'x'.repeat(9998)}\n`.repeat(4000)}`).toString()
    return parsePersonalM3uCatalogAsync(text, {limit: 20000})
  }
  const before = readHeapMb()
  const entries = await parseBigList()
  expect(readHeapMb() - before).toBeLessThan(20)
  expect(entries).toHaveLength(1)
})

test.each([
  ['http://tv.example/noticias-24_horas/index.m3u8', 'Noticias 24 Horas'],
  ['http://canal.example/playlist.ts?x=1', 'Playlist.Ts'],
  // The segment before the number is the password.
  ['http://canal.example/user/S3cret/7.m3u8', 'Canal'],
])('names the one entry of %s "%s"', (url, name) => {
  const [entry, ...others] = parsePersonalM3uCatalog(buildSyntheticM3uFromDirectStreamUrl(url))
  expect(others).toEqual([])
  expect(entry).toMatchObject({name, streamUrl: url})
})
