import {act, render} from '@testing-library/react-native'
import {AccessibilityInfo} from 'react-native'
import {runTvDpadHook} from './tvKeyHooks'
import {type PlayerControlsChrome, usePlayerControlsChrome} from './usePlayerControlsChrome'

type Settings = Parameters<typeof usePlayerControlsChrome>[0]

let chrome: PlayerControlsChrome

function Player(settings: Settings) {
  chrome = usePlayerControlsChrome(settings)
  return null
}

const wait = (ms: number) => act(() => void jest.advanceTimersByTime(ms))

beforeEach(() => void jest.useFakeTimers())

test.each([
  ['by default', {}, 5000, 5300],
  [
    'on a television, whose buttons let go of the focus first',
    {tvPlayerMode: true, autoHideMs: 10000},
    9999,
    10000,
  ],
])('a new stream shows the controls and hides them %s', async (_, settings, shownAt, hiddenAt) => {
  await render(<Player playbackUrl="a" {...settings} />)
  await wait(shownAt)
  expect(chrome.showControls).toBe(true)
  await wait(hiddenAt - shownAt + 20)
  expect(chrome.showControls).toBe(false)
})

test('callbacks that are new at each drawing do not keep the controls up', async () => {
  const view = await render(<Player playbackUrl="a" onVisibleChange={() => {}} />)
  for (let second = 0; second < 6; second++) {
    await wait(1000)
    await view.rerender(<Player playbackUrl="a" onVisibleChange={() => {}} />)
  }
  expect(chrome.showControls).toBe(false)
})

test('a press during the fade keeps the controls', async () => {
  await render(<Player playbackUrl="a" />)
  await wait(5100)
  await act(() => chrome.revealControls())
  await wait(1000)
  expect(chrome.showControls).toBe(true)
})

test('pinned controls stay, and hide after the pin ends', async () => {
  const view = await render(<Player playbackUrl="a" pinChromeVisible />)
  await wait(20000)
  expect(chrome.showControls).toBe(true)
  await view.rerender(<Player playbackUrl="a" />)
  await wait(5400)
  expect(chrome.showControls).toBe(false)
})

test.each([false, true])(
  'controls stay while the screen is read aloud; on a television: %s',
  async tvPlayerMode => {
    let tellReader = (_: boolean) => {}
    jest.spyOn(AccessibilityInfo, 'addEventListener').mockImplementation((_, listener) => {
      tellReader = listener as unknown as typeof tellReader
      return {remove: () => {}} as ReturnType<typeof AccessibilityInfo.addEventListener>
    })
    await render(<Player playbackUrl="a" tvPlayerMode={tvPlayerMode} />)
    await wait(5400)
    expect(chrome.showControls).toBe(false)

    await act(() => tellReader(true))
    await wait(60_000)
    await act(() => chrome.hideControls())
    await wait(400)
    expect(chrome.showControls).toBe(true)

    await act(() => tellReader(false))
    await wait(5400)
    expect(chrome.showControls).toBe(false)
  },
)

test('an arrow brings hidden controls back; without a stream nothing does', async () => {
  const view = await render(<Player playbackUrl="a" />)
  await wait(5400)
  await act(() => runTvDpadHook('ArrowUp'))
  expect(chrome.showControls).toBe(true)

  await view.rerender(<Player playbackUrl="" />)
  await act(() => {
    runTvDpadHook('ArrowUp')
    chrome.revealControls()
  })
  expect(chrome.showControls).toBe(false)
})
