/** Far from 0, by which callers mean "never": a box that lost its time begins in 1970. */
let uptimeMs = Math.max(Date.now(), 1e12)
let last = readClocks()

/**
 * Measures how long ago something was in this run. `Date.now()` may be set back, and whoever waits by it would wait as
 * long as the jump; `performance.now()` stands still while a device sleeps. Here a clock that is set, back or ahead,
 * counts as time that has passed.
 */
export function readUptime(): number {
  const now = readClocks()
  const wallMs = Math.abs(now.wall - last.wall)
  const awakeMs = now.awake - last.awake
  last = now
  // Set back by less than has passed. Smaller steps are a clock's daily correction.
  uptimeMs += awakeMs > wallMs + 60_000 ? awakeMs : wallMs
  return uptimeMs
}

function readClocks() {
  return {wall: Date.now(), awake: performance.now()}
}
