import type {FocusField} from './focusField.types'
import {isTextField} from './isTextField'

export const focusField: FocusField = (elementId, label) => {
  if (isTextField(document.activeElement)) return
  const inputs = document.getElementById(elementId)?.querySelectorAll<HTMLElement>('input, textarea') ?? []
  const fields = [...inputs].filter(isTextField)
  const named = fields.find(field => field.getAttribute('aria-label') === label)
  ;(named ?? fields[0])?.focus()
}
