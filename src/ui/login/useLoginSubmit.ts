import {useRef} from 'react'

export type LoginSubmit = (username: string, password: string) => unknown

/** Hands the credentials over once: further presses do nothing while the caller is at work. */
export function useLoginSubmit(onSubmit: LoginSubmit | undefined, isBlocked: boolean) {
  const isInFlight = useRef(false)
  return (username: string, password: string) => {
    const user = username.trim()
    if (isBlocked || isInFlight.current || !onSubmit || !user || !password) return
    isInFlight.current = true
    const end = () => {
      isInFlight.current = false
    }
    try {
      const answer = onSubmit(user, password)
      // The caller tells of failures through the form's error.
      if (answer instanceof Promise) answer.then(end, end)
      else end()
    } catch {
      end()
    }
  }
}
