import {writeM3uParsedCache} from '../catalog/personalPlaylistCache'
import {setStoredPersonalM3uUrls} from '../catalog/personalPlaylistUrls'
import {stored} from '../platform/stores.fake'
import {loadContinueWatching, upsertContinueWatching} from './continueWatching'
import {readFavorites, saveFavorites} from './favoriteChannels'
import {findKnownEntries, followReplacedLists} from './followReplacedLists'
import {loadTvPlaybackResume, saveTvPlaybackResume} from './playbackResume'

jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/cacheFiles', () => ({cacheFiles: null}))

const makeList = (password: string, ending: string) => [
  {name: 'Canal', streamUrl: `http://tv.example/live/ana/${password}/7.${ending}`},
  {name: 'Film', streamUrl: `http://tv.example/movie/ana/${password}/7.mp4`},
]

test('places and favourites go on with the new password, and those of other accounts stay', async () => {
  const gone = {name: 'Film that left the list', streamUrl: 'http://tv.example/movie/ana/Old/8.mp4'}
  const former = [...makeList('Old', 'ts'), gone]
  const others = ['http://tv.example/eva/old/7', 'http://radio.example/1']
  // As the home writes them.
  saveFavorites(new Set(['http://tv.example/ana/old/7', ...others]))
  const place = {positionMillis: 60_000, durationMillis: 600_000}
  for (const channel of [gone, former[1]]) upsertContinueWatching({channel, kind: 'movie', ...place})
  const {streamUrl: movieKey} = former[1]
  const resume = {homeSection: 'movie', livePlaybackIndex: -1, listSelIndex: 0}
  saveTvPlaybackResume('', {...resume, ...place, movieKey, seriesKey: ''})

  await followReplacedLists([{former, entries: makeList('New', 'm3u8')}])
  expect([...readFavorites()]).toEqual(['http://tv.example/ana/new/7', ...others])
  const streamKey = 'http://tv.example/movie/ana/New/7.mp4'
  expect(loadContinueWatching()).toMatchObject([{streamKey, ...place}])
  expect(loadTvPlaybackResume('')).toMatchObject({movieKey: streamKey})
  expect(JSON.stringify([...stored])).not.toContain('ana/Old')
})

test('what stands at its former address in the new list too isn’t taken for the film of another folder', async () => {
  const entries = ['accion/2020', 'drama/2021'].map(folder => ({
    name: folder,
    streamUrl: `http://nas.example/movie/${folder}/1.mp4`,
  }))
  const url = 'http://ana:new@nas.example/l.m3u'
  await setStoredPersonalM3uUrls([url])
  await writeM3uParsedCache(url, entries)
  saveFavorites(new Set([entries[0].streamUrl]))
  await followReplacedLists([{former: entries, entries}])
  expect([...readFavorites()]).toEqual([entries[0].streamUrl])
})

test('a series stays whole after an episode of it was seen, also to its end', () => {
  const [first, next, other] = ['Río S01E01', 'Río S01E02', 'Ríos S01E01'].map((name, id) => ({
    name,
    streamUrl: `http://tv.example/series/eva/x/${id}.mkv`,
  }))
  const resume = {homeSection: 'series', livePlaybackIndex: -1, listSelIndex: 0, positionMillis: 0}
  saveTvPlaybackResume('', {...resume, durationMillis: 0, movieKey: '', seriesKey: first.streamUrl})
  const isKnown = findKnownEntries([first, next, other])
  expect([first, next, other].map(entry => isKnown?.(entry))).toEqual([true, true, false])
})
