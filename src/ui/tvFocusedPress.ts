import {log} from '../config/log'
import {noteFocus} from './newPageGuard'

type FocusedPress = {press: () => void; token: string}

let focused: FocusedPress | undefined

/** The focused control's press, which the remote's OK runs. */
export function registerTvFocusedPress(press: unknown, token?: string): void {
  if (typeof press !== 'function') return
  focused = {press: press as () => void, token: readToken(token)}
  noteFocus(focused.token)
}

/** Leaves the press of another control, which may have taken the focus meanwhile. */
export function unregisterTvFocusedPress(token?: string): void {
  if (focused?.token !== readToken(token)) return
  focused = undefined
  noteFocus()
}

export const readFocusedControl = () => focused?.token

export function activateTvFocusedPress(): boolean {
  if (!focused) return false
  try {
    focused.press()
    return true
  } catch (error) {
    log.warn('[tovix-frontend][keys]', error)
    return false
  }
}

export function createFocusToken(prefix: string): string {
  return prefix + Math.random().toString(36).slice(2)
}

function readToken(token: unknown) {
  return String(token ?? '') || 'default'
}
