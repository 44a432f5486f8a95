import {readUptime} from '../platform/readUptime'

/** Outlives the timers that it spaces: a restarted timer never doubles a run. */
export type Spacing = {isRunning: boolean; startedAt: number}

/** Timers may come some milliseconds early: a run skipped for that would be a whole round late. */
const TOLERANCE_MS = 1000

/** Runs unless one is running or the last one started less than `minGapMs` ago. Failures are left to the next run. */
export async function runSpaced(
  spacing: Spacing,
  minGapMs: number,
  work: () => Promise<void>,
): Promise<void> {
  if (spacing.isRunning || readUptime() - spacing.startedAt < minGapMs - TOLERANCE_MS) return
  spacing.isRunning = true
  spacing.startedAt = readUptime()
  try {
    await work()
  } catch {
  } finally {
    spacing.isRunning = false
  }
}
