import {readUptime} from '../platform/readUptime'

/**
 * One press of OK reaches a control up to three times: through the remote's keys, as a key event of the focused
 * view and, when the key comes up, as the platform's own press. Only the first of them counts.
 */
type Route = 'remote' | 'key' | 'platform'

// A held key's own press comes when it is let go.
const LONGEST_HOLD_MS = 10_000
const RELEASE_LAG_MS = 500

let routes = new Set<Route>()
let activeUntil = 0

export function startSelectPress(route: Route): void {
  routes = new Set([route])
  activeUntil = readUptime() + (route === 'platform' ? 0 : LONGEST_HOLD_MS)
}

export function endSelectPress(): void {
  activeUntil = Math.min(activeUntil, readUptime() + RELEASE_LAG_MS)
}

/** Nobody used the press yet: the routes still to come may. */
export function releaseSelectPress(): void {
  activeUntil = 0
}

/** Starts a new press when the route doesn't belong to the one under way. */
export function isSameSelectPress(route: Route): boolean {
  if (readUptime() < activeUntil && !routes.has(route)) {
    routes.add(route)
    return true
  }
  startSelectPress(route)
  return false
}
