import {useRef, useState} from 'react'
import {Animated} from 'react-native'
import {isBrowser} from '../platform/device'

const FOCUSED = -1
const RESTING = 0
const PRESSED = 1

/** A card or button grows with the focus and gives way to a press. */
export function useCardSpring({focused = 1.04, pressed = 0.94} = {}) {
  const [spring] = useState(() => new Animated.Value(RESTING))
  const hasFocus = useRef(false)

  const springTo = (toValue: number) =>
    Animated.spring(spring, {
      toValue,
      friction: 7,
      tension: 180,
      useNativeDriver: !isBrowser,
      // Lists draw nothing new while an interaction runs, and the focus moves on before a spring has settled.
      isInteraction: false,
    }).start()
  const setFocus = (isFocused: boolean) => {
    hasFocus.current = isFocused
    springTo(isFocused ? FOCUSED : RESTING)
  }

  return {
    springStyle: {
      transform: [
        {
          scale: spring.interpolate({
            inputRange: [FOCUSED, RESTING, PRESSED],
            outputRange: [focused, 1, pressed],
          }),
        },
      ],
    },
    focus: () => setFocus(true),
    blur: () => setFocus(false),
    pressIn: () => springTo(PRESSED),
    pressOut: () => springTo(hasFocus.current ? FOCUSED : RESTING),
  }
}
