import {renderHook} from '@testing-library/react-native'
import {usePlayerSteering} from './usePlayerSteering'

jest.mock('../platform/device', () => ({...jest.requireActual('../platform/device'), isBrowser: true}))

test('the mouse brings the controls, also after the clock was set back', async () => {
  const revealControls = jest.fn()
  const {result} = await renderHook(() =>
    usePlayerSteering({
      controls: {playback: {isPlaying: true}, volume: 1} as never,
      chrome: {revealControls} as never,
      isLive: true,
      tvMode: false,
      layoutWidth: 1280,
    }),
  )
  const moveMouse = () =>
    result.current.hostProps.onPointerMove?.({
      nativeEvent: {pointerType: 'mouse', movementX: 5, movementY: 0},
    } as never)
  moveMouse()
  moveMouse()
  expect(revealControls).toHaveBeenCalledTimes(1)

  const now = Date.now()
  const clock = jest.spyOn(Date, 'now').mockReturnValue(now - 3_600_000)
  moveMouse()
  clock.mockRestore()
  expect(revealControls).toHaveBeenCalledTimes(2)
})
