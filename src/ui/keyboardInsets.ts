import type {RefObject} from 'react'
import {
  Keyboard,
  type KeyboardAvoidingViewProps,
  type ScrollView,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import {isBrowser} from '../platform/device'

type Measurable = {
  measureInWindow?: (callback: (x: number, y: number, width: number, height: number) => void) => void
}

type ScrollOptions = {
  animated?: boolean
  topOffset?: number
  inputRef?: RefObject<Measurable | null>
  /** The scroll view's current offset, kept by the caller. */
  scrollYRef?: RefObject<number>
  extraHeight?: number
}

/**
 * Dragging a page puts the keyboard away. A browser takes every scroll for a drag, its own towards the focused field
 * too: that field would lose the focus, and what is typed next.
 */
export const keyboardDismissMode = isBrowser ? 'none' : 'on-drag'

export function keyboardAvoidingViewProps({
  keyboardVerticalOffset,
  style,
}: {
  keyboardVerticalOffset?: number
  style?: StyleProp<ViewStyle>
} = {}): KeyboardAvoidingViewProps {
  const offset = Number(keyboardVerticalOffset ?? 0)
  return {behavior: 'height', keyboardVerticalOffset: Number.isFinite(offset) ? offset : 0, style}
}

/** Three tries, because the keyboard takes its time to come up. */
export function scrollFocusedInputIntoView(
  scrollRef: RefObject<ScrollView | null>,
  _event?: unknown,
  options: ScrollOptions = {},
): void {
  const scrollView = scrollRef.current
  if (!scrollView) return
  for (const delay of [120, 400, 700]) setTimeout(() => scrollToInput(scrollView, options), delay)
}

/** The listener gets the height that the on-screen keyboard covers, and 0 when it goes. */
export function subscribeKeyboardBottomInset(listener: (inset: number) => void): () => void {
  if (typeof listener !== 'function') return () => {}
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', event =>
      listener(Math.max(0, Number(event?.endCoordinates?.height) || 0)),
    ),
    Keyboard.addListener('keyboardDidHide', () => listener(0)),
  ]
  return () => {
    for (const subscription of subscriptions) subscription.remove()
  }
}

function scrollToInput(scrollView: ScrollView, {animated, topOffset, inputRef, scrollYRef}: ScrollOptions) {
  const isAnimated = animated !== false
  const margin = Number.isFinite(topOffset) ? Number(topOffset) : 40
  const input = inputRef?.current
  const frame = scrollView as unknown as Measurable
  const scrollToEnd = () => attempt(() => scrollView.scrollToEnd({animated: isAnimated}))
  if (!input?.measureInWindow || !frame.measureInWindow) return scrollToEnd()

  attempt(
    () =>
      input.measureInWindow?.((_x, inputTop) =>
        attempt(
          () =>
            frame.measureInWindow?.((_left, top, _width, height) => {
              if (!(height > 0)) return scrollToEnd()
              const distance = inputTop - (top + margin)
              if (!Number.isFinite(distance) || Math.abs(distance) < 8) return
              const y = Math.max(0, (Number(scrollYRef?.current) || 0) + distance)
              attempt(() => scrollView.scrollTo({y, animated: isAnimated}))
            }),
          scrollToEnd,
        ),
      ),
    scrollToEnd,
  )
}

/** A screen that closes meanwhile takes its views with it. */
function attempt(action: () => void, otherwise?: () => void) {
  try {
    action()
  } catch {
    otherwise?.()
  }
}
