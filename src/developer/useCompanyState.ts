import {useEffect, useRef, useState} from 'react'

type Change<State> = Partial<State> | ((now: State) => Partial<State>)

/**
 * What a page knows of one company. With another one chosen it begins anew, and late answers change nothing there: what
 * must be told all the same asks the third member whether the company is still on screen.
 */
export function useCompanyState<State extends object>(companyKey: string, initial: State) {
  const [held, setHeld] = useState({companyKey, visit: {}, state: initial})
  if (held.companyKey !== companyKey) setHeld({companyKey, visit: {}, state: initial})

  const {visit, state} = held
  const change = (update: Change<State>) =>
    setHeld(now => {
      // Whoever comes back to a company is on another visit.
      if (now.visit !== visit) return now
      const changes = typeof update === 'function' ? update(now.state) : update
      return {...now, state: {...now.state, ...changes}}
    })
  const shown = useRef<object | null>(visit)
  useEffect(() => {
    shown.current = visit
    return () => {
      shown.current = null
    }
  }, [visit])
  return [state, change, () => shown.current === visit] as const
}
