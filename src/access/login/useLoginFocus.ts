import {useEffect, useEffectEvent, useRef} from 'react'
import {requestTvFocus} from '../../platform/tvFocus'
import type {LoginFieldKey} from './loginLayout.types'

type LoginFocusKey = LoginFieldKey | 'remember' | 'submit' | 'help'

type LoginFocusInput = {
  isTv: boolean
  isHelpOpen: boolean
  keyboardHeight: number
  canSubmit: boolean
  loading: boolean
}

/**
 * On a television something must have the focus. The on-screen keyboard and the help take it away: the control that
 * had it gets it back.
 */
export function useLoginFocus(input: LoginFocusInput) {
  const {isTv, isHelpOpen, keyboardHeight, canSubmit, loading} = input
  const hosts = useRef<Partial<Record<LoginFocusKey, unknown>>>({})
  const last = useRef<LoginFocusKey>('user')
  const current = useRef<LoginFocusKey>(undefined)

  const restore = useEffectEvent(() => {
    if (current.current) return
    const order: LoginFocusKey[] = [last.current, 'user', 'pass', 'submit', 'help']
    const next = order.find(key => hosts.current[key] && (key !== 'submit' || canSubmit))
    if (next) requestTvFocus(hosts.current[next])
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these may have taken the focus away
  useEffect(() => {
    // A browser's button that is switched off loses the focus without a word.
    if (isHelpOpen) current.current = undefined
    if (!isTv || isHelpOpen || current.current) return
    const timer = setTimeout(() => restore(), 80)
    return () => clearTimeout(timer)
  }, [isTv, isHelpOpen, keyboardHeight, canSubmit, loading])

  const onFocus = (key: LoginFocusKey) => {
    last.current = key
    current.current = key
  }
  const onBlur = (key: LoginFocusKey) => {
    if (current.current === key) current.current = undefined
  }
  const hold = (key: LoginFocusKey, host: unknown) => {
    hosts.current[key] = host
  }
  return {
    onFocus,
    onBlur,
    hold,
    /** What a focusable control needs for it. */
    follow: (key: LoginFocusKey) => ({
      hostRef: (host: unknown) => hold(key, host),
      onFocus: () => onFocus(key),
      onBlur: () => onBlur(key),
    }),
  }
}
