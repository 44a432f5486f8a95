import type {HardwareKeys} from './hardwareKeys.types'
import {isTextField} from './isTextField'
import {moveWebTvSpatialFocus} from './tvFocus'
import type {TvFocusDirection} from './tvFocus.types'

const directions: Record<string, TvFocusDirection> = {
  ArrowUp: 'up',
  ArrowDown: 'down',
  ArrowLeft: 'left',
  ArrowRight: 'right',
}

export const stopRepeatedPresses: HardwareKeys['stopRepeatedPresses'] = () => {
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.repeat && event.key === 'Enter' && !isTextField(event.target)) event.preventDefault()
  }
  window.addEventListener('keydown', onKeyDown, true)
}

export const listenToHardwareKeys: HardwareKeys['listenToHardwareKeys'] = (handler, nameWebKey) => {
  const onKey = (event: KeyboardEvent) => {
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return
    const direction = directions[event.key]
    const isPress = event.type === 'keydown'
    const eventType = nameWebKey(event)
    if (isTextField(event.target) && isPress) {
      const field = event.target as HTMLInputElement
      // Another listener may have left the field already; the event still names it.
      if (!direction || event.defaultPrevented) return
      if (isLeavingField(field, direction) && moveWebTvSpatialFocus(direction)) take(event)
      return
    }

    if (!eventType) return
    const isUsed = handler({eventType, eventKeyAction: isPress ? 0 : 1, isRepeat: event.repeat})
    if (!isPress) return
    if (!isUsed && direction) moveWebTvSpatialFocus(direction)
    // An arrow would also scroll the page, and a used key would also press the focused button.
    if (isUsed || direction) take(event)
  }
  // Before the page's own controls, which would press at the same key again.
  window.addEventListener('keydown', onKey, true)
  window.addEventListener('keyup', onKey, true)
  return () => {
    window.removeEventListener('keydown', onKey, true)
    window.removeEventListener('keyup', onKey, true)
  }
}

function take(event: KeyboardEvent) {
  event.preventDefault()
  event.stopPropagation()
}

/** Arrows move within the text until its end; up and down do so only in a field of several lines. */
function isLeavingField(field: HTMLInputElement, direction: TvFocusDirection) {
  const tag = field.tagName.toLowerCase()
  if (tag === 'select' || field.isContentEditable) return false
  const isBack = direction === 'left' || direction === 'up'
  if (tag === 'input' && (direction === 'up' || direction === 'down')) return true
  const {selectionStart, selectionEnd, value} = field
  return selectionStart === selectionEnd && selectionStart === (isBack ? 0 : value.length)
}
