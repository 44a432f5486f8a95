/*
 * Makes up a repeatable viewing history: everything but the times follows from the running number,
 * without chance. The loop walks back from ten minutes ago over thirty days, taking kinds and
 * users in turn.
 */
import {filmDurationSec} from '../source/clips'
import type {SampleEntry} from '../source/sampleList.types'
import type {Play} from './company.types'

const dayMs = 86_400_000

/** A month of viewing. The first entries of each kind are the most watched. */
export function makePlays(entries: SampleEntry[], users: (string | null)[], origin: string): Play[] {
  const ofKind = (kind: string) => entries.filter(entry => entry.kind === kind).slice(0, 12)
  // Live stands twice, so it gets two of every five turns.
  const kinds = [ofKind('live'), ofKind('live'), ofKind('movie'), ofKind('series'), ofKind('radio')]
  const now = Date.now()
  const plays: Play[] = []

  for (let number = 0; number < 360; number++) {
    const choice = kinds[number % kinds.length]
    // Squaring favours low positions. With twelve entries, number 1 gives 49 / 3600 × 12, position
    // 0, and number 8 gives 3136 / 3600 × 12, position 10. An empty kind gives undefined and its
    // turn is skipped.
    const entry: SampleEntry | undefined =
      choice[Math.floor((((number * 7) % 60) ** 2 / 3600) * choice.length)]
    if (!entry) continue
    // Moves to the next user after a full round of the five kinds.
    const user = Math.floor(number / kinds.length) % users.length
    const onDemand = entry.kind === 'movie' || entry.kind === 'series'
    plays.push({
      tunedIn: !onDemand,
      deviceId: `muestra-${user + 1}`,
      usuarioCi: users[user],
      contentKind: entry.kind,
      title: entry.name,
      streamKey: origin + entry.path,
      atMs: now - (number / 360) * 30 * dayMs - 600_000,
      seconds: onDemand ? 120 + ((number * 53) % 460) : 300 + ((number * 97) % 3000),
      durationSec: onDemand ? filmDurationSec : null,
    })
  }
  // The loop made the newest first; callers get the oldest first.
  return plays.reverse()
}
