import {log} from '../config/log'
import type {HardwareKeyEvent} from '../platform/hardwareKeys.types'
import type {TvPlayerAction} from './remoteKeys'

/** Answers exactly true when it used the key. */
export type TvKeyHook = (action: TvPlayerAction, event?: HardwareKeyEvent) => unknown
type TvDpadHook = (key: string, event?: HardwareKeyEvent) => void

let hardwareKeyHook: TvKeyHook | undefined
let playerRemoteHook: TvKeyHook | undefined
let dpadHook: TvDpadHook | undefined

/** Each slot holds one hook: the last one set wins, and whoever empties the slot empties it for all. */
export function setTvHardwareKeyHook(hook?: TvKeyHook | null): void {
  hardwareKeyHook = readHook(hook)
}

export function setTvPlayerRemoteHook(hook?: TvKeyHook | null): void {
  playerRemoteHook = readHook(hook)
}

export function setTvDpadHook(hook?: TvDpadHook | null): void {
  dpadHook = readHook(hook)
}

export function runTvHardwareKeyHook(action: TvPlayerAction, event?: HardwareKeyEvent): boolean {
  return runHook(hardwareKeyHook, action, event)
}

export function runTvPlayerRemoteHook(action: TvPlayerAction, event?: HardwareKeyEvent): boolean {
  return !!action && runHook(playerRemoteHook, action, event)
}

export function runTvDpadHook(key: string, event?: HardwareKeyEvent): void {
  try {
    dpadHook?.(key, event)
  } catch (error) {
    log.warn('[tovix-frontend][keys]', error)
  }
}

/** A failing hook must not swallow the key. */
function runHook(hook: TvKeyHook | undefined, action: TvPlayerAction, event?: HardwareKeyEvent) {
  try {
    return hook?.(action, event) === true
  } catch (error) {
    log.warn('[tovix-frontend][keys]', error)
    return false
  }
}

function readHook<Hook>(hook: Hook | null | undefined) {
  return typeof hook === 'function' ? hook : undefined
}
