/*
 * Turns key events of Android remotes and of browsers into one set of player actions, or undefined
 * for a key that is none of the player's. Both ways look for a name first and fall back on the
 * numeric code, because the two may disagree and some devices send no usable name. The lookups are
 * fixed maps, while digits are worked out from the distance to the code of zero. Back is left out
 * of the actions and has a check of its own.
 */
import type {HardwareKeyEvent, WebKey} from '../platform/hardwareKeys.types'

const digits = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9] as const
type Digit = (typeof digits)[number]

/**
 * Gives DIGIT_0: 'digit0' up to DIGIT_9: 'digit9'. Object.fromEntries types its keys as plain
 * strings, so the cast brings back the exact names that TvPlayerAction is made from.
 */
const digitActions = Object.fromEntries(digits.map(digit => [`DIGIT_${digit}`, `digit${digit}`])) as {
  [D in Digit as `DIGIT_${D}`]: `digit${D}`
}

export const TV_PLAYER_ACTION = {
  PLAY_PAUSE: 'playPause',
  PLAY: 'play',
  PAUSE: 'pause',
  NEXT: 'next',
  PREVIOUS: 'previous',
  CHANNEL_UP: 'channelUp',
  CHANNEL_DOWN: 'channelDown',
  UP: 'up',
  DOWN: 'down',
  LEFT: 'left',
  RIGHT: 'right',
  SELECT: 'select',
  REVEAL: 'reveal',
  MENU: 'menu',
  INFO: 'info',
  TV_CONTENTS: 'tvContents',
  ...digitActions,
} as const

/** Every key that matters, whatever remote or keyboard it is on. */
export type TvPlayerAction = (typeof TV_PLAYER_ACTION)[keyof typeof TV_PLAYER_ACTION]

export const ANDROID_KEY = {
  BACK: 4,
  DIGIT_0: 7,
  DIGIT_9: 16,
  DPAD_UP: 19,
  DPAD_DOWN: 20,
  DPAD_LEFT: 21,
  DPAD_RIGHT: 22,
  DPAD_CENTER: 23,
  ENTER: 66,
  MENU: 82,
  PAGE_UP: 92,
  PAGE_DOWN: 93,
  MEDIA_PLAY: 126,
  MEDIA_PAUSE: 127,
  NUMPAD_0: 144,
  NUMPAD_9: 153,
  NUMPAD_ENTER: 160,
  INFO: 165,
  CHANNEL_UP: 166,
  CHANNEL_DOWN: 167,
  TV_CONTENTS: 178,
} as const

/** A browser's names. */
export const TV_KEY = {
  UP: 'ArrowUp',
  DOWN: 'ArrowDown',
  LEFT: 'ArrowLeft',
  RIGHT: 'ArrowRight',
  ENTER: 'Enter',
  ENTER_NUMPAD: 'NumpadEnter',
  BACK: 'Escape',
  BACK_ALT: 'Backspace',
  BACK_ANDROID: 'GoBack',
} as const

/**
 * Keys are unknown so that names, numbers and NaN can all be looked up without a check; what isn't
 * there gives undefined.
 */
type Actions = Map<unknown, TvPlayerAction>

/**
 * An action's own name stands for itself, except reveal, which no event type can ask for. The
 * three pairs after them are names that differ from their action.
 */
const eventTypeActions: Actions = new Map([
  ...Object.values(TV_PLAYER_ACTION)
    .filter(action => action !== 'reveal')
    .map(action => [action, action] as const),
  ['stop', 'pause'],
  ['fastForward', 'next'],
  ['rewind', 'previous'],
])

/**
 * BACK, PAGE_UP and PAGE_DOWN have no entry and so give undefined. Digits are missing because
 * mapKeyCodeToTvAction reads them before it looks here.
 */
const keyCodeActions: Actions = new Map([
  [ANDROID_KEY.DPAD_UP, 'up'],
  [ANDROID_KEY.DPAD_DOWN, 'down'],
  [ANDROID_KEY.DPAD_LEFT, 'left'],
  [ANDROID_KEY.DPAD_RIGHT, 'right'],
  [ANDROID_KEY.DPAD_CENTER, 'select'],
  [ANDROID_KEY.ENTER, 'select'],
  [ANDROID_KEY.NUMPAD_ENTER, 'select'],
  [ANDROID_KEY.CHANNEL_UP, 'channelUp'],
  [ANDROID_KEY.CHANNEL_DOWN, 'channelDown'],
  [ANDROID_KEY.MEDIA_PLAY, 'play'],
  [ANDROID_KEY.MEDIA_PAUSE, 'pause'],
  [ANDROID_KEY.MENU, 'menu'],
  [ANDROID_KEY.TV_CONTENTS, 'menu'],
  [ANDROID_KEY.INFO, 'info'],
])

const webKeyActions: Actions = new Map([
  [' ', 'playPause'],
  ['MediaPlayPause', 'playPause'],
  ['MediaPlay', 'play'],
  ['MediaPause', 'pause'],
  ['MediaTrackNext', 'next'],
  ['MediaFastForward', 'next'],
  ['MediaTrackPrevious', 'previous'],
  ['MediaRewind', 'previous'],
  ['ChannelUp', 'channelUp'],
  ['ChannelDown', 'channelDown'],
  ['ArrowUp', 'up'],
  ['ArrowDown', 'down'],
  ['ArrowLeft', 'left'],
  ['ArrowRight', 'right'],
  ['Enter', 'select'],
  ['NumpadEnter', 'select'],
  ['Menu', 'menu'],
  ['Info', 'info'],
])

/** Codes of televisions' own keys. A keyboard sends some of them with letters: 82 is R there. */
const namelessWebCodeActions: Actions = new Map([
  [166, 'channelUp'],
  [167, 'channelDown'],
  [82, 'menu'],
  [178, 'menu'],
  [165, 'info'],
])

export function mapAndroidHwKeyEvent(event?: HardwareKeyEvent | null): TvPlayerAction | undefined {
  // 1 is a release. An event without eventKeyAction gives NaN here and so counts as a press.
  if (!event || Number(event.eventKeyAction) === 1) return undefined
  // The code is asked when the name is missing or unknown. The order matters for 178, which is
  // menu by its code but may arrive with the name tvContents.
  return eventTypeActions.get(String(event.eventType ?? '').trim()) ?? mapKeyCodeToTvAction(event.keyCode)
}

export function mapKeyCodeToTvAction(keyCode: unknown): TvPlayerAction | undefined {
  const code = readCode(keyCode)
  const digit = digitFromKeyCode(code)
  return digit === undefined ? keyCodeActions.get(code) : toDigitAction(digit)
}

export function isDigitKeyCode(keyCode: unknown): boolean {
  return digitFromKeyCode(keyCode) !== undefined
}

export function digitFromKeyCode(keyCode: unknown): string | undefined {
  const code = readCode(keyCode)
  // The two ranges don't overlap, so one match at most is possible: 150 is 143 away from the first
  // zero, but 6 from the number pad's, and gives '6'.
  return readDigit(code, ANDROID_KEY.DIGIT_0) ?? readDigit(code, ANDROID_KEY.NUMPAD_0)
}

export function mapWebKeyToPlayerAction(key: unknown): TvPlayerAction | undefined {
  return webKeyActions.get(key)
}

export function mapWebKeyboardEventToPlayerAction(event?: WebKey | null): TvPlayerAction | undefined {
  // An empty key on the event itself stays empty, as ?? passes over null and undefined alone.
  const key = event?.key ?? event?.nativeEvent?.key ?? ''
  // 'Numpad7' yields '7' and so digit7. A plain '5' doesn't match and is read from its code
  // further down.
  const named = mapWebKeyToPlayerAction(key) ?? toDigitAction(/^(?:Digit|Numpad)(\d)$/.exec(key)?.[1])
  if (named) return named

  const code = readCode(event?.keyCode ?? event?.nativeEvent?.keyCode)
  if (code === 427) return 'channelUp'
  if (code === 428) return 'channelDown'
  const isNameless = !key || key === 'Unidentified'
  // The key has to be nameless, or typing the letter R, which also has code 82, would open the
  // menu.
  if (isNameless && namelessWebCodeActions.has(code)) return namelessWebCodeActions.get(code)
  // A browser counts its digits from 48 and, on the number pad, from 96, unlike Android: 53 and
  // 101 both give digit5.
  return toDigitAction(readDigit(code, 48) ?? readDigit(code, 96))
}

export function isTvSelectKey(key: unknown): boolean {
  return key === TV_KEY.ENTER || key === TV_KEY.ENTER_NUMPAD
}

export function isTvBackKey(key: unknown): boolean {
  return key === TV_KEY.BACK || key === TV_KEY.BACK_ALT || key === TV_KEY.BACK_ANDROID
}

export function isTvArrowKey(key: unknown): boolean {
  return key === TV_KEY.UP || key === TV_KEY.DOWN || key === TV_KEY.LEFT || key === TV_KEY.RIGHT
}

/** Text fields and lists have their own use for arrows. */
export function shouldPreventArrowScroll(target: unknown): boolean {
  // Without a document there is no page to scroll, and a target without a tag name is no element;
  // both give false. Tag names are compared in small letters, since HTML reports them in capitals.
  const tag = (target as {tagName?: unknown} | null | undefined)?.tagName
  if (typeof document === 'undefined' || typeof tag !== 'string') return false
  return !['input', 'textarea', 'select'].includes(tag.toLowerCase())
}

function readCode(value: unknown) {
  // Number would turn null and an empty string into 0, a code like any other. NaN is in none of
  // the maps and fails the digit test.
  return value === null || value === undefined || value === '' ? Number.NaN : Number(value)
}

function readDigit(code: number, zeroCode: number) {
  const digit = code - zeroCode
  // Fractions and NaN fail isInteger, so what comes out is one character from '0' to '9'.
  return Number.isInteger(digit) && digit >= 0 && digit <= 9 ? String(digit) : undefined
}

function toDigitAction(digit?: string) {
  // The cast holds because callers pass a digit from readDigit or from a pattern that takes a
  // single one.
  return digit === undefined ? undefined : TV_PLAYER_ACTION[`DIGIT_${digit}` as `DIGIT_${Digit}`]
}
