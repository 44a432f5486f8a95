/*
 * Pins the duration's text: fractions are cut off, hours may pass 99, and negative or missing
 * seconds give a dash.
 */
import {formatConnectionDuration} from './liveConnections'

test.each([
  [0, '00:00:00'],
  [3725.9, '01:02:05'],
  [360_000, '100:00:00'],
  [-1, '—'],
  [null, '—'],
])('%s seconds: %s', (seconds, text) => expect(formatConnectionDuration(seconds)).toBe(text))
