import {act, renderHook} from '@testing-library/react-native'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLiveChannelControl} from './useLiveChannelControl'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const channel = (id: number | string, more: Partial<CatalogChannel> = {}): CatalogChannel => ({
  name: `Canal ${id}`,
  streamUrl: `http://tv.example/hls/${id}.m3u8`,
  ...more,
})
const channels = [1, 2, 3, 4, 5, 6, 7, 8].map(id => channel(id))

async function openSection(displayChannels = channels) {
  const control = await renderHook(useLiveChannelControl, {initialProps: {displayChannels}})
  const read = () => control.result.current
  return {
    read,
    playing: () => read().playbackChannel?.name ?? 'nothing',
    pass: (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms)),
    select: (index: number) => act(async () => read().onSelectLivePlaybackChannel(index)),
    step: (direction: number) => act(async () => read().onStepLiveChannel(direction)),
    run: (task: (live: ReturnType<typeof read>) => void) => act(async () => task(read())),
    list: (next: CatalogChannel[]) => control.rerender({displayChannels: next}),
  }
}

test('quick steps count from the channel that plays, and the last lands when the zap interval is over', async () => {
  const {select, step, pass, playing, read} = await openSection()
  await select(4)
  await pass(1000)
  await step(1)
  expect(playing()).toBe('Canal 6')
  await pass(300)
  await step(1)
  await step(1)
  await pass(629)
  expect(playing()).toBe('Canal 6')
  await pass(1)
  expect(playing()).toBe('Canal 7')
  expect(read()).toMatchObject({listSelIndex: 6, livePlaybackIndex: 6})
  expect(read().previewChannel?.name).toBe('Canal 7')

  // Who keeps pressing gets the channel a moment after the last press.
  await step(1)
  await pass(890)
  await select(1)
  await pass(59)
  expect(playing()).toBe('Canal 7')
  await pass(1)
  expect(playing()).toBe('Canal 2')
})

const leavings: [string, (section: Awaited<ReturnType<typeof openSection>>) => Promise<unknown>, string][] = [
  ['closing the player', ({run}) => run(live => live.onClearLivePlayback()), 'nothing'],
  ['going back', ({run}) => run(live => live.goBackInLive()), 'nothing'],
  ['leaving the section', ({list}) => list([]), 'nothing'],
  ['opening the other section', ({list}) => list([channel('radio')]), 'nothing'],
  ['a direct start', ({run}) => run(live => live.startChannel(channels[0])), 'Canal 1'],
]
test.each(leavings)('%s cancels the change that waits', async (_, leave, playsThen) => {
  const section = await openSection()
  await section.select(3)
  await section.step(1)
  await leave(section)
  await section.list(channels)
  await section.pass(5000)
  expect(section.playing()).toBe(playsThen)
})

test('a refreshed catalog moves nothing under the viewer; only a channel that is gone stops', async () => {
  const {select, step, list, playing, read, run, pass} = await openSection()
  await run(live => live.setListSelIndex(5))
  await select(2)
  await run(live => live.setPreviewSelIndex(6))
  await step(1)

  // The same stream in another form: catalogs come with session tokens or without.
  const refreshed = [
    channel(0),
    channel(3, {streamUrl: `${channels[2].streamUrl}?token=new`}),
    ...channels.slice(3),
  ]
  await list(refreshed)
  expect(playing()).toBe('Canal 3')
  expect(read()).toMatchObject({livePlaybackIndex: 1, listSelIndex: 1})
  expect(read().previewChannel?.name).toBe('Canal 7')
  await pass(1000)
  expect(playing()).toBe('Canal 4')

  await list(channels.slice(4))
  expect(read()).toMatchObject({playbackChannel: null, livePlaybackIndex: -1})
  await list(channels)
  expect(playing()).toBe('nothing')
})

test('a channel that has another address by now goes on there; a station of its name is another one', async () => {
  const {select, list, playing, read} = await openSection()
  await select(2)
  const moved = channels.map((entry, at) => ({...entry, streamUrl: `http://other.example/${at}.m3u8`}))
  await list([channel(0), ...moved])
  expect(read()).toMatchObject({livePlaybackIndex: 3, listSelIndex: 3})
  expect(read().playbackChannel?.streamUrl).toBe('http://other.example/2.m3u8')
  await list([channel(3, {streamType: 'radio', streamUrl: 'http://other.example/radio'})])
  expect(playing()).toBe('nothing')
})

test('a channel that is listed twice is stepped over like two', async () => {
  const {select, step, pass, read} = await openSection([channel(1), channel(2), channel(2), channel(3)])
  await select(1)
  for (const position of [2, 3]) {
    await pass(1000)
    await step(1)
    expect(read().livePlaybackIndex).toBe(position)
  }
})

test('what cannot play here is passed over, round the end of the list', async () => {
  const incompatible = {platformIncompatible: true}
  const list = [channel(1, incompatible), channel(2), channel(3, {streamUrl: ''}), channel(4, incompatible)]
  const {select, step, pass, playing} = await openSection(list)
  await select(2)
  expect(playing()).toBe('nothing')
  await select(3)
  expect(playing()).toBe('Canal 2')
  await pass(1000)
  await step(-1)
  expect(playing()).toBe('Canal 2')
})

test('back leaves the player first, then has nothing left to do', async () => {
  const {select, run, read, playing} = await openSection()
  await run(live => live.setListSelIndex(0))
  await select(3)
  const back = async () => {
    let isUsed: boolean | undefined
    await run(live => {
      isUsed = live.goBackInLive()
    })
    return isUsed
  }
  read().cinemaBackHandlerRef.current = () => true
  expect([await back(), playing()]).toEqual([true, 'Canal 4'])
  read().cinemaBackHandlerRef.current = () => false
  expect([await back(), playing()]).toEqual([true, 'nothing'])
  expect(await back()).toBe(false)
})
