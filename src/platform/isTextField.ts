const PRESSED_INPUTS = /^(button|checkbox|color|file|image|radio|range|reset|submit)$/

/** Typing belongs to the field: its keys steer nothing else. */
export function isTextField(target: unknown): boolean {
  const element = target as Partial<HTMLInputElement> | null
  if (!element?.tagName) return false
  const tag = element.tagName.toLowerCase()
  if (tag === 'input') return !PRESSED_INPUTS.test(element.type ?? '')
  return tag === 'textarea' || tag === 'select' || element.isContentEditable === true
}
