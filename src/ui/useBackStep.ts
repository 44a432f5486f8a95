import {useEffect, useEffectEvent, useLayoutEffect, useReducer} from 'react'
import {addBackStep} from '../platform/backSteps'
import {pushTvModalBackHandler} from './tvModalBack'

type BackStepOptions = {
  isOpen?: boolean
  /** Else a remote's back key goes to what lies below. */
  takesKey?: boolean
}

/** Closes what is open with the browser's back button, and with the back keys that a browser's modal doesn't know. */
export function useBackStep(close: () => void, {isOpen = true, takesKey = true}: BackStepOptions = {}): void {
  const goBack = useEffectEvent(close)
  // The next step back may come before other effects have run.
  useLayoutEffect(() => (isOpen ? addBackStep(() => goBack()) : undefined), [isOpen])
  const hasKey = isOpen && takesKey
  const [keyPresses, countKeyPress] = useReducer((count: number) => count + 1, 0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a handler serves one press, and what is at work stays open
  useEffect(() => {
    if (!hasKey) return
    return pushTvModalBackHandler(() => {
      goBack()
      countKeyPress()
    })
  }, [hasKey, keyPresses])
}
