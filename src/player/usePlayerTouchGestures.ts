import {useEffect, useLayoutEffect, useRef, useState} from 'react'
import type {GestureResponderEvent, LayoutChangeEvent, NativeTouchEvent, ViewProps} from 'react-native'
import {isTvDevice} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {clamp} from '../theme/readValue'

const TAP_SLOP = 8
const DOUBLE_TAP_MS = 360
const LABEL_MS = 750
const AXIS_DOMINANCE = 1.05
const FLICK_SPEED = 0.35
const FLICK_DISTANCE = 6

export type PlayerGestureLabel = {kind: 'seek' | 'volume' | 'channel'; label: string}

type TouchGestureOptions = {
  enabled?: boolean
  isLive?: boolean
  /** Whatever the finger does counts as a tap. */
  isLocked?: boolean
  /** Width of the touch area until it reports its own. */
  layoutWidth?: number
  onTap?: () => void
  /** -1 for the left part of the picture, +1 for the right. */
  onDoubleTapSeek?: (direction: number) => void
  onHorizontalSeek?: (millis: number) => void
  onSwipeChannel?: (direction: number) => void
  /** May answer the new volume, 0 to 1. */
  onVolumeDelta?: (delta: number) => number | undefined
}

type Point = {x: number; y: number}
type Side = 'left' | 'center' | 'right'

export type PlayerGesture =
  | {type: 'tap'; side: Side}
  | {type: 'volume'; step: number}
  | {type: 'channel'; direction: number}
  | {type: 'seek'; seconds: number}

/** What the finger meant, from where and for how long it moved. */
export function readPlayerGesture(
  start: Point,
  end: Point,
  {elapsedMs, width, isLive}: {elapsedMs: number; width: number; isLive: boolean},
): PlayerGesture | null {
  const dx = end.x - start.x
  const dy = end.y - start.y
  const [across, down] = [Math.abs(dx), Math.abs(dy)]
  const duration = Math.max(16, elapsedMs)
  const wide = Math.max(120, width)

  if (across < TAP_SLOP && down < TAP_SLOP && !isFlick(Math.max(across, down), duration)) {
    return {type: 'tap', side: start.x < wide * 0.4 ? 'left' : start.x > wide * 0.6 ? 'right' : 'center'}
  }

  const isSwipe = (distance: number) => distance >= TAP_SLOP || isFlick(distance, duration)
  if (across >= down * AXIS_DOMINANCE && isSwipe(across)) {
    if (!isLive) return {type: 'seek', seconds: Math.sign(dx) * clamp(Math.round(across / 6), 1, 90)}
    const isFarEnough = across >= 28 || (across >= 18 && across / duration >= FLICK_SPEED)
    return isFarEnough ? {type: 'channel', direction: -Math.sign(dx)} : null
  }
  if (down >= across * AXIS_DOMINANCE && isSwipe(down)) {
    const step = clamp(-dy / 100, -0.4, 0.4)
    return start.x >= wide * 0.38 && Math.abs(step) >= 0.015 ? {type: 'volume', step} : null
  }
  return null
}

export function usePlayerTouchGestures({
  enabled = true,
  isLive = false,
  isLocked = false,
  layoutWidth = 360,
  ...callbacks
}: TouchGestureOptions = {}) {
  const [feedback, setFeedback] = useState<PlayerGestureLabel | null>(null)
  const start = useRef<(Point & {at: number}) | null>(null)
  const measuredWidth = useRef(0)
  const pendingTap = useRef<{side: Side; at: number; timer: ReturnType<typeof setTimeout>} | null>(null)
  const labelTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isOn = enabled && !isTvDevice()

  const dropPendingTap = () => {
    clearTimeout(pendingTap.current?.timer)
    pendingTap.current = null
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: it touches refs alone
  useEffect(
    () => () => {
      dropPendingTap()
      clearTimeout(labelTimer.current)
    },
    [],
  )
  // A tap counts a moment later, when the controls may have come or gone.
  const latestTap = useRef(callbacks.onTap)
  useLayoutEffect(() => {
    latestTap.current = callbacks.onTap
  })

  const showLabel = (kind: PlayerGestureLabel['kind'], label: string) => {
    clearTimeout(labelTimer.current)
    setFeedback({kind, label})
    labelTimer.current = setTimeout(() => setFeedback(null), LABEL_MS)
  }

  const finishTap = (side: Side) => {
    const now = readUptime()
    const first = pendingTap.current
    dropPendingTap()
    if (!first || first.side !== side || now - first.at > DOUBLE_TAP_MS) {
      const timer = setTimeout(() => {
        pendingTap.current = null
        latestTap.current?.()
      }, DOUBLE_TAP_MS)
      pendingTap.current = {side, at: now, timer}
    } else if (isLive || side === 'center') {
      callbacks.onTap?.()
    } else {
      callbacks.onDoubleTapSeek?.(side === 'left' ? -1 : 1)
      showLabel('seek', side === 'left' ? '−10s' : '+10s')
    }
  }

  const finish = (event: GestureResponderEvent) => {
    const begun = start.current
    start.current = null
    if (!begun) return
    if (isLocked) return callbacks.onTap?.()
    const gesture = readPlayerGesture(begun, readPoint(event.nativeEvent), {
      elapsedMs: readUptime() - begun.at,
      width: measuredWidth.current || layoutWidth,
      isLive,
    })
    if (gesture?.type === 'tap') return finishTap(gesture.side)
    dropPendingTap()
    if (gesture?.type === 'volume') {
      const volume = callbacks.onVolumeDelta?.(gesture.step)
      showLabel('volume', `Vol ${Number.isFinite(volume) ? toPercent(Number(volume)) : sign(gesture.step)}`)
    } else if (gesture?.type === 'channel') {
      callbacks.onSwipeChannel?.(gesture.direction)
      showLabel('channel', `Canal ${sign(gesture.direction)}`)
    } else if (gesture?.type === 'seek') {
      callbacks.onHorizontalSeek?.(gesture.seconds * 1000)
      showLabel('seek', `${sign(gesture.seconds)}${Math.abs(gesture.seconds)}s`)
    }
  }

  const begin = (event: GestureResponderEvent) => {
    start.current = {...readPoint(event.nativeEvent), at: readUptime()}
  }
  const cancel = () => {
    start.current = null
  }

  const handlers: ViewProps = isOn
    ? {
        onLayout: (event: LayoutChangeEvent) => {
          const {width} = event.nativeEvent.layout
          if (width > 0) measuredWidth.current = width
        },
        onStartShouldSetResponder: () => true,
        onMoveShouldSetResponder: () => true,
        onResponderTerminationRequest: () => false,
        onResponderGrant: begin,
        // Two fingers mean to enlarge the page.
        onResponderStart: event => {
          if (event.nativeEvent.touches?.length > 1) cancel()
        },
        onResponderRelease: finish,
        onResponderTerminate: cancel,
      }
    : {}
  return {handlers, feedback: isOn ? feedback : null}
}

function isFlick(distance: number, elapsedMs: number) {
  return distance >= FLICK_DISTANCE && distance / elapsedMs >= FLICK_SPEED
}

function readPoint(event: NativeTouchEvent): Point {
  const touch = event.changedTouches?.[0] ?? event.touches?.[0] ?? event
  const {locationX, locationY, pageX, pageY} = touch
  return Number.isFinite(locationX) && Number.isFinite(locationY)
    ? {x: locationX, y: locationY}
    : {x: pageX ?? 0, y: pageY ?? 0}
}

function sign(value: number) {
  return value < 0 ? '−' : '+'
}

function toPercent(volume: number) {
  return `${Math.round(clamp(volume, 0, 1) * 100)}%`
}
