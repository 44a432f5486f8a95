import type {ListenToDeskKeys} from './deskKeys.types'
import {isTextField} from './isTextField'

export const listenToDeskKeys: ListenToDeskKeys = handler => {
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return
    if (isTextField(event.target) || document.querySelector('[aria-modal="true"]')) return
    const isOnControl =
      event.target instanceof Element && !!event.target.closest('button, a, [role="button"]')
    if (!handler(event, isOnControl)) return
    event.preventDefault()
    event.stopPropagation()
  }
  // Buttons keep some keys to themselves, so this asks before them.
  window.addEventListener('keydown', onKeyDown, true)
  return () => window.removeEventListener('keydown', onKeyDown, true)
}
