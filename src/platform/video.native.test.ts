import type {ReactElement} from 'react'
import {createVideoPlayer, VideoSurface} from './video'

type Handler = (payload: object) => void

/** The platform's player: it tells its news while a source is being replaced, too. */
class MockExpoPlayer {
  static latest: MockExpoPlayer
  handlers: Record<string, Handler> = {}
  status = 'idle'
  isLive = false
  duration = 40
  duringReplace: () => void | Promise<void> = () => {}
  /** What the main thread has yet to do. */
  waiting: (() => void)[] = []
  heardVolume = 1
  #volume = 1
  constructor() {
    MockExpoPlayer.latest = this
  }
  get volume() {
    return this.#volume
  }
  set volume(volume) {
    if (volume === this.#volume) return
    this.#volume = volume
    this.waiting.push(() => {
      if (volume === this.heardVolume) return
      this.heardVolume = volume
      this.volume = volume
    })
  }
  get currentTime() {
    for (const task of this.waiting.splice(0)) task()
    return 0
  }
  addListener(event: string, handler: Handler) {
    this.handlers[event] = handler
  }
  sources: unknown[] = []
  async replaceAsync(source: unknown) {
    this.sources.push(source)
    await this.duringReplace()
  }
}

jest.mock('expo-video', () => ({createVideoPlayer: () => new MockExpoPlayer(), VideoView: () => null}))

let mockOs = 'android'
jest.mock('./device', () => ({
  get os() {
    return mockOs
  },
}))

function openPlayer() {
  const player = createVideoPlayer()
  const news: unknown[] = []
  player.listen('statusChange', ({status, error}) => news.push(error?.message ?? status))
  player.listen('firstFrame', () => news.push('first frame'))
  return {player, expo: MockExpoPlayer.latest, news}
}

test('an error of the old source is not taken for the new one’s', async () => {
  const {player, expo, news} = openPlayer()
  expo.duringReplace = () => {
    expo.handlers.statusChange({status: 'error', error: {message: 'Old stream broke'}})
    expo.status = 'loading'
  }
  await player.replaceAsync({uri: 'http://iptv.example/1'})
  expo.handlers.statusChange({status: 'error', error: {message: 'New stream broke'}})
  expect(news).toEqual(['loading', 'New stream broke'])
})

test('what Android can’t read is opened once more, as an HLS list whose address doesn’t say so', async () => {
  const {player, expo, news} = openPlayer()
  const message = 'Source error None of the available extractors (TsExtractor) could read the stream.'
  const fail = () => expo.handlers.statusChange({status: 'error', error: {message}})
  const source = {uri: 'http://iptv.example/u/p/1', headers: {'User-Agent': 'tv'}}
  await player.replaceAsync({...source, contentType: 'progressive'})
  fail()
  await new Promise(setImmediate)
  expect(news).toEqual([])
  expect(expo.sources.slice(1)).toEqual([{...source, contentType: 'hls'}])
  fail()
  expect(news).toEqual([message])
  expect(expo.sources).toHaveLength(2)
})

test('a quick swipe over the volume comes to rest', () => {
  const {player, expo} = openPlayer()
  for (const volume of [0.5, 0.6, 0.7]) player.volume = volume
  for (let turn = 0; turn < 10; turn++) expo.waiting.shift()?.()
  expect([expo.heardVolume, expo.waiting]).toEqual([0.7, []])
})

test('a live stream has no length', () => {
  const {player, expo} = openPlayer()
  expect(player.duration).toBe(40)
  expo.isLive = true
  expect(player.duration).toBe(0)
  // Android's word for an endless stream that names itself nothing.
  Object.assign(expo, {isLive: false, duration: -9223372036854776})
  expect(player.duration).toBe(0)
})

test('a picture of the channel just left is not taken for the new one’s', async () => {
  const {player, expo, news} = openPlayer()
  const {onFirstFrameRender} = (VideoSurface({player}) as ReactElement<{onFirstFrameRender: () => void}>)
    .props
  expo.duringReplace = onFirstFrameRender
  await player.replaceAsync({uri: 'http://iptv.example/1'})
  expect(news).toEqual([])
  onFirstFrameRender()
  expect(news).toEqual(['first frame'])
})

test('a station without pictures tells its first frame once it is heard', () => {
  const {expo, news} = openPlayer()
  expo.handlers.sourceLoad({duration: 0, availableVideoTracks: []})
  expo.handlers.playingChange({isPlaying: true})
  expo.handlers.playingChange({isPlaying: true})
  expect(news).toEqual(['first frame'])
})

test('a server that never answers holds no other channel up', async () => {
  mockOs = 'ios'
  const {player, expo} = openPlayer()
  let cancel = () => {}
  expo.duringReplace = () => new Promise(resolve => (cancel = resolve))
  const opened = jest.fn()
  void player.replaceAsync({uri: 'http://iptv.example/dead'}).then(opened)
  await new Promise(setImmediate)
  expect(opened).toHaveBeenCalled()
  expo.duringReplace = () => cancel()
  await player.replaceAsync(null)
})
