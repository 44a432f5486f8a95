import {writeM3uParsedCache} from '../../catalog/personalPlaylistCache'
import {setStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {stored} from '../../platform/stores.fake'
import {loadContinueWatching, upsertContinueWatching} from '../../session/continueWatching'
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
