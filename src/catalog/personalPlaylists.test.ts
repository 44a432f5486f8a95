import {stored} from '../platform/stores.fake'
import type {CatalogChannel} from '../theme/catalogTypes'
import {fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {matchKnownEntries} from './matchKnownEntries'
import {mergePersonalM3uIntoTheme} from './mergePersonalM3uIntoTheme'
import {
  parsePersonalPlaylistCatalogAsync,
  primePersonalM3uCacheFromText,
} from './parsePersonalPlaylistCatalogAsync'
import {
  getPersonalPlaylistPreviewForUrl,
  invalidatePersonalM3uParseCache,
  readM3uParsedCache,
  writeM3uParsedCache,
} from './personalPlaylistCache'
import {djb2HashLower} from './personalPlaylistRecord'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from './personalPlaylistUrls'

const mockFiles = new Map<string, string>()
jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/cacheFiles', () => ({
  cacheFiles: {
    read: async (name: string) => mockFiles.get(name) ?? null,
    write: async (name: string, text: string) => {
      mockFiles.set(name, text)
    },
    remove: async (name: string) => {
      mockFiles.delete(name)
    },
  },
}))
jest.mock('./fetchPlaylistTextFromUrl', () => ({fetchPlaylistTextFromUrl: jest.fn()}))
jest.mock('../config/buildSettings', () => ({
  readBuildSetting: (name: string) => (name === 'TOVIX_PERSONAL_M3U_CHANNEL_LIMIT' ? '1000' : ''),
}))

const download = jest.mocked(fetchPlaylistTextFromUrl)
const LIST_URL = 'http://tv.example/get.php?username=ana&password=S3cret'
const makeList = (...names: string[]) =>
  names.map(name => `#EXTINF:-1,${name}\nhttp://a/${name}.ts`).join('\n')
const makeEntry = (name: string): CatalogChannel => ({
  name,
  streamUrl: `http://a/${name}.ts`,
  streamType: 'live',
})
const readNames = (channels?: CatalogChannel[] | null) => channels?.map(channel => channel.name)

beforeEach(async () => {
  for (const url of [LIST_URL, 'http://b/list']) await invalidatePersonalM3uParseCache(url)
  stored.clear()
  mockFiles.clear()
  download.mockReset()
})

describe('the list of URLs', () => {
  const LIST_KEY = 'tovix_public_user_m3u_urls'
  const wrapped = `tovix_u1:${btoa('http://a/\u00c3\u00b1')}`

  test.each([
    [
      'an array, wrapped and plain',
      {[LIST_KEY]: JSON.stringify([wrapped, 'tovix_u1:%%%', ' http://b '])},
      ['http://a/ñ', 'http://b'],
    ],
    ['an empty array', {[LIST_KEY]: '[]', tovix_public_user_m3u_url: 'http://a'}, []],
    ['a broken array', {[LIST_KEY]: '[', tovix_public_user_m3u_url: wrapped}, ['http://a/ñ']],
    ['one text', {[LIST_KEY]: '"http://a"'}, ['http://a']],
    ['nothing', {}, []],
  ])('reads what earlier versions stored: %s', async (_, older, urls) => {
    for (const [key, value] of Object.entries(older)) stored.set(key, value)
    await expect(getStoredPersonalM3uUrls()).resolves.toEqual(urls)
  })

  test('leaves no older copy behind, and each URL once', async () => {
    stored.set(LIST_KEY, '["http://old"]')
    await setStoredPersonalM3uUrls([' http://A/x ', 'http://a/X', ''])
    await expect(getStoredPersonalM3uUrls()).resolves.toEqual(['http://A/x'])
    expect(stored.has(LIST_KEY)).toBe(false)
    await setStoredPersonalM3uUrls([])
    expect(stored.size).toBe(0)
  })
})

test('names records by a hash, never by a URL', () => {
  expect([djb2HashLower('abc'), djb2HashLower('ABC ')]).toEqual(['b873285', 'b873285'])
})

test('keeps a parsed list and its summary without the password of its URL', async () => {
  await writeM3uParsedCache(LIST_URL, [makeEntry('Uno'), makeEntry('Dos')])
  expect([...mockFiles.values(), ...stored.values()].join()).not.toContain('S3cret')
  await expect(getPersonalPlaylistPreviewForUrl(LIST_URL)).resolves.toMatchObject({
    sampleCount: 2,
    grouped: {live: 2, movie: 0},
    samples: {live: ['Uno', 'Dos']},
  })
  const [[fileName, text]] = mockFiles
  await invalidatePersonalM3uParseCache(LIST_URL)
  expect([mockFiles.size, stored.size]).toEqual([0, 0])

  // After a restart it comes from the file, unless that is another URL's with the same hash.
  mockFiles.set(fileName, text)
  expect(readNames(await readM3uParsedCache(LIST_URL))).toEqual(['Uno', 'Dos'])
  await invalidatePersonalM3uParseCache(LIST_URL)
  mockFiles.set(fileName, text.replace('tv.example', 'other.example'))
  await expect(readM3uParsedCache(LIST_URL)).resolves.toBeNull()
})

test('a stored summary that shows the password is masked when it is read', async () => {
  const key = `tovix_m3u_summary_v1_${djb2HashLower(LIST_URL)}`
  const summary = {sampleCount: 1, grouped: {live: 1}, samples: {live: ['Uno']}}
  stored.set(key, JSON.stringify({v: 2, url: LIST_URL, at: 1, summary}))
  await expect(getPersonalPlaylistPreviewForUrl(LIST_URL)).resolves.toEqual(summary)
  expect(stored.get(key)).not.toContain('S3cret')
})

test('reads both formats within the limit, and one entry for a single stream', async () => {
  const tracks = '<track><location>http://a/movie/u/p/1.mkv</location></track>'.repeat(300)
  const live = '<track><location>http://a/live/u/p/1</location></track>'.repeat(9)
  const xspf = `<playlist><trackList>${tracks}${live}</trackList></playlist>`
  const entries = await parsePersonalPlaylistCatalogAsync(xspf, {limit: 100})
  expect(entries).toHaveLength(100)
  expect(entries[0].streamType).toBe('live')

  const long = xspf.replace(live, tracks.repeat(70) + live)
  expect((await parsePersonalPlaylistCatalogAsync(long, {limit: 20000})).at(0)?.streamType).toBe('live')

  const primed = await primePersonalM3uCacheFromText('http://a/uno.m3u8', makeList('x', 'y'))
  expect(primed).toMatchObject({channels: [{streamUrl: 'http://a/uno.m3u8'}], truncated: false})
})

describe('laying personal lists over the catalog', () => {
  const theme = {
    appName: 'Acme',
    channelsCatalog: [makeEntry('Uno'), {...makeEntry('x'), streamUrl: ''}, makeEntry('Dos')],
  }

  test('a personal entry takes the place of the one with the same stream', async () => {
    await setStoredPersonalM3uUrls([LIST_URL, 'http://b/list'])
    download.mockImplementation(async url => {
      if (url === LIST_URL) throw new Error('one list may fail')
      return '#EXTINF:-1,Mine\nhttp://A/uno.ts\n#EXTINF:-1,New\nhttp://a/new.ts'
    })
    const merged = await mergePersonalM3uIntoTheme(theme)
    expect(merged).toMatchObject({personalCount: 2, truncated: false, error: null})
    expect(readNames(merged.theme.channelsCatalog)).toEqual(['Mine', 'Dos', 'New'])
    expect(merged.theme.channelsList).toEqual(['Mine', 'Dos', 'New'])
    expect(readNames(theme.channelsCatalog)).toEqual(['Uno', 'x', 'Dos'])
  })

  test('a reload downloads again, and keeps the old list when that fails', async () => {
    await setStoredPersonalM3uUrls([LIST_URL])
    download.mockResolvedValue(makeList('old'))
    const merge = async (refresh: boolean) =>
      readNames((await mergePersonalM3uIntoTheme({}, {refresh})).theme.channelsCatalog)
    expect(await merge(false)).toEqual(['old'])
    download.mockResolvedValue(makeList('new'))
    expect(await merge(false)).toEqual(['old'])
    expect(await merge(true)).toEqual(['new'])
    download.mockRejectedValue(new Error('offline'))
    expect(await merge(true)).toEqual(['new'])
  })

  test('the limit holds for all lists together, and a list is kept whole', async () => {
    await setStoredPersonalM3uUrls([LIST_URL, 'http://b/list'])
    await writeM3uParsedCache(
      LIST_URL,
      Array.from({length: 990}, (_, index) => makeEntry(`a${index}`)),
    )
    download.mockResolvedValue(makeList(...Array.from({length: 40}, (_, index) => `b${index}`)))
    const merged = await mergePersonalM3uIntoTheme({channelsList: ['x']})
    expect(merged).toMatchObject({personalCount: 1000, truncated: true})
    expect(merged.theme.channelsList).toEqual([])
    await expect(readM3uParsedCache('http://b/list')).resolves.toHaveLength(40)
  })

  test('what the viewer has seen or chosen stays, however long the lists', async () => {
    const names = (name: string, count: number) => Array.from({length: count}, (_, at) => `${name}${at + 1}`)
    const list = makeList(
      ...[...names('a', 1500), ...names('Otra S01E', 600), ...names('Río Negro S01E', 3), 'Favorito'],
    )
    download.mockImplementation(async url => (url === LIST_URL ? list : makeList(...names('b', 990))))
    await setStoredPersonalM3uUrls([LIST_URL, 'http://b/list'])
    const known = matchKnownEntries([makeEntry('FAVORITO').streamUrl], ['Río Negro S01E2'])
    const wanted = /Negro|Favorito/
    for (const [findKnown, found] of [
      [() => undefined, []],
      [() => known, [...names('Río Negro S01E', 3), 'Favorito']],
    ] as const) {
      // As it downloads, and as it shares the room of all lists.
      for (const refresh of [true, false]) {
        const {theme: merged} = await mergePersonalM3uIntoTheme({}, {findKnown, refresh})
        expect(readNames(merged.channelsCatalog)?.filter(name => wanted.test(name))).toEqual(found)
      }
    }
  })

  test.each([
    ['a small list comes whole', [990, 40], [960, 40]],
    ['large ones share the room', [990, 40, 700], [480, 40, 480]],
    ['what all have takes up no room twice', [990, 990], [0, 990]],
  ])('each list shows: %s', async (_, sizes, shown) => {
    const urls = sizes.map((_size, index) => `http://${index}/list`)
    await setStoredPersonalM3uUrls(urls)
    const isSame = sizes[0] === sizes[1]
    for (const [index, url] of urls.entries()) {
      const entries = Array.from({length: sizes[index]}, (_entry, number) => ({
        ...makeEntry(`${isSame ? '' : index}-${number}`),
        groupTitle: url,
      }))
      await writeM3uParsedCache(url, entries)
    }
    const {theme: merged} = await mergePersonalM3uIntoTheme({})
    const count = (url: string) => merged.channelsCatalog?.filter(entry => entry.groupTitle === url).length
    expect(urls.map(count)).toEqual(shown)
  })

  test.each([
    ['an earlier version cut short', makeList('old'), (text: string) => text.replace('"isSure":true,', '')],
    ['nobody could look at', `${makeList('old')}\n#UNREAD`, (text: string) => text],
  ])('what %s is read anew at the next start, once', async (_, downloaded, change) => {
    await setStoredPersonalM3uUrls([LIST_URL])
    const merge = async () => readNames((await mergePersonalM3uIntoTheme({})).theme.channelsCatalog)
    download.mockResolvedValueOnce(downloaded)
    await merge()
    const [[fileName, text]] = mockFiles
    const startAnew = async () => {
      await invalidatePersonalM3uParseCache(LIST_URL)
      mockFiles.set(fileName, change(text))
      download.mockClear()
    }

    await startAnew()
    download.mockRejectedValueOnce(new Error('offline'))
    expect([await merge(), await merge()]).toEqual([['old'], ['old']])
    expect(download).toHaveBeenCalledTimes(1)
    await startAnew()
    download.mockResolvedValueOnce(makeList('old', 'new'))
    expect([await merge(), await merge()]).toEqual([
      ['old', 'new'],
      ['old', 'new'],
    ])
  })

  test('the notice that an account ran out shows, and its list is there again once it was paid', async () => {
    await setStoredPersonalM3uUrls([LIST_URL])
    const merge = async (refresh = false) =>
      readNames((await mergePersonalM3uIntoTheme({}, {refresh})).theme.channelsCatalog)
    const list = ['Uno', 'Dos', 'Tres']
    const notice = ['CADUCADA', 'Llame al 900 000 000']
    download.mockResolvedValue(makeList(...list))
    await merge()
    download.mockResolvedValue(makeList(...notice))
    expect(await merge(true)).toEqual(notice)

    const [[fileName, text]] = mockFiles
    const startAnew = async () => {
      await invalidatePersonalM3uParseCache(LIST_URL)
      mockFiles.set(fileName, text)
    }
    await startAnew()
    expect(await merge()).toEqual(notice)
    await startAnew()
    download.mockRejectedValueOnce(new Error('offline'))
    expect(await merge()).toEqual(list)
    await startAnew()
    download.mockResolvedValue(makeList(...list, 'Cuatro'))
    expect(await merge()).toEqual([...list, 'Cuatro'])
  })

  test('a short list that its owner wrote anew is no notice', async () => {
    const url = 'http://nas.example/partidos.m3u'
    await setStoredPersonalM3uUrls([url])
    await writeM3uParsedCache(url, ['Partido 1', 'Partido 2', 'Partido 3'].map(makeEntry))
    download.mockResolvedValue(makeList('Final 1', 'Final 2'))
    await mergePersonalM3uIntoTheme({}, {refresh: true})
    expect(readNames(await readM3uParsedCache(url))).toEqual(['Final 1', 'Final 2'])
  })

  test('a list that is taken away while it downloads leaves nothing on the device', async () => {
    await setStoredPersonalM3uUrls([LIST_URL])
    download.mockImplementation(async () => {
      await setStoredPersonalM3uUrls([])
      return makeList('S3cret')
    })
    await mergePersonalM3uIntoTheme({})
    expect([...mockFiles.values(), ...stored.values()].join()).not.toContain('S3cret')
  })

  test('says why there is nothing', async () => {
    await expect(mergePersonalM3uIntoTheme(theme)).resolves.toEqual({theme, personalCount: 0, error: null})
    await setStoredPersonalM3uUrls([LIST_URL])
    download.mockResolvedValue('#EXTM3U')
    await expect(mergePersonalM3uIntoTheme(theme)).resolves.toMatchObject({theme, error: 'empty'})
    download.mockRejectedValue(new Error(' No hay lista '))
    const both = [mergePersonalM3uIntoTheme(theme), mergePersonalM3uIntoTheme(theme)]
    await expect(Promise.all(both)).resolves.toMatchObject([{error: 'No hay lista'}, {error: 'No hay lista'}])
    expect(download).toHaveBeenCalledTimes(2)
  })
})
