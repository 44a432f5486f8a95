/*
 * Runs the skipping of failed channels together with the catalog and the channel selection, while
 * a small piece of state plays the part of the player. A test selects a channel, tells what its
 * stream does and reads which index is selected then. Giving up moves the selection, and the new
 * URL puts the stream back to loading.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useEffect, useState} from 'react'
import type {HomeSection} from '../home/homeSection'
import {ALL_MODULES} from '../session/companyModules'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLiveChannelControl} from './useLiveChannelControl'
import {useShellCatalog} from './useShellCatalog'
import {useSkipFailingChannels} from './useSkipFailingChannels'

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

type Stream = 'loading' | 'playing' | 'recovering' | 'givenUp'

async function watch(names: string) {
  // The index goes into the URL, so the two channels called A in 'AABC' share a name but not a
  // stream.
  const channelsCatalog: CatalogChannel[] = [...names].map((name, id) => ({
    name,
    streamUrl: `http://tv.example/${id}.m3u8`,
    streamType: 'live',
  }))
  const homeTheme = {channelsCatalog}
  const homeSection: HomeSection = 'live'
  const root = await renderHook(() => {
    const [stream, setStream] = useState<Stream>('loading')
    const shellCatalog = useShellCatalog({homeTheme, companyModules: ALL_MODULES, homeSection})
    const live = useLiveChannelControl(shellCatalog)
    // As the controller does: it hears of a change only after that was drawn.
    const streamUrl = live.playbackChannel?.streamUrl ?? ''
    // An effect sets this, so just after a change it still holds the former URL. While 'givenUp'
    // stands too, givenUpUrl doesn't match the new channel, which isn't skipped for the old one's
    // failure.
    const [heardUrl, setHeardUrl] = useState('')
    useEffect(() => {
      setHeardUrl(streamUrl)
      setStream('loading')
    }, [streamUrl])
    const hasFrame = stream === 'playing'
    const playback = {isPlaying: hasFrame, positionMillis: 0, durationMillis: 0, hasFrame}
    const givenUpUrl = stream === 'givenUp' ? heardUrl : ''
    useSkipFailingChannels({shellCatalog, live, controller: {playback, givenUpUrl}})
    return {live, setStream}
  })
  const read = () => root.result.current
  return {
    position: () => read().live.livePlaybackIndex,
    select: (index: number) => act(async () => read().live.onSelectLivePlaybackChannel(index)),
    /** What the controller tells of the stream, a second after the last news. */
    tell: async (stream: Stream) => {
      await act(() => jest.advanceTimersByTimeAsync(1000))
      await act(async () => read().setStream(stream))
      await act(() => jest.advanceTimersByTimeAsync(10))
    },
  }
}

test('a failing channel makes room for the next that may play, its namesakes are passed over', async () => {
  const {select, tell, position} = await watch('AABC')
  await select(0)
  await tell('loading')
  expect(position()).toBe(0)
  await tell('givenUp')
  expect(position()).toBe(2)
  await tell('playing')
  // Without a frame but not given up either: this alone must not move the selection.
  await tell('recovering')
  expect(position()).toBe(2)
})

test('when every channel fails each is tried once', async () => {
  const {select, tell, position} = await watch('ABC')
  await select(1)
  const visited: number[] = []
  for (let tries = 0; tries < 6; tries++) {
    await tell('givenUp')
    visited.push(position())
  }
  // From 1 the search goes to 2, then wraps round to 0. The third failure finds all three tried
  // and stays at 0; as nothing plays in between, the tried ones aren't forgotten.
  expect(visited).toEqual([2, 0, 0, 0, 0, 0])
})
