import {protectedStore, stored} from '../platform/stores.fake'
import {askForPlaylist, fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {PlaylistFetchError} from './PlaylistFetchError'
import {readM3uParsedCache} from './personalPlaylistCache'
import {
  removePersonalPlaylists,
  replaceFormerPlaylists,
  savePersonalPlaylist,
} from './personalPlaylistChanges'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from './personalPlaylistUrls'

jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/cacheFiles', () => ({cacheFiles: null}))
jest.mock('./fetchPlaylistTextFromUrl', () => ({
  askForPlaylist: jest.fn(),
  fetchPlaylistTextFromUrl: jest.fn(),
}))

const download = jest.mocked(fetchPlaylistTextFromUrl)
const ask = jest.mocked(askForPlaylist)
const refusal = (status: number) => new PlaylistFetchError('No', 'list', undefined, status)
const OTHER = 'http://b/list'
const makeUrl = (password: string) => `http://tv.example/get.php?username=ana&password=${password}`
const makeList = (password: string) => `#EXTINF:-1,Uno\nhttp://tv.example/live/ana/${password}/1.ts`

beforeEach(async () => {
  await removePersonalPlaylists(await getStoredPersonalM3uUrls())
  stored.clear()
  download.mockReset().mockImplementation(async url => makeList(url.split('password=')[1] ?? ''))
  ask.mockReset().mockRejectedValue(refusal(403))
})

/** Answers once the account's former address has. */
async function save(url: string) {
  const saved = await savePersonalPlaylist(url)
  return saved.status === 'saved' ? saved.replaced : []
}

test('a password corrected in its letter case takes the place of the wrong one, with its streams', async () => {
  await savePersonalPlaylist(makeUrl('secret'))
  await savePersonalPlaylist(OTHER)
  expect(await savePersonalPlaylist(makeUrl('secret'))).toEqual({status: 'known', entryCount: 1})
  expect(download).toHaveBeenCalledTimes(2)

  expect(await savePersonalPlaylist(makeUrl('Secret'))).toMatchObject({status: 'saved'})
  expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('Secret'), OTHER])
  expect((await readM3uParsedCache(makeUrl('Secret')))?.[0].streamUrl).toContain('/Secret/')

  // Also where nobody answered.
  download.mockRejectedValue(new PlaylistFetchError('Sin red', 'network'))
  expect(await savePersonalPlaylist(makeUrl('SECRET'))).toEqual({status: 'unchecked'})
  expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('SECRET'), OTHER])
  expect(await readM3uParsedCache(makeUrl('SECRET'))).toBeNull()
})

const account = 'http://tv.example/get.php?username=ana'
test.each([
  ['a new password', `${account}&password=old`, `${account}&password=new`, true],
  ['with another type', `${account}&password=old&type=m3u`, `${account}&type=m3u_plus&password=new`, true],
  ['in a path', 'http://tv.example/playlist/ana/old/m3u_plus', `${account}&password=new`, true],
  ['before the server', 'http://ana:old@tv.example/l.m3u', 'http://ana:new@tv.example/l.m3u', true],
  ['in a folder', 'http://tv.example/ana/old/tv.m3u', 'http://tv.example/ana/new/tv.m3u', true],
  ['another user', `${account}&password=old`, `${account}2&password=new`, false],
  ['another server', `${account}&password=old`, `${account.replace('tv', 'two')}&password=new`, false],
  ['another list of the account', `${account}&password=old&type=m3u`, `${account}&password=old`, false],
  [
    'another form of the address',
    `${account}&password=old%40`,
    'http://tv.example/playlist/ana/old%40/m3u',
    false,
  ],
  ['another list of a server', 'http://ana:old@nas.example/a.m3u', 'http://ana:new@nas.example/b.m3u', false],
  ['folders', 'http://tv.example/es/tv/l.m3u', 'http://tv.example/es/cine/l.m3u', false],
])('which list a new one replaces: %s', async (_, former, url, isReplaced) => {
  download.mockImplementation(async address => makeList(/old|new/.exec(address)?.[0] ?? 'x'))
  await savePersonalPlaylist(former)
  await savePersonalPlaylist(OTHER)
  expect(await save(url)).toMatchObject(isReplaced ? [{former: [{name: 'Uno'}]}] : [])
  expect(await getStoredPersonalM3uUrls()).toEqual(isReplaced ? [url, OTHER] : [former, OTHER, url])
  if (isReplaced) expect(JSON.stringify([...stored])).not.toContain('/old/')
})

test.each(['live/canales/*/720p.m3u8', 'live/canales/*/720.m3u8', 'canales/*/720'])(
  'channels in folders of one server stay beside each other: %s',
  async path => {
    const urls = ['uno', 'dos'].map(name => `http://tv.example/${path.replace('*', name)}`)
    for (const url of urls) {
      download.mockResolvedValue(`#EXTINF:-1,Canal\n${url}`)
      await save(url)
    }
    expect(await getStoredPersonalM3uUrls()).toEqual(urls)
  },
)

test('a list with a former password takes no place of one that was added later', async () => {
  const urls = ['old', 'new'].map(password => `${account}&password=${password}`)
  await setStoredPersonalM3uUrls(urls)
  const entries = [{name: 'Cuenta caducada', streamUrl: 'http://tv.example/live/ana/old/1.ts'}]
  expect(await replaceFormerPlaylists([{url: urls[0], entries}])).toEqual([])
  expect(await getStoredPersonalM3uUrls()).toEqual(urls)
})

test('of two lists of an account the one that was corrected is replaced', async () => {
  const urls = ['ts', 'hls'].map(output => `${account}&password=old&output=${output}`)
  for (const url of urls) await savePersonalPlaylist(url)
  const url = urls[1].replace('old', 'new')
  await save(url)
  expect(await getStoredPersonalM3uUrls()).toEqual([urls[0], url])
})

test('a list that bears the name of a stream is one, also if it was kept as a stream before', async () => {
  const url = 'http://tv.example/canales.m3u8'
  download.mockResolvedValue(`#EXTINF:-1,Canales\n${url}`)
  expect(await savePersonalPlaylist(url)).toMatchObject({status: 'saved', isStream: true})
  download.mockResolvedValue(`${makeList('x')}\n${makeList('y')}`)
  expect(await savePersonalPlaylist(url)).toMatchObject({status: 'saved', isStream: false})
  expect(await readM3uParsedCache(url)).toHaveLength(2)
  expect(await savePersonalPlaylist(url)).toEqual({status: 'known', entryCount: 2})
})

test.each([
  ['no address', 'tv.example/list', undefined, /debe empezar con http/],
  ['a list without entries', makeUrl('x'), async () => '#EXTM3U', /no hay canales reconocibles/],
  ['a refusal', makeUrl('x'), () => Promise.reject(new PlaylistFetchError('No existe', 'list')), /No existe/],
])('%s is not kept', async (_, url, answer, text) => {
  if (answer) download.mockImplementation(answer)
  await expect(savePersonalPlaylist(url)).rejects.toThrow(text)
  expect(await getStoredPersonalM3uUrls()).toEqual([])
})

test.each([
  ['a list', async () => makeList('x')],
  ['one that nobody could check', () => Promise.reject(new PlaylistFetchError('Sin red', 'network'))],
])('%s that finds no room is told as such', async (_, answer) => {
  download.mockImplementation(answer)
  const refusal = new Error("Failed to execute 'setItem' on 'Storage'")
  const refusing = jest.spyOn(protectedStore, 'set').mockRejectedValue(refusal)
  expect(await savePersonalPlaylist(makeUrl('x'))).toEqual({status: 'unstored'})
  refusing.mockRestore()
})

test('a list that is taken away leaves none of its passwords on the device', async () => {
  await savePersonalPlaylist(makeUrl('S3cret'))
  await setStoredPersonalM3uUrls([...(await getStoredPersonalM3uUrls()), OTHER])
  await removePersonalPlaylists([makeUrl('S3cret')])
  expect(JSON.stringify([...stored])).not.toMatch(/S3cret/i)
  expect(await getStoredPersonalM3uUrls()).toEqual([OTHER])
})

test.each([
  ['folders of episodes stay', 'series/Friends/*/lista.m3u', '01.mp4', 2],
  ['an account is told by its streams', 'ana/*/lista.m3u', '5', 1],
])('lists that stand beside their streams: %s', async (_, path, stream, count) => {
  for (const folder of ['T1', 'T2']) {
    const url = `http://nas.example/${path.replace('*', folder)}`
    download.mockResolvedValue(`#EXTINF:-1,Capítulo 1\n${url.replace('lista.m3u', stream)}`)
    await save(url)
  }
  expect(await getStoredPersonalM3uUrls()).toHaveLength(count)
})

const LONG_LIST = `${makeList('x')}\n#EXTINF:-1,Dos\nhttp://tv.example/live/ana/x/2.ts`
const NOTICE = '#EXTINF:-1,Cuenta cerrada\nhttp://tv.example/aviso.ts'

test.each([
  ['lets it go: 401', refusal(401), true],
  ['lets it go: 404', refusal(404), true],
  ['lets it go: an empty answer', '', true],
  ['lets it go: a page', `<html><body>${'Entrar '.repeat(30)}</body></html>`, true],
  ['lets it go: a list that only says so', NOTICE, true],
  ['keeps both: another subscription of the same name', LONG_LIST, false],
  ['keeps both: 429', refusal(429), false],
  ['keeps both: 503', refusal(503), false],
  ['keeps both: no network', new PlaylistFetchError('Sin red', 'network'), false],
])('what the former address answers %s', async (_, answer, isReplaced) => {
  download.mockResolvedValue(LONG_LIST)
  await save(makeUrl('old'))
  if (typeof answer === 'string') ask.mockResolvedValue(answer)
  else ask.mockRejectedValue(answer)
  expect(await save(makeUrl('new'))).toHaveLength(isReplaced ? 1 : 0)
  expect(await getStoredPersonalM3uUrls()).toEqual([...(isReplaced ? [] : [makeUrl('old')]), makeUrl('new')])
  expect(ask.mock.calls).toEqual([[makeUrl('old'), 10_000]])
})

test('a former address that never answers is waited for 10 seconds, and the new list not at all', async () => {
  jest.useFakeTimers({advanceTimers: true})
  ask.mockReturnValue(new Promise(() => {}))
  await savePersonalPlaylist(makeUrl('old'))
  const saved = await savePersonalPlaylist(makeUrl('new'))
  expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('old'), makeUrl('new')])
  await jest.advanceTimersByTimeAsync(10_000)
  expect(await (saved.status === 'saved' && saved.replaced)).toEqual([])
  jest.useRealTimers()
})

test.each([
  ['another list comes', [], [makeUrl('new'), OTHER]],
  ['the new list goes', [makeUrl('new')], [makeUrl('old'), OTHER]],
])('while a former address is asked, %s', async (_, removed, left) => {
  let refuse = () => {}
  ask.mockReturnValue(new Promise((_, reject) => (refuse = () => reject(refusal(403)))))
  await save(makeUrl('old'))
  const replaced = save(makeUrl('new'))
  while (ask.mock.calls.length === 0) await savePersonalPlaylist(OTHER)
  await removePersonalPlaylists(removed)
  refuse()
  await replaced
  expect(await getStoredPersonalM3uUrls()).toEqual(left)
})

test.each([
  ['a notice', async () => `${NOTICE}\n#EXTINF:-1,Llame al 900 000 000\nhttp://tv.example/llame.ts`],
  ['nothing', () => Promise.reject(new PlaylistFetchError('Sin respuesta', 'network'))],
])(
  'a list stays where its address is typed again with a wrong capital letter and %s comes',
  async (_, answer) => {
    const titles = Array.from(
      {length: 10},
      (_, id) => `#EXTINF:-1,${id}\nhttp://tv.example/live/ana/x/${id}.ts`,
    )
    download.mockResolvedValue(titles.join('\n'))
    await save(makeUrl('secret'))
    download.mockImplementation(answer)
    expect(await savePersonalPlaylist(makeUrl('Secret'))).toEqual({status: 'known', entryCount: 10})
    expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('secret')])
    expect(await readM3uParsedCache(makeUrl('secret'))).toHaveLength(10)
  },
)

test('a typing error in the password takes no place, and goes when the right one comes', async () => {
  download.mockResolvedValue(LONG_LIST)
  await save(makeUrl('old'))
  download.mockResolvedValue(NOTICE)
  await save(makeUrl('nwe'))
  expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('old'), makeUrl('nwe')])
  // In its letters' case alone: both would have the same caches.
  expect(await savePersonalPlaylist(makeUrl('OLD'))).toEqual({status: 'known', entryCount: 2})

  download.mockResolvedValue(LONG_LIST)
  expect(await save(makeUrl('new'))).toHaveLength(2)
  expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('new')])
})
