/*
 * Runs the check over a table whose rows vary the catalog's own time, the device's save time, the
 * backend's last change and the hours since the last renewal.
 */
import {isNewCatalogDue} from './isNewCatalogDue'

const monday = '2026-05-04T08:00:00.000Z'
const tuesday = '2026-05-05T08:00:00.000Z'
const mondayMs = Date.parse(monday)
const tuesdayMs = Date.parse(tuesday)
/**
 * A date alone is parsed as midnight UTC, so this is 16 hours after Tuesday's time.
 */
const wednesdayMs = Date.parse('2026-05-06')

test.each([
  ['nothing was changed since', monday, mondayMs, monday, 100, false],
  ['something was, whatever the device takes for the time', monday, wednesdayMs, tuesday, 100, true],
  ['something was, and a new catalog came half an hour ago', monday, mondayMs, tuesday, 0.5, false],
  ['the clock was put back since that one came', monday, mondayMs, tuesday, -100, true],
  ['a catalog without a time came after the last change', undefined, wednesdayMs, tuesday, 100, false],
  ['it came before', undefined, mondayMs, tuesday, 100, true],
  ['it came before one that is told in milliseconds', undefined, mondayMs, String(tuesdayMs), 100, true],
  ['the backend tells no time', monday, mondayMs, null, 100, false],
])('%s', (_, catalogTime, catalogSavedAt, updatedAt, hoursSinceLast, expected) => {
  const home = {homeTheme: {updatedAt: catalogTime}, catalogSavedAt}
  // Half an hour becomes 1,800,000 ms, under the one-hour limit, hence false; -100 hours gets past
  // it because only the distance counts.
  expect(isNewCatalogDue(home, updatedAt, hoursSinceLast * 3_600_000)).toBe(expected)
})
