import {useEffect, useState} from 'react'
import {readFirstPictureTime} from '../platform/firstPicture'

export type WelcomeStage = 'visible' | 'fading' | 'gone'

/** Counted from the first drawing, which may be the page's own, except for the fade itself. */
const waits = {untilReady: 45_000, minimum: 1600, fade: 720}
export const WELCOME_FADE_MS = waits.fade

/** Lies over the home until it is ready for the first time, then never again. */
export function useWelcomeOverlay(isLoading: boolean, isCompanyAwaited = false): WelcomeStage {
  const [startedAt] = useState(() => readFirstPictureTime() ?? performance.now())
  const [stage, setStage] = useState<WelcomeStage>('visible')
  // Behind it there is nothing yet, however long that takes.
  const wait =
    isCompanyAwaited || stage === 'gone'
      ? null
      : stage === 'fading'
        ? 'fade'
        : isLoading
          ? 'untilReady'
          : 'minimum'

  useEffect(() => {
    if (!wait) return
    const elapsedMs = wait === 'fade' ? 0 : performance.now() - startedAt
    const next = wait === 'fade' ? 'gone' : 'fading'
    const timer = setTimeout(() => setStage(next), Math.max(0, waits[wait] - elapsedMs))
    return () => clearTimeout(timer)
  }, [wait, startedAt])
  return stage
}
