/*
 * Runs the wiring hook against the fake video player and checks which streams reach it as the
 * selection changes. openRoot renders the hook and takes the newest fake player, whose sources and
 * playing state the tests then read. Each select lays its change over the idle defaults, not over
 * the previous input, so whatever a step leaves out is closed again. Time passes through fake
 * timers only.
 */
import {act, renderHook} from '@testing-library/react-native'
import {fakePlayers} from '../platform/video.fake'
import type {CatalogChannel} from '../theme/catalogTypes'
import {type PlaybackWiringInput, usePlaybackWiring} from './usePlaybackWiring'

jest.mock('../platform/video', () => require('../platform/video.fake'))

const channel = (id: number): CatalogChannel => ({
  name: `Canal ${id}`,
  streamUrl: `http://tv.example/hls/${id}.m3u8`,
})
const nothing: PlaybackWiringInput = {
  homeSection: '',
  mayPlay: true,
  selectedMovieChannel: null,
  selectedSeriesChannel: null,
  playbackChannel: null,
  previewChannel: null,
  homeTheme: {},
  apiBase: 'http://tv.example',
  streamReconnectDelaySec: 8,
  networkOnline: true,
  tvRemote: false,
  startPositionMillis: 0,
}

beforeEach(() => {
  jest.useFakeTimers()
  for (const level of ['info', 'log', 'warn'] as const)
    jest.spyOn(console, level).mockImplementation(() => {})
  // Requests are answered at once, so none goes out to the network.
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ok: true, terminated: 0}))
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

/** In steps, because React draws only between them. */
async function pass(ms: number) {
  // 250 ms pass as 100, 100 and 50, each in an act of its own.
  for (let left = ms; left > 0; left -= 100)
    await act(() => jest.advanceTimersByTimeAsync(Math.min(100, left)))
}

async function openRoot(start: Partial<PlaybackWiringInput>) {
  const root = await renderHook(usePlaybackWiring, {initialProps: {...nothing, ...start}})
  const player = fakePlayers.at(-1)!
  return {
    player,
    // Numbers of the opened streams in order: /hls/3.m3u8 gives '3', and the null source of a
    // stopped player drops out.
    opened: () => player.sources.flatMap(source => /(\d+)\.m3u8/.exec(source?.uri ?? '')?.[1] ?? []),
    read: () => root.result.current,
    select: (change: Partial<PlaybackWiringInput>) => root.rerender({...nothing, ...change}),
  }
}

test('a viewer whose right to play ends hears nothing more', async () => {
  const watching = {homeSection: 'live', playbackChannel: channel(1), previewChannel: channel(1)} as const
  const {player, read, select} = await openRoot(watching)
  await pass(2000)
  expect(player.playing).toBe(true)
  expect(read().playbackUrl).toContain('/hls/1.m3u8')

  await select({...watching, mayPlay: false})
  // A minute holds several reconnect delays of 8 seconds, time enough for a leftover retry to show
  // itself.
  await pass(60_000)
  expect(player.playing).toBe(false)
  expect(player.sources.at(-1)).toBeNull()
  expect(read()).toMatchObject({playbackUrl: '', livePreviewUrl: '', debouncedStreamUrl: ''})
})

test('the preview gives its stream up to the channel that was chosen', async () => {
  const {read, select} = await openRoot({homeSection: 'live', previewChannel: channel(2)})
  expect(read().livePreviewUrl).toContain('/hls/2.m3u8')
  await select({homeSection: 'live', previewChannel: channel(2), playbackChannel: channel(2)})
  expect(read().livePreviewUrl).toBe('')
  // No channel is chosen any more, so here it is the section alone that keeps the preview silent.
  await select({homeSection: 'movie', previewChannel: channel(2)})
  expect(read().livePreviewUrl).toBe('')
})

test('quick steps through episodes open only the last, films open at once', async () => {
  const episode = (id: number) => ({homeSection: 'series', selectedSeriesChannel: channel(id)}) as const
  const {opened, select} = await openRoot(episode(1))
  await pass(1000)
  await select(episode(2))
  // 50 ms is less than the 80 ms an episode waits without a remote, so the timer of episode 2 is
  // cleared before it fires. Episode 1 had nothing settled before it and didn't wait.
  await pass(50)
  await select(episode(3))
  await pass(1000)
  expect(opened()).toEqual(['1', '3'])
  await select({homeSection: 'movie', selectedMovieChannel: channel(4)})
  await pass(1000)
  expect(opened()).toEqual(['1', '3', '4'])
})
