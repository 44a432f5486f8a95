import {requestTvFocus} from '../platform/tvFocus'

/** Moves the focus to a control's view. Answers whether a request went out. */
export function focusTvHost(target: unknown): boolean {
  return requestTvFocus(target)
}

/**
 * Tries again and again, because a control that was just drawn may not take the focus yet. A function is asked for
 * its control at each try. Answers the function that ends the tries.
 */
export function scheduleFocusTvHost(target: unknown, delaysMs: number[] = [80, 200]): () => void {
  const timers = delaysMs.map(delay =>
    setTimeout(() => focusTvHost(typeof target === 'function' ? target() : target), delay),
  )
  return () => {
    for (const timer of timers) clearTimeout(timer)
  }
}
