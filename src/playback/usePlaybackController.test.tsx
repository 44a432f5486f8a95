/*
 * Runs the controller hook against a fake video player, with timers and fetch faked too, so that
 * minutes of playback pass at once. The tests cover the loading state, how seldom the caller is
 * redrawn, the separate position store, and how a film's stored length gives way to the one the
 * stream tells.
 */
import {act, renderHook} from '@testing-library/react-native'
import {StrictMode} from 'react'
import {type FakeVideoPlayer, fakePlayers, fakeStreams} from '../platform/video.fake'
import type {PlaybackControllerInput} from './playbackController.types'
import {usePlaybackController} from './usePlaybackController'
import {usePlaybackPosition} from './usePlaybackPosition'

jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

/**
 * Two spellings of one channel: the first test expects them to count as the same stream when the
 * ids agree.
 */
const live = (id: number) => `http://tv.example/live/u/p/${id}.m3u8`
const played = (id: number) => `http://tv.example/u/p/${id}`
/**
 * Wrapped in act so that state changes set off by the timers are applied before the next check.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

beforeEach(() => {
  jest.useFakeTimers()
  for (const level of ['info', 'log', 'warn'] as const)
    jest.spyOn(console, level).mockImplementation(() => {})
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ok: true}))
})
afterEach(() => jest.useRealTimers())

test('a selection that is still to be played shows as loading, its other name does not', async () => {
  let drawings = 0
  const {result, rerender, unmount} = await renderHook(
    (input: PlaybackControllerInput) => {
      drawings++
      return usePlaybackController(input)
    },
    {
      initialProps: {playbackUrl: played(1), pendingStreamUrl: live(1)},
      wrapper: StrictMode,
    },
  )
  await pass(1000)
  expect(result.current).toMatchObject({isChannelLoading: false, playback: {isPlaying: true}})

  // A minute of playback must not redraw the caller; progress goes to the position store instead.
  const before = drawings
  await pass(60_000)
  expect(drawings).toBe(before)

  await rerender({playbackUrl: played(1), pendingStreamUrl: live(2)})
  expect(result.current.isChannelLoading).toBe(true)
  await unmount()
  await pass(100)
  // StrictMode runs the state initialiser and the effects twice, so the check looks at whatever
  // players are listed: none may still hold a source after unmounting.
  expect(fakePlayers.filter((player: FakeVideoPlayer) => player.source)).toEqual([])
})

test('the position moves in a store of its own', async () => {
  const {result} = await renderHook(() => {
    const controller = usePlaybackController({playbackUrl: played(3)})
    return usePlaybackPosition(controller.positionStore)
  })
  await pass(10_300)
  expect(result.current).toMatchObject({streamUrl: played(3), hasFrame: true})
  expect(Math.round(result.current.positionMillis / 1000)).toBe(10)
})

test.each([
  ['its own', 3600, 3600],
  ['none', 0, 6000],
])(
  'a film’s stored length shows until the stream tells %s, and counts for nothing else',
  async (_, told, shown) => {
    // The five-second load leaves time to look at what is shown before the stream has told its
    // length.
    fakeStreams.open = () => ({duration: told, loadMs: 5000})
    const {result} = await renderHook(() => {
      const {positionStore, seekBy} = usePlaybackController({
        playbackUrl: 'http://tv.example/movie/u/p/55.mp4',
        startPositionMillis: 300_000,
        storedDurationMillis: 6_000_000,
      })
      return {position: usePlaybackPosition(positionStore), positionStore, seekBy}
    })
    expect(result.current.position).toMatchObject({positionMillis: 300_000, durationMillis: 6_000_000})
    // The stored length is laid over the position by usePlaybackPosition alone; the store itself
    // still says 0.
    expect(result.current.positionStore.getSnapshot().durationMillis).toBe(0)
    await pass(8000)
    expect(result.current.position).toMatchObject({durationMillis: shown * 1000, hasFrame: true})
    expect(result.current.positionStore.getSnapshot().durationMillis).toBe(told * 1000)
    // From about 300 s this aims near 6,600 s, past the stored 6,000 s. A stream that told no
    // length then shows 0 instead of the stored one, while a told 3,600 s stays.
    await act(() => result.current.seekBy(6_300_000))
    expect(result.current.position.durationMillis).toBe(told * 1000)
    // The fake's opener is shared, so the slow load must not outlive this test.
    fakeStreams.open = () => ({})
  },
)
