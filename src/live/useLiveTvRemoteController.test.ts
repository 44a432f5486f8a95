/*
 * Drives the controller through the shared key hook and the back handlers, with fake timers in
 * place of real waits. `openLive` renders it next to a player hook that accepts and records every
 * action it gets, then returns helpers to press, type, wait and look. `tuned` holds the chosen
 * channels and `toPlayer` the actions that reached the player, so a test can tell who used a key.
 * The cases go from the waits and limits of typing to the ways an entry is dropped.
 */
import {act, renderHook} from '@testing-library/react-native'
import type {TvPlayerAction} from '../ui/remoteKeys'
import {runTvHardwareKeyHook, setTvPlayerRemoteHook} from '../ui/tvKeyHooks'
import {runTvModalBackHandlers} from '../ui/tvModalBack'
import {useLiveTvRemoteController} from './useLiveTvRemoteController'

beforeEach(() => jest.useFakeTimers())
afterEach(() => {
  jest.useRealTimers()
  // The player hook is set outside the rendered component, so unmounting doesn't take it away.
  setTvPlayerRemoteHook(null)
})

async function openLive({channelCount = 150, playbackUrl = '', enabled = true} = {}) {
  const tuned: number[] = []
  const toPlayer: string[] = []
  setTvPlayerRemoteHook(action => {
    toPlayer.push(action)
    return true
  })
  const initialProps = {
    enabled,
    playbackUrl,
    channelCount,
    // Positions count from 0; adding 1 lets the expectations read like the typed numbers.
    onSelectChannelIndex: (index: number) => void tuned.push(index + 1),
    // The spaces around the name are there to show that the entry trims it.
    resolveChannelLabel: (index: number) => ` Canal ${index + 1} `,
  }
  const live = await renderHook(useLiveTvRemoteController, {initialProps})
  const press = async (key: string) => {
    let isUsed = false
    await act(async () => {
      isUsed = runTvHardwareKeyHook((/^\d$/.test(key) ? `digit${key}` : key) as TvPlayerAction)
    })
    return isUsed
  }
  return {
    tuned,
    toPlayer,
    press,
    type: async (digits: string) => {
      // Each digit has its own `act`, so the hook is drawn again before the next one.
      for (const digit of digits) await press(digit)
    },
    pass: (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms)),
    shown: () => {
      const {directEntryVisible, directEntryDigits, directEntryStatus, directEntryPreviewLabel} =
        live.result.current
      return directEntryVisible ? [directEntryDigits, directEntryStatus, directEntryPreviewLabel] : []
    },
    change: (props: Partial<typeof initialProps>) => live.rerender({...initialProps, ...props}),
    close: () => live.unmount(),
  }
}

test.each([
  ['one digit is enough for nine channels', 9, '5', 80, 5],
  ['fewer digits than the cap wait for more', 150, '15', 2500, 15],
  ['the last possible digit tunes at once', 150, '150', 80, 150],
  ['leading zeros count as digits', 200, '007', 80, 7],
  ['a digit too many is dropped', 150, '1203', 80, 120],
  ['numbers past four digits cannot be typed', 12_000, '99999', 80, 9999],
])('%s', async (_, channelCount, digits, waitMs, expected) => {
  const {type, pass, tuned} = await openLive({channelCount})
  await type(digits)
  // One millisecond short nothing may be tuned yet, which pins the wait exactly.
  await pass(waitMs - 1)
  expect(tuned).toEqual([])
  await pass(1)
  expect(tuned).toEqual([expected])
})

test('names the channel while its number is typed, and says so when there is none', async () => {
  const {type, pass, shown, tuned, press} = await openLive()
  await type('1')
  expect(shown()).toEqual(['1', 'typing', 'Canal 1'])
  // Makes 151, one more than the 150 channels: it has no name while typed, and turns invalid after
  // 80 ms because three digits are the cap.
  await type('51')
  expect(shown()).toEqual(['151', 'typing', ''])
  await pass(80)
  expect(shown()).toEqual(['151', 'invalid', ''])
  expect(await press('select')).toBe(false)
  await type('2')
  expect(shown()).toEqual(['2', 'typing', 'Canal 2'])
  expect(await press('select')).toBe(true)
  expect(tuned).toEqual([2])
  // Zero is a number without a channel too. OK ends its typing at once, and it then stays invalid
  // for 2000 ms.
  await type('0')
  await press('select')
  await pass(1999)
  expect(shown()).toEqual(['0', 'invalid', ''])
  await pass(1)
  expect(shown()).toEqual([])
})

test('digits that come before the screen is drawn stay in their order', async () => {
  const {tuned, pass} = await openLive()
  await act(async () => {
    // All three keys fall into one `act` with no drawing between them. If each key read the drawn
    // digits, it would start from nothing.
    for (const key of ['digit1', 'digit2', 'digit3'] as const) runTvHardwareKeyHook(key)
  })
  await pass(80)
  expect(tuned).toEqual([123])
})

test('while a channel plays its player gets the keys that the entry leaves', async () => {
  const {type, press, pass, shown, tuned, toPlayer} = await openLive({playbackUrl: 'http://tv.example/1'})
  await type('1')
  expect(await press('info')).toBe(true)
  // Three items mean that the entry is still visible: `info` leaves it alone, while `channelUp`
  // below drops it and goes to the player.
  expect(shown()).toHaveLength(3)
  expect(await press('channelUp')).toBe(true)
  expect([shown(), toPlayer]).toEqual([[], ['channelUp']])
  await type('2')
  expect(await press('menu')).toBe(true)
  expect(shown()).toEqual([])
  await pass(5000)
  expect(tuned).toEqual([])
})

test('while the viewer browses other keys go on to the focused control', async () => {
  const {type, press, pass, tuned, toPlayer} = await openLive()
  await type('7')
  for (const key of ['menu', 'info', 'left']) expect(await press(key)).toBe(false)
  // One digit of a possible three waits the full 2500 ms, and the keys pressed meanwhile didn't
  // cancel it.
  await pass(2500)
  expect([tuned, toPlayer]).toEqual([[7], []])
})

test.each([
  ['the screen closes', 'close'],
  ['the list becomes empty', 'empty'],
])('a typed number is forgotten when %s', async (_, how) => {
  const {type, pass, tuned, change, close, press} = await openLive()
  await type('7')
  if (how === 'close') await close()
  else await change({channelCount: 0})
  expect(await press('7')).toBe(false)
  // Brings the channels back, to show that the old number doesn't return with them. After an
  // unmount this may fail, which is fine here.
  await change({}).catch(() => {})
  await pass(5000)
  expect(tuned).toEqual([])
})

test('the back key takes away the typed number alone, and a player that is closed takes its number along', async () => {
  const {type, pass, shown, tuned, change} = await openLive({playbackUrl: 'http://tv.example/1'})
  await type('3')
  await act(async () => expect(runTvModalBackHandlers()).toBe(true))
  expect(shown()).toEqual([])
  // With the number gone the back key is no longer used here and is free for others.
  expect(runTvModalBackHandlers()).toBe(false)

  await type('4')
  // The channel count stays at 150, so it is the end of playback alone that drops the number.
  await change({playbackUrl: ''})
  expect(shown()).toEqual([])
  await pass(5000)
  expect(tuned).toEqual([])
})
