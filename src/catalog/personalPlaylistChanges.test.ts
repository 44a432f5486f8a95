import {protectedStore, stored} from '../platform/stores.fake'
import {fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {PlaylistFetchError} from './PlaylistFetchError'
import {readM3uParsedCache} from './personalPlaylistCache'
import {removePersonalPlaylists, replaceFormerPlaylist, savePersonalPlaylist} from './personalPlaylistChanges'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from './personalPlaylistUrls'

jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/cacheFiles', () => ({cacheFiles: null}))
jest.mock('./fetchPlaylistTextFromUrl', () => ({fetchPlaylistTextFromUrl: jest.fn()}))

const download = jest.mocked(fetchPlaylistTextFromUrl)
const OTHER = 'http://b/list'
const makeUrl = (password: string) => `http://tv.example/get.php?username=ana&password=${password}`
const makeList = (password: string) => `#EXTINF:-1,Uno\nhttp://tv.example/live/ana/${password}/1.ts`

beforeEach(async () => {
  await removePersonalPlaylists(await getStoredPersonalM3uUrls())
  stored.clear()
  download.mockReset().mockImplementation(async url => makeList(url.split('password=')[1] ?? ''))
})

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
  const saved = await savePersonalPlaylist(url)
  expect(await getStoredPersonalM3uUrls()).toEqual(isReplaced ? [url, OTHER] : [former, OTHER, url])
  expect(saved).toMatchObject({replaced: isReplaced ? [{former: [{name: 'Uno'}]}] : []})
  if (isReplaced) expect(JSON.stringify([...stored])).not.toContain('/old/')
})

test.each(['live/canales/*/720p.m3u8', 'live/canales/*/720.m3u8', 'canales/*/720'])(
  'channels in folders of one server stay beside each other: %s',
  async path => {
    const urls = ['uno', 'dos'].map(name => `http://tv.example/${path.replace('*', name)}`)
    for (const url of urls) {
      download.mockResolvedValue(`#EXTINF:-1,Canal\n${url}`)
      await savePersonalPlaylist(url)
    }
    expect(await getStoredPersonalM3uUrls()).toEqual(urls)
  },
)

test('a list with a former password takes no place of one that was added later', async () => {
  const urls = ['old', 'new'].map(password => `${account}&password=${password}`)
  await setStoredPersonalM3uUrls(urls)
  const entries = [{name: 'Cuenta caducada', streamUrl: 'http://tv.example/live/ana/old/1.ts'}]
  expect(await replaceFormerPlaylist(urls[0], entries)).toEqual([])
  expect(await getStoredPersonalM3uUrls()).toEqual(urls)
})

test('of two lists of an account the one that was corrected is replaced', async () => {
  const urls = ['ts', 'hls'].map(output => `${account}&password=old&output=${output}`)
  for (const url of urls) await savePersonalPlaylist(url)
  const url = urls[1].replace('old', 'new')
  await savePersonalPlaylist(url)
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

test('folders of episodes stay beside each other', async () => {
  const urls = ['T1', 'T2'].map(season => `http://nas.example/series/Friends/${season}/lista.m3u`)
  for (const url of urls) {
    download.mockResolvedValue(`#EXTINF:-1,Capítulo 1\n${url.replace('lista.m3u', '01.mp4')}`)
    await savePersonalPlaylist(url)
  }
  expect(await getStoredPersonalM3uUrls()).toEqual(urls)
})

test('a list that only says that the password is wrong takes no place', async () => {
  download.mockResolvedValue(`${makeList('old')}\n#EXTINF:-1,Dos\nhttp://tv.example/live/ana/old/2.ts`)
  await savePersonalPlaylist(makeUrl('old'))
  download.mockResolvedValue('#EXTINF:-1,Clave incorrecta\nhttp://tv.example/aviso.ts')
  await savePersonalPlaylist(makeUrl('odl'))
  expect(await getStoredPersonalM3uUrls()).toEqual([makeUrl('old'), makeUrl('odl')])
})
