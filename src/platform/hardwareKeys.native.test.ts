import {Platform, TextInput, TVEventHandler} from 'react-native'
import {listenToHardwareKeys} from './hardwareKeys.native'
import type {HardwareKeyEvent} from './hardwareKeys.types'

type RawEvent = {eventType: string; eventKeyAction: number}

/** What the app hears when the system reports these keys. */
function hear(events: [eventType: string, eventKeyAction: 0 | 1][]) {
  let report: (event: RawEvent) => void = () => {}
  jest.spyOn(TVEventHandler, 'addListener').mockImplementation(listener => {
    report = listener
    return undefined
  })
  const heard: HardwareKeyEvent[] = []
  listenToHardwareKeys(
    event => heard.push(event) > 0,
    () => undefined,
  )
  for (const [eventType, eventKeyAction] of events) report({eventType, eventKeyAction})
  return heard
}

const listPresses = (heard: HardwareKeyEvent[]) =>
  heard
    .filter(event => event.eventKeyAction === 0)
    .map(event => event.eventType + (event.isRepeat ? ' again' : ''))

test.each([
  [
    'digits have names of their own',
    [
      ['7', 0],
      ['7', 1],
    ],
    ['digit7'],
  ],
  [
    'a long press is the same key held down',
    [
      ['select', 0],
      ['longSelect', 0],
      ['longSelect', 1],
    ],
    ['select', 'select again'],
  ],
  [
    'two presses are two',
    [
      ['up', 0],
      ['up', 1],
      ['up', 0],
      ['up', 1],
    ],
    ['up', 'up'],
  ],
  [
    'a system that reports releases alone',
    [
      ['up', 1],
      ['up', 1],
    ],
    ['up', 'up'],
  ],
  [
    'it tells of held keys while they are down, and then of releases alone again',
    [
      ['longUp', 0],
      ['longUp', 1],
      ['up', 1],
      ['select', 1],
    ],
    ['up', 'up', 'select'],
  ],
] as const)('%s', (_, events, heard) => expect(listPresses(hear(events as never))).toEqual(heard))

test.each([
  ['a television', true, ['playPause', 'next']],
  ['a tablet, whose media session stops the picture itself,', false, ['next']],
])('the media keys that %s leaves to the app', (_, isTv, heard) => {
  jest.spyOn(Platform, 'isTV', 'get').mockReturnValue(isTv)
  expect(
    listPresses(
      hear([
        ['playPause', 0],
        ['playPause', 1],
        ['next', 0],
        ['next', 1],
      ]),
    ),
  ).toEqual(heard)
})

test('what is typed into a field stays there, but an OK that opened it ends', () => {
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue({} as never)
  const heard = hear([
    ['7', 0],
    ['7', 1],
    ['select', 1],
  ])
  expect(listPresses(heard)).toEqual([])
  expect(heard.at(-1)).toEqual({eventType: 'select', eventKeyAction: 1})
})
