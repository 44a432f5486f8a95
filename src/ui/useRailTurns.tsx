import {type RefObject, useRef, useState} from 'react'
import {
  type LayoutChangeEvent,
  type PointerEvent,
  Pressable,
  type ScrollView,
  StyleSheet,
  type ViewProps,
} from 'react-native'
import {isBrowser} from '../platform/device'
import {Icon} from './Icon'

const EDGE = 8

/** A plain mouse can't scroll to the side: over a rail it finds a button at each end that has more. */
export function useRailTurns(list: RefObject<ScrollView | null>, contentWidth: number) {
  const offset = useRef(0)
  const [width, setWidth] = useState(0)
  const [hasMouse, setHasMouse] = useState(false)
  const [isAtStart, setIsAtStart] = useState(true)
  const [isAtEnd, setIsAtEnd] = useState(false)

  const followOffset = (x: number) => {
    offset.current = x
    setIsAtStart(x < EDGE)
    setIsAtEnd(x + width > contentWidth - EDGE)
  }
  const turn = (by: number) =>
    list.current?.scrollTo({x: Math.max(0, offset.current + by * width * 0.8), animated: true})
  const hostProps: ViewProps = isBrowser
    ? {
        onLayout: (event: LayoutChangeEvent) => setWidth(event.nativeEvent.layout.width),
        onPointerEnter: (event: PointerEvent) => setHasMouse(event.nativeEvent.pointerType === 'mouse'),
        onPointerLeave: () => setHasMouse(false),
      }
    : {}

  const isShown = hasMouse && contentWidth > width + EDGE
  return {
    followOffset,
    hostProps,
    buttons: (
      <>
        {isShown && !isAtStart && <TurnButton side="left" onPress={() => turn(-1)} />}
        {isShown && !isAtEnd && <TurnButton side="right" onPress={() => turn(1)} />}
      </>
    ),
  }
}

function TurnButton({side, onPress}: {side: 'left' | 'right'; onPress: () => void}) {
  const isBack = side === 'left'
  return (
    <Pressable
      role="button"
      aria-label={isBack ? 'Anteriores' : 'Siguientes'}
      // A keyboard walks from card to card.
      tabIndex={-1}
      onPress={onPress}
      style={[styles.button, {[side]: 4}]}
    >
      <Icon name={isBack ? 'chevron-back' : 'chevron-forward'} size={24} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    top: '50%',
    width: 44,
    height: 44,
    marginTop: -22,
    zIndex: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.28)',
    backgroundColor: 'rgba(2, 6, 15, 0.82)',
  },
})
