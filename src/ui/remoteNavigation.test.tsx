/*
 * Runs the navigation provider with keys, focus, presses and the back button sent by hand, in the
 * order in which a television sends them. The mocks catch the handlers that the provider
 * registers, so a test has to render before it sends a key or goes back. Timers are fake, and each
 * wait is an exact step of the clock. The key hooks live outside the rendered tree and are cleared
 * after each test.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {type ReactNode, useState} from 'react'
import {BackHandler, StyleSheet, Text} from 'react-native'
import type {HardwareKeyEvent} from '../platform/hardwareKeys.types'
import {answerAppAlert, appAlert, openAppAlerts} from './appAlert'
import {noteSteering} from './newPageGuard'
import {useScreenCover} from './screenCover'
import {TVNavigationProvider} from './TVNavigationProvider'
import {TvFocusPressable} from './TvFocusPressable'
import {TvPlayerDpadCatcher} from './TvPlayerDpadCatcher'
import {setTvDpadHook, setTvHardwareKeyHook, setTvPlayerRemoteHook} from './tvKeyHooks'
import {pushTvModalBackHandler} from './tvModalBack'
import {useBackStep} from './useBackStep'

/**
 * Holds the provider's key handler while it listens and is undefined otherwise, which also shows
 * whether it listens at all.
 */
let sendKey: ((event: HardwareKeyEvent) => boolean) | undefined

jest.mock('../platform/hardwareKeys', () => ({
  listenToHardwareKeys: (handler: typeof sendKey) => {
    sendKey = handler
    return () => {
      sendKey = undefined
    }
  },
}))

let pressBackButton = () => false as boolean | null | undefined

beforeEach(() => {
  jest.useFakeTimers()
  noteSteering()
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_name, handler) => {
    // Keeps the handler that was registered last; until there is one, the button answers false.
    pressBackButton = () => (handler as () => boolean)()
    return {remove: () => {}}
  })
})

// Unmounting doesn't clear hooks that a test has set itself, and one left behind would take the
// next test's keys.
afterEach(() => {
  setTvHardwareKeyHook(null)
  setTvPlayerRemoteHook(null)
  setTvDpadHook(null)
})

const open = (children: ReactNode, tvRemote = true, onBack?: () => unknown) =>
  render(
    <TVNavigationProvider tvRemote={tvRemote} onBack={onBack}>
      {children}
    </TVNavigationProvider>,
  )

/**
 * 0 is a key going down and 1 one coming up. The extra fields are spread last, so a test can add
 * isRepeat or replace a default.
 */
const holdKey = (eventType: string, event: HardwareKeyEvent = {}) =>
  act(() => void sendKey?.({eventType, eventKeyAction: 0, ...event}))
const releaseKey = (eventType: string) => act(() => void sendKey?.({eventType, eventKeyAction: 1}))

/** A television reports the key, and its system presses the focused view when the key comes up. */
async function pressOk(name: string) {
  await holdKey('select')
  await act(() => void jest.advanceTimersByTime(40))
  await releaseKey('select')
  await fireEvent.press(screen.getByText(name))
}

test('one press of OK is one press, and two are two', async () => {
  const onPress = jest.fn()
  await open(
    <TvFocusPressable variant="row" onPress={onPress}>
      <Text>Canal 1</Text>
    </TvFocusPressable>,
  )
  await fireEvent(screen.getByRole('button'), 'focus', {})

  // Each OK reaches the control twice, as a key and as the system's press, and has to count once.
  // The second OK begins as soon as the first has ended, so it must not be taken for its echo.
  await pressOk('Canal 1')
  expect(onPress).toHaveBeenCalledTimes(1)
  await pressOk('Canal 1')
  expect(onPress).toHaveBeenCalledTimes(2)
})

test('holding OK down presses once', async () => {
  const onPress = jest.fn()
  await open(
    <TvFocusPressable onPress={onPress}>
      <Text>Silenciar</Text>
    </TvFocusPressable>,
  )
  await fireEvent(screen.getByRole('button'), 'focus', {})

  await holdKey('select')
  // Five repeats 300 ms apart hold the key for 1.5 seconds. Neither they nor the system's press
  // after the release may add to the first press.
  for (let held = 0; held < 5; held++) {
    await act(() => void jest.advanceTimersByTime(300))
    await holdKey('select', {isRepeat: true})
  }
  await releaseKey('select')
  await fireEvent.press(screen.getByText('Silenciar'))
  expect(onPress).toHaveBeenCalledTimes(1)
})

test('a held digit or pause counts once, a held arrow again and again', async () => {
  await open(<Text>Canal 1</Text>)
  const heard: string[] = []
  // push returns the new length, which is above zero, so the hook claims every key it hears.
  setTvHardwareKeyHook(action => heard.push(action) > 0)
  for (const key of ['digit1', 'playPause', 'up']) {
    await holdKey(key)
    await holdKey(key, {isRepeat: true})
    await releaseKey(key)
  }
  // The repeat of the digit and of playPause is dropped, while up is heard twice, so that a held
  // arrow keeps moving.
  expect(heard).toEqual(['digit1', 'playPause', 'up', 'up'])
})

/**
 * The second page comes 300 ms after the press, like one that has to load. The different keys make
 * React mount a new control; with the same one, the old control would live on with its focus and
 * its press times.
 */
function TwoPages({onPress}: {onPress: () => void}) {
  const [isOpen, setIsOpen] = useState(false)
  return isOpen ? (
    <TvFocusPressable key="player" onPress={onPress}>
      <Text>Canal siguiente</Text>
    </TvFocusPressable>
  ) : (
    <TvFocusPressable key="list" onPress={() => setTimeout(() => setIsOpen(true), 300)}>
      <Text>Canal 1</Text>
    </TvFocusPressable>
  )
}

// The columns are the wait in milliseconds, an arrow pressed before it, and the presses expected
// on the new page. The waits of 120 and 510 lie on either side of the guard's limit.
test.each([
  ['just after its page came is the first one’s echo', 120, '', 0],
  ['on a page that has stood for a while counts', 510, '', 1],
  ['after an arrow counts at once', 20, 'right', 1],
])('a second OK %s', async (_, waitMs, arrow, presses) => {
  const onPress = jest.fn()
  await open(<TwoPages onPress={onPress} />)
  await fireEvent(screen.getByRole('button'), 'focus', {})
  await pressOk('Canal 1')
  await act(() => void jest.advanceTimersByTime(300))
  // Devices give the focus to the new page by themselves.
  await fireEvent(screen.getByRole('button'), 'focus', {})
  // An arrow shows that the viewer is steering on the new page already, so the OK after it is
  // meant for that page, even 20 ms later.
  if (arrow) await holdKey(arrow)
  await act(() => void jest.advanceTimersByTime(waitMs))
  await pressOk('Canal siguiente')
  expect(onPress).toHaveBeenCalledTimes(presses)
})

test('who presses OK on without a pause gets through', async () => {
  const onPress = jest.fn()
  await open(<TwoPages onPress={onPress} />)
  await fireEvent(screen.getByRole('button'), 'focus', {})
  await pressOk('Canal 1')
  await act(() => void jest.advanceTimersByTime(300))
  await fireEvent(screen.getByRole('button'), 'focus', {})
  // One round takes 260 ms of waiting and 40 ms of holding the key. Five rounds, or 1.5 seconds,
  // are ignored and the sixth counts, so steady pressing can't lock the viewer out.
  const pressOn = async (times: number) => {
    for (let press = 0; press < times; press++) {
      await act(() => void jest.advanceTimersByTime(260))
      await pressOk('Canal siguiente')
    }
  }
  await pressOn(5)
  expect(onPress).not.toHaveBeenCalled()
  await pressOn(1)
  expect(onPress).toHaveBeenCalledTimes(1)
})

test('an OK that the screen took presses nothing else', async () => {
  const onPress = jest.fn()
  await open(
    <TvFocusPressable onPress={onPress}>
      <Text>Canal 1</Text>
    </TvFocusPressable>,
  )
  await fireEvent(screen.getByRole('button'), 'focus', {})
  // Returning true claims the key. The system knows nothing of that and still presses the focused
  // view, and this press has to be dropped as well.
  setTvHardwareKeyHook(action => action === 'select')

  await pressOk('Canal 1')
  expect(onPress).not.toHaveBeenCalled()
})

test('the focus draws its ring and leaves the rest of a control in place', async () => {
  await open(
    <TvFocusPressable variant="row" style={{padding: 14, borderRadius: 20}}>
      <Text>Canal 1</Text>
    </TvFocusPressable>,
  )
  const readStyle = () => StyleSheet.flatten(screen.getByRole('button').props.style)
  // The border is 2 wide before the focus too, only transparent. If it came with the focus, the
  // content would shift.
  const shape = {padding: 14, borderRadius: 20, borderWidth: 2}
  expect(readStyle()).toMatchObject({...shape, borderColor: 'transparent'})
  await fireEvent(screen.getByRole('button'), 'focus', {})
  expect(readStyle()).toMatchObject({...shape, borderColor: 'rgba(255, 255, 255, 0.92)'})
})

test('a control without padding of its own has the room for its ring from the start', async () => {
  await open(
    <TvFocusPressable>
      <Text>Ver todos</Text>
    </TvFocusPressable>,
  )
  // Adds border and padding, since what counts is how far the content is from the edge, however
  // the two share it.
  const measureEdge = () => {
    const {borderWidth, padding} = StyleSheet.flatten(screen.getByRole('button').props.style)
    return borderWidth + padding
  }
  const edge = measureEdge()
  await fireEvent(screen.getByRole('button'), 'focus', {})
  expect([edge, measureEdge()]).toEqual([9, 9])
})

test('a busy control keeps the focus and takes no press; one that is switched off lets go of both', async () => {
  const onPress = jest.fn()
  const draw = (state: {isBusy?: boolean; disabled?: boolean}) => (
    <TVNavigationProvider tvRemote>
      <TvFocusPressable onPress={onPress} {...state}>
        <Text>Entrar</Text>
      </TvFocusPressable>
    </TVNavigationProvider>
  )
  // Reads the ring from the border's color, because the border itself is there in every state.
  const readControl = () => {
    const {focusable, accessibilityState, style} = screen.getByRole('button').props
    const {borderColor} = StyleSheet.flatten(style)
    return {focusable, isOff: accessibilityState?.disabled === true, hasRing: borderColor !== 'transparent'}
  }
  const {rerender} = await render(draw({}))
  await fireEvent(screen.getByRole('button'), 'focus', {})
  await rerender(draw({isBusy: true}))
  await pressOk('Entrar')
  expect(onPress).not.toHaveBeenCalled()
  // A busy control stays focusable and isn't reported as disabled; otherwise the focus would jump
  // elsewhere while it works.
  expect(readControl()).toEqual({focusable: true, isOff: false, hasRing: true})
  await rerender(draw({}))
  // No new focus event is sent here: the control has kept its focus, so OK works again at once.
  await pressOk('Entrar')
  expect(onPress).toHaveBeenCalledTimes(1)

  // Browsers send no blur.
  await rerender(draw({disabled: true}))
  expect(readControl()).toEqual({focusable: false, isOff: true, hasRing: false})
  await rerender(draw({}))
  // Being switched off has ended the focus, so switching the control on again must not bring the
  // ring back by itself.
  expect(readControl().hasRing).toBe(false)
})

test('OK goes to the player again once its controls are back', async () => {
  const onActivate = jest.fn()
  const onPlayerKey = jest.fn()
  const drawPlayer = (controlsVisible: boolean) => (
    <TVNavigationProvider tvRemote>
      <TvPlayerDpadCatcher active {...{controlsVisible, onActivate}} />
    </TVNavigationProvider>
  )
  setTvPlayerRemoteHook(onPlayerKey)
  const {rerender} = await render(drawPlayer(false))
  await fireEvent(screen.getByRole('button'), 'focus', {})
  await holdKey('select')
  // While the controls are hidden, OK brings them up and doesn't reach the player's hook: the one
  // call counted at the end comes from the second OK.
  expect(onActivate).toHaveBeenCalledTimes(1)
  await rerender(drawPlayer(true))
  await holdKey('select')
  expect(onActivate).toHaveBeenCalledTimes(1)
  expect(onPlayerKey).toHaveBeenCalledTimes(1)
})

test('touches closer than the throttle count once, and a dropped one does not extend it', async () => {
  const onPress = jest.fn()
  await open(
    <TvFocusPressable onPress={onPress}>
      <Text>Siguiente</Text>
    </TvFocusPressable>,
  )
  // The touches come at 0, 150 and 230 ms. The middle one is dropped, and the third is measured
  // from the first; measured from the dropped one, its 80 ms would be too short.
  for (const waitMs of [0, 150, 80]) {
    await act(() => void jest.advanceTimersByTime(waitMs))
    await fireEvent.press(screen.getByText('Siguiente'))
  }
  expect(onPress).toHaveBeenCalledTimes(2)
})

test('keys go down the chain until somebody uses them', async () => {
  const seen: string[] = []
  await open(null)
  // The hook returns undefined, which leaves the key to the next one; true would end the chain
  // here.
  setTvHardwareKeyHook(action => void seen.push(`screen ${action}`))
  setTvPlayerRemoteHook(action => {
    seen.push(`player ${action}`)
    return action === 'up'
  })
  setTvDpadHook(key => void seen.push(`controls ${key}`))

  for (const key of ['up', 'select', 'channelUp']) await holdKey(key)
  // The player claims up, so the controls don't hear it. They get select as Enter, but not
  // channelUp, though nobody has claimed it.
  expect(seen).toEqual([
    'screen up',
    'player up',
    'screen select',
    'player select',
    'controls Enter',
    'screen channelUp',
    'player channelUp',
  ])
})

test('an alert keeps the keys from what lies beneath it', async () => {
  const onKey = jest.fn(() => true)
  await open(null)
  // The same function sits in all three places and claims what it gets, so a key that slips past
  // the alert at any of them is counted.
  for (const setHook of [setTvHardwareKeyHook, setTvPlayerRemoteHook, setTvDpadHook]) setHook(onKey)
  appAlert('Sesión cerrada')
  for (const key of ['left', 'digit7', 'channelUp']) await holdKey(key)
  expect(onKey).not.toHaveBeenCalled()
  answerAppAlert(openAppAlerts.get()[0])
  await holdKey('left')
  // Once the alert is answered, the first hook claims the key, which makes one call and not three.
  expect(onKey).toHaveBeenCalledTimes(1)
})

/**
 * Draws nothing; it stands for a splash that covers the screen for as long as isCovering is true.
 */
function Splash({isCovering}: {isCovering: boolean}) {
  useScreenCover(isCovering)
  return null
}

test('what lies under a splash can’t be steered, only left', async () => {
  const [onPress, onMove, onBack] = [jest.fn(), jest.fn(), jest.fn()]
  setTvDpadHook(onMove)
  const draw = (isCovering: boolean) => (
    <TVNavigationProvider tvRemote onBack={onBack}>
      <TvFocusPressable onPress={onPress} forcedFocus>
        <Text>Canal 1</Text>
      </TvFocusPressable>
      <Splash isCovering={isCovering} />
    </TVNavigationProvider>
  )
  const {rerender} = await render(draw(true))
  await pressOk('Canal 1')
  await holdKey('right')
  pressBackButton()
  // Neither OK nor the arrow gets through, but back does, so a viewer isn't trapped under a splash
  // that stays.
  expect([onPress, onMove, onBack].map(({mock}) => mock.calls.length)).toEqual([0, 0, 1])

  await rerender(draw(false))
  await holdKey('right')
  await pressOk('Canal 1')
  // The arrow's call is the only one to onMove: OK goes to the focused control and not on to the
  // d-pad hook.
  expect([onPress, onMove].map(({mock}) => mock.calls.length)).toEqual([1, 1])
})

test('a failing hook leaves the key to the next one', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const onPlayerKey = jest.fn()
  await open(null)
  // An error counts as a key not used, so one broken screen can't make the remote go dead.
  setTvHardwareKeyHook(() => {
    throw new Error('broken')
  })
  setTvPlayerRemoteHook(onPlayerKey)
  await holdKey('play')
  expect(onPlayerKey).toHaveBeenCalledTimes(1)
})

test('without a remote the back button works and keys stay out', async () => {
  const onBack = jest.fn()
  await open(null, false, onBack)
  // The provider hasn't subscribed to keys at all, so there is no handler to send one to.
  expect(sendKey).toBeUndefined()
  // onBack returns undefined and the press still counts as handled; it takes an explicit false to
  // hand it back to the system.
  expect(pressBackButton()).toBe(true)
  expect(onBack).toHaveBeenCalledTimes(1)
})

test('back closes what opened last, one thing at a time', async () => {
  const closed: string[] = []
  await open(null, true, () => {
    closed.push('screen')
    return false
  })
  pushTvModalBackHandler(() => void closed.push('list'))
  pushTvModalBackHandler(() => void closed.push('dialog'))
  // A handler is used up by its press: dialog goes first, then list. The third press finds none
  // left and passes on the screen's false.
  expect([pressBackButton(), pressBackButton(), pressBackButton()]).toEqual([true, true, false])
  expect(closed).toEqual(['dialog', 'list', 'screen'])
})

function Window({close}: {close: () => void}) {
  useBackStep(close)
  return null
}

test('a window at work stays open, and back leads nowhere else meanwhile', async () => {
  const [close, leave] = [jest.fn(), jest.fn()]
  await open(<Window close={close} />, true, leave)
  for (let press = 0; press < 2; press++) await act(() => void pressBackButton())
  // close changes nothing here, like a window that can't close yet. Its step has to be there again
  // for the second press, or that press would leave the screen behind the window.
  expect([close, leave].map(({mock}) => mock.calls.length)).toEqual([2, 0])
})
