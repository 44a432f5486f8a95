import {useEffect, useLayoutEffect, useRef, useState} from 'react'
import {isSameSelectPress} from './selectPress'
import {createFocusToken, registerTvFocusedPress, unregisterTvFocusedPress} from './tvFocusedPress'

/** Gives the remote's OK to a control with a look of its own: `takeOk` when it gets the focus, `leaveOk` after it. */
export function useFocusedPress(press: () => void, onFocusChange?: (isFocused: boolean) => void) {
  const latest = useRef(press)
  useLayoutEffect(() => {
    latest.current = press
  })
  const [token] = useState(() => createFocusToken('ok-'))
  useEffect(() => () => unregisterTvFocusedPress(token), [token])
  const takeOk = () => registerTvFocusedPress(() => latest.current(), token)
  const leaveOk = () => unregisterTvFocusedPress(token)
  /** For the platform's own press, which follows the remote's. */
  const onPress = () => {
    if (!isSameSelectPress('platform')) press()
  }
  return {
    takeOk,
    leaveOk,
    onPress,
    /** All of it, to spread onto a `Pressable`. */
    pressProps: {
      onPress,
      onFocus: () => {
        onFocusChange?.(true)
        takeOk()
      },
      onBlur: () => {
        onFocusChange?.(false)
        leaveOk()
      },
    },
  }
}
