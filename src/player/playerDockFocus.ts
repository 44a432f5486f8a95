/*
 * Holds the dock's buttons in named scopes and turns them into maps of next-focus targets. Changes
 * to the buttons, their order or the exits are written to the scope at once, but the map is
 * rebuilt only when a timer fires. Listeners then get it if it differs from the last one. Callers
 * that give the same name share one scope until it is released.
 */
import type {View} from 'react-native'
import {log} from '../config/log'
import type {TvFocusTarget} from '../platform/tvFocus.types'
import {focusTvHost} from '../ui/focusTvHost'

/**
 * Counted from the last change, since each new one restarts the timer.
 */
const REWIRE_DELAY_MS = 80

export type DockNavTargets = {
  left?: TvFocusTarget
  right?: TvFocusTarget
  up?: TvFocusTarget
  down?: TvFocusTarget
}
/** Each button's neighbours, by its key. */
export type DockNavMap = Record<string, DockNavTargets>

type Listener = (map: DockNavMap) => void

type DockFocusScope = {
  /**
   * Only the buttons registered now; the order may name keys that are not here.
   */
  nodes: Map<string, View>
  order: string[]
  up: TvFocusTarget
  down: TvFocusTarget
  timer?: ReturnType<typeof setTimeout>
  listeners: Set<Listener>
  /**
   * Null until a first map with at least one button has been sent.
   */
  lastNav: DockNavMap | null
}

const scopes = new Map<string, DockFocusScope>()

/** The dock's buttons as one row: left and right walk it and wrap at its ends, up and down leave it. */
export function createPlayerDockFocus(scopeName?: string) {
  const name = scopeName || 'default'
  const scope: DockFocusScope = scopes.get(name) ?? {
    nodes: new Map(),
    order: [],
    up: null,
    down: null,
    listeners: new Set(),
    lastNav: null,
  }
  scopes.set(name, scope)

  const scheduleRewire = () => {
    clearTimeout(scope.timer)
    // A forgotten scope has nobody left to tell.
    if (scopes.get(name) === scope) scope.timer = setTimeout(() => rewire(scope), REWIRE_DELAY_MS)
  }
  const setExit = (side: 'up' | 'down') => (target?: TvFocusTarget) => {
    const next = target || null
    // An exit that stays the same starts no timer. The other setters do, and leave it to the
    // comparison in rewire.
    if (scope[side] === next) return
    scope[side] = next
    scheduleRewire()
  }

  return {
    // Meant as a ref callback. Each call returns a new function, so React may detach and attach
    // the same host on a render; the delay merges the two into one rewire.
    register: (key: string) => (host: View | null) => {
      if (host) scope.nodes.set(key, host)
      else scope.nodes.delete(key)
      scheduleRewire()
    },
    setUp: setExit('up'),
    setDown: setExit('down'),
    setOrder: (keys: string[]) => {
      // Copied, so later changes to the caller's array do not reorder the row unnoticed.
      scope.order = Array.isArray(keys) ? [...keys] : []
      scheduleRewire()
    },
    subscribe: (listener: Listener) => {
      if (typeof listener !== 'function') return () => {}
      scope.listeners.add(listener)
      // Runs before subscribe returns, so the listener cannot yet use its own unsubscribe function
      // here.
      if (scope.lastNav) listener(scope.lastNav)
      return () => void scope.listeners.delete(listener)
    },
    focusKey: (key: string) => focusTvHost(scope.nodes.get(key)),
    has: (key: string) => scope.nodes.has(key),
    getHost: (key: string) => scope.nodes.get(key),
  }
}

export type PlayerDockFocus = ReturnType<typeof createPlayerDockFocus>

export function releasePlayerDockFocus(scopeName?: string): void {
  const name = scopeName || 'default'
  // Without this, a pending rewire would still reach the old scope's listeners, which its timer
  // keeps alive.
  clearTimeout(scopes.get(name)?.timer)
  scopes.delete(name)
}

function rewire(scope: DockFocusScope) {
  const map = buildNavMap(scope)
  // An empty row is not sent either: listeners keep the last map they were given.
  if (!Object.keys(map).length || isSameNav(scope.lastNav, map)) return
  scope.lastNav = map
  for (const listener of scope.listeners) {
    // A listener that throws is logged, and the ones after it still hear of the map.
    try {
      listener(map)
    } catch (error) {
      log.warn('[tovix-frontend][keys]', error)
    }
  }
}

function buildNavMap({nodes, order, up, down}: DockFocusScope): DockNavMap {
  const row = order.filter(key => nodes.has(key))
  // The added length makes index -1 valid: in a row of three, (-1 + 3) % 3 = 2 is the last button,
  // and index 3 comes back to 0. A lone button is its own neighbour.
  const at = (index: number) => nodes.get(row[(index + row.length) % row.length])
  const exits = {...(up && {up}), ...(down && {down})}
  return Object.fromEntries(
    row.map((key, index) => [key, {left: at(index - 1), right: at(index + 1), ...exits}]),
  )
}

function isSameNav(old: DockNavMap | null, next: DockNavMap) {
  // With equal key counts, finding each old key in the new map proves that both hold the same
  // keys. Targets are then compared by identity.
  if (!old || Object.keys(old).length !== Object.keys(next).length) return false
  const sides = ['left', 'right', 'up', 'down'] as const
  return Object.keys(old).every(key => next[key] && sides.every(side => old[key][side] === next[key][side]))
}
