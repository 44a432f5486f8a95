import {useEffect, useLayoutEffect, useRef, useState} from 'react'
import {isSameSelectPress} from './selectPress'
import {createFocusToken, registerTvFocusedPress, unregisterTvFocusedPress} from './tvFocusedPress'

/** Gives the remote's OK to a control with a look of its own: `takeOk` when it gets the focus, `leaveOk` after it. */
export function useFocusedPress(press: () => void) {
  const latest = useRef(press)
  useLayoutEffect(() => {
    latest.current = press
  })
  const [token] = useState(() => createFocusToken('ok-'))
  useEffect(() => () => unregisterTvFocusedPress(token), [token])
  return {
    takeOk: () => registerTvFocusedPress(() => latest.current(), token),
    leaveOk: () => unregisterTvFocusedPress(token),
    /** For the platform's own press, which follows the remote's. */
    onPress: () => {
      if (!isSameSelectPress('platform')) press()
    },
  }
}
