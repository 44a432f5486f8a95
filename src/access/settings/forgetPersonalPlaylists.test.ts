import {writeM3uParsedCache} from '../../catalog/personalPlaylistCache'
import {setStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {stored} from '../../platform/stores.fake'
import {
  loadContinueWatching,
  saveContinueWatchingList,
  upsertContinueWatching,
} from '../../session/continueWatching'
import {readFavorites, saveFavorites} from '../../session/favoriteChannels'
import {loadTvPlaybackResume, saveTvPlaybackResume} from '../../session/playbackResume'
import {writeNow} from '../../session/writeBehind'
import {forgetPersonalPlaylists} from './forgetPersonalPlaylists'

jest.mock('../../platform/bigStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/protectedStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/cacheFiles', () => ({cacheFiles: null}))

test('a list goes with the half-seen films that came from it', async () => {
  const film = (account: string) => ({
    name: `Film of ${account}`,
    streamUrl: `http://tv.example/movie/${account}/secret/1.mp4`,
    streamType: 'movie' as const,
  })
  const lists = ['one', 'other'].map(account => ({account, url: `http://tv.example/${account}.m3u`}))
  for (const {account, url} of lists) {
    await writeM3uParsedCache(url, [film(account), film('both')])
  }
  const place = {positionMillis: 60_000, durationMillis: 600_000}
  for (const account of ['one', 'other', 'both']) {
    upsertContinueWatching({channel: film(account), kind: 'movie', ...place})
  }
  saveFavorites(new Set(['http://radio.example/1', ...['one', 'both'].map(name => film(name).streamUrl)]))
  await setStoredPersonalM3uUrls(lists.map(({url}) => url))
  const resume = {homeSection: 'movie', livePlaybackIndex: -1, listSelIndex: 0}
  const [movieKey, seriesKey] = [film('one').streamUrl, film('both').streamUrl]
  saveTvPlaybackResume('', {...resume, ...place, movieKey, seriesKey})

  await forgetPersonalPlaylists([lists[0].url])
  expect(loadContinueWatching().map(({name}) => name)).toEqual(['Film of both', 'Film of other'])
  expect([...readFavorites()]).toEqual(['http://radio.example/1', seriesKey])
  expect(loadTvPlaybackResume('')).toMatchObject({movieKey: '', seriesKey})
  await forgetPersonalPlaylists([lists[1].url])
  writeNow()
  expect(JSON.stringify([...stored])).not.toContain('secret')
})

test('where an account has a new password, what was seen and chosen of its former list goes on in the other', async () => {
  const makeAddress = (account: string) => `http://tv.example/playlist/${account}/m3u`
  const makeStream = (account: string, id: number) => `http://tv.example/movie/${account}/${id}.mp4`
  const makeList = (account: string) =>
    ['Film', 'Begun twice', 'Favourite'].map((name, id) => ({name, streamUrl: makeStream(account, id)}))
  // A neighbour's list has the same films.
  const accounts = ['ana/old', 'ana/new', 'eva/other']
  for (const account of accounts) await writeM3uParsedCache(makeAddress(account), makeList(account))
  await setStoredPersonalM3uUrls(accounts.map(makeAddress))

  saveContinueWatchingList([])
  const [film, begunTwice, favourite] = makeList('ana/old')
  for (const [channel, positionMillis] of [
    [begunTwice, 100_000],
    [film, 200_000],
    [makeList('ana/new')[1], 300_000],
  ] as const) {
    upsertContinueWatching({channel, kind: 'movie', positionMillis, durationMillis: 600_000})
  }
  saveFavorites(new Set([favourite.streamUrl]))

  await forgetPersonalPlaylists([makeAddress('ana/old')])
  const places = loadContinueWatching().map(({streamKey, positionMillis}) => [streamKey, positionMillis])
  expect(places).toEqual([
    [makeStream('ana/new', 1), 300_000],
    [makeStream('ana/new', 0), 200_000],
  ])
  expect([...readFavorites()]).toEqual([makeStream('ana/new', 2)])
  // Its other form has the same password.
  const otherForm = makeAddress('ana/new').replace('m3u', 'm3u_plus')
  await writeM3uParsedCache(otherForm, makeList('ana/new'))
  await writeM3uParsedCache(makeAddress('ana/third'), makeList('ana/third'))
  await setStoredPersonalM3uUrls([makeAddress('ana/new'), otherForm, makeAddress('ana/third')])
  await forgetPersonalPlaylists([makeAddress('ana/new')])
  expect([...readFavorites()]).toEqual([makeStream('ana/new', 2)])
  writeNow()
  expect(JSON.stringify([...stored])).not.toContain('ana/old')
})
