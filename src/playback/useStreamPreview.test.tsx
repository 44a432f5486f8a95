/*
 * Follows the preview hook through highlight changes, suspension, leaving the app and closing the
 * screen, using a fake player and a fake foreground signal. Each test opens one preview, moves the
 * clock past or short of the 500 ms wait, and looks at what the player was given. Each must also
 * unmount and let pending work run, because the check after it wants no player left.
 */
import {act, renderHook} from '@testing-library/react-native'
import {setForeground} from '../platform/appState.fake'
import {fakePlayers, fakeStreams} from '../platform/video.fake'
import {type StreamPreviewOptions, useStreamPreview} from './useStreamPreview'

jest.mock('../platform/appState', () => jest.requireActual('../platform/appState.fake'))
jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

const stream = (name: string) => `http://iptv.example/tv/${name}.m3u8`

async function openPreview(name: string, options: StreamPreviewOptions = {}) {
  const initialProps = {name, options}
  const hook = await renderHook(
    (props: typeof initialProps) => useStreamPreview(props.name && stream(props.name), props.options),
    {initialProps},
  )
  // The first is this test's own, since the list has to be empty after each test.
  const [player] = fakePlayers
  return {
    hook,
    player,
    show: (next: string, nextOptions = options) => hook.rerender({name: next, options: nextOptions}),
    // The addresses given to the player so far; the null sources that empty it are dropped.
    opened: () => player.sources.flatMap(source => source?.uri ?? []),
  }
}

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

beforeEach(() => {
  jest.useFakeTimers()
  fakeStreams.open = () => ({})
})

afterEach(() => {
  expect(fakePlayers).toEqual([])
  jest.useRealTimers()
})

test('only a highlight that stays is opened, muted', async () => {
  const {hook, player, show, opened} = await openPreview('1')
  // Each name stays for 400 ms, short of the 500 ms wait, and each change starts the wait again,
  // so none but '5' may be opened.
  for (const name of ['2', '3', '4', '5']) {
    await pass(400)
    await show(name)
  }
  expect(hook.result.current.showPreviewVideo).toBe(false)
  // Two steps: the first ends the wait and lets React hand the URL over, the second gives the
  // player time to open it.
  await pass(500)
  await pass(500)
  expect(opened()).toEqual([stream('5')])
  expect([player.playing, player.muted, hook.result.current.delayedPreviewUrl]).toEqual([
    true,
    true,
    stream('5'),
  ])
  await hook.unmount()
  await pass(0)
})

test('coming back to a channel waits anew', async () => {
  const {hook, show} = await openPreview('1')
  // Long enough for '1' to settle, so the test shows that an earlier wait doesn't count on the
  // return.
  await pass(600)
  await show('2')
  await show('1')
  expect(hook.result.current.delayedPreviewUrl).toBe('')
  await pass(600)
  expect(hook.result.current.delayedPreviewUrl).toBe(stream('1'))
  await hook.unmount()
  await pass(0)
})

test('suspending empties the player at once', async () => {
  const {hook, player, show} = await openPreview('1')
  await pass(1000)
  // The URL goes empty with the redraw itself, without a wait; the player is looked at after
  // pending work has run.
  await show('1', {suspended: true})
  expect(hook.result.current.delayedPreviewUrl).toBe('')
  await pass(0)
  expect([player.source, player.playing]).toEqual([null, false])
  expect(player.keepScreenOnWhilePlaying).toBe(false)
  await hook.unmount()
  await pass(0)
})

test('an app that is left shows nothing, and plays again when the viewer is back', async () => {
  const {hook, player} = await openPreview('1')
  await pass(1000)
  await act(() => setForeground(false))
  await pass(0)
  expect(player.source).toBeNull()
  // Coming back counts as a new URL, so the full wait runs again before the stream opens.
  await act(() => setForeground(true))
  await pass(500)
  await pass(500)
  expect(player.playing).toBe(true)
  await hook.unmount()
  await pass(0)
})

// Sound that is on is held between 0.2 and 1: 0.1 is raised to 0.2, 0.7 stays, and no volume means
// full.
test.each([
  [0.1, 0.2],
  [0.7, 0.7],
  [undefined, 1],
])('a volume of %p plays at %p', async (volume, heard) => {
  const {hook, player} = await openPreview('1', {muted: false, volume})
  await pass(1000)
  expect([player.muted, player.volume]).toEqual([false, heard])
  await hook.unmount()
  await pass(0)
})

test('closing the screen while a stream opens leaves an empty, paused player', async () => {
  const {hook, player} = await openPreview('1')
  // Just enough to end the wait, so the screen closes while the stream is still opening.
  await pass(500)
  await hook.unmount()
  await pass(0)
  // wantsToPlay is checked too, since a stream that finishes opening late must not start to play.
  expect([player.source, player.wantsToPlay, player.released]).toEqual([null, false, true])
})
