import {useState} from 'react'

/** Whether a control has the focus. Browsers take it from one that is switched off, and send no blur. */
export function useFocusMark(disabled: boolean) {
  const [hasFocus, setHasFocus] = useState(false)
  if (disabled && hasFocus) setHasFocus(false)
  return [hasFocus && !disabled, setHasFocus] as const
}
