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

type Stream = {channelError: string; isChannelLoading: boolean; hasFrame: boolean}

const loading: Stream = {channelError: '', isChannelLoading: true, hasFrame: false}
const playing: Stream = {channelError: '', isChannelLoading: false, hasFrame: true}
const failed: Stream = {channelError: 'Canal no disponible.', isChannelLoading: false, hasFrame: false}

async function watch(names: string) {
  const channelsCatalog: CatalogChannel[] = [...names].map((name, id) => ({
    name,
    streamUrl: `http://tv.example/${id}.m3u8`,
    streamType: 'live',
  }))
  const homeTheme = {channelsCatalog}
  const homeSection: HomeSection = 'live'
  const root = await renderHook(() => {
    const [stream, setStream] = useState(loading)
    const shellCatalog = useShellCatalog({homeTheme, companyModules: ALL_MODULES, homeSection})
    const live = useLiveChannelControl(shellCatalog)
    const playback = {isPlaying: false, positionMillis: 0, durationMillis: 0, hasFrame: stream.hasFrame}
    // As the controller does: it hears of a change only after that was drawn.
    const streamUrl = live.playbackChannel?.streamUrl
    useEffect(() => {
      if (streamUrl) setStream(loading)
    }, [streamUrl])
    useSkipFailingChannels({shellCatalog, live, controller: {...stream, playback, networkRecovering: false}})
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
  await tell({...failed, isChannelLoading: true})
  expect(position()).toBe(0)
  await tell(failed)
  expect(position()).toBe(2)
  await tell(playing)
  await tell({...failed, channelError: 'Problemas de red. Compruebe la conexión.'})
  expect(position()).toBe(2)
})

test('when every channel fails each is tried once', async () => {
  const {select, tell, position} = await watch('ABC')
  await select(1)
  const visited: number[] = []
  for (let tries = 0; tries < 6; tries++) {
    await tell(failed)
    visited.push(position())
  }
  expect(visited).toEqual([2, 0, 0, 0, 0, 0])
})
