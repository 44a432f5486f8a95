import {act, renderHook} from '@testing-library/react-native'
import type {GestureResponderEvent} from 'react-native'
import {usePlayerTouchGestures} from './usePlayerTouchGestures'

const touch = (pageX: number) => ({nativeEvent: {pageX, pageY: 100}}) as GestureResponderEvent

beforeEach(() => void jest.useFakeTimers())

async function swipe(isLocked: boolean) {
  const calls: string[] = []
  const {result} = await renderHook(() =>
    usePlayerTouchGestures({
      isLocked,
      onTap: () => void calls.push('tap'),
      onHorizontalSeek: millis => void calls.push(`seek ${millis}`),
    }),
  )
  await act(() => {
    result.current.handlers.onResponderGrant?.(touch(100))
    jest.advanceTimersByTime(400)
    result.current.handlers.onResponderRelease?.(touch(160))
  })
  return [...calls, result.current.feedback?.label]
}

test('a swipe seeks, but not while the controls are locked', async () => {
  expect(await swipe(false)).toEqual(['seek 10000', '+10s'])
  expect(await swipe(true)).toEqual(['tap', undefined])
})

test('two fingers enlarge the page and neither seek nor change the channel', async () => {
  const onHorizontalSeek = jest.fn()
  const {result} = await renderHook(() => usePlayerTouchGestures({onHorizontalSeek}))
  const {onResponderGrant, onResponderStart, onResponderRelease} = result.current.handlers
  const first = touch(100).nativeEvent
  await act(() => {
    onResponderGrant?.(touch(100))
    onResponderStart?.({nativeEvent: {...first, touches: [first]}} as GestureResponderEvent)
    onResponderStart?.({nativeEvent: {...first, touches: [first, first]}} as GestureResponderEvent)
    onResponderRelease?.(touch(300))
  })
  expect(onHorizontalSeek).not.toHaveBeenCalled()
})

test('a second tap on the same side seeks, one on the other side begins anew', async () => {
  const calls: unknown[] = []
  const {result} = await renderHook(() =>
    usePlayerTouchGestures({
      layoutWidth: 400,
      onTap: () => void calls.push('tap'),
      onDoubleTapSeek: direction => void calls.push(direction),
    }),
  )
  const tap = (x: number) =>
    act(() => {
      result.current.handlers.onResponderGrant?.(touch(x))
      result.current.handlers.onResponderRelease?.(touch(x))
      jest.advanceTimersByTime(200)
    })
  await tap(20)
  await tap(30)
  expect(calls).toEqual([-1])
  expect(result.current.feedback?.label).toBe('−10s')

  await tap(20)
  await tap(380)
  expect(calls).toEqual([-1])
  await act(() => void jest.advanceTimersByTime(360))
  expect(calls).toEqual([-1, 'tap'])
})
