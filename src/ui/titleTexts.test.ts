import {extractYearFromTitle} from './extractYearFromTitle'
import {getTitleInitials} from './getTitleInitials'

test.each([
  ['Canal 13 HD', 'CH'],
  ['ñandú tv', 'ÑT'],
  ['13 · 24', 'TV'],
  ['', 'TV'],
  ['Uno', 'U'],
])('%p is drawn as %s', (title, initials) => expect(getTitleInitials(title)).toBe(initials))

test.each([
  ['2012 (2009)', '2009'],
  ['Algo (1234)', '1234'],
  ['Metropolis 1927', ''],
  ['Blade 2049 Runner', '2049'],
  ['Canal2020', ''],
  [undefined, ''],
])('%p is from %p', (title, year) => expect(extractYearFromTitle(title)).toBe(year))

test.each([
  ['Metropolis 1927', '1927'],
  ['1917 (2019)', '2019'],
  ['Cine 1895', ''],
])('where the oldest films count, %p is from %p', (title, year) =>
  expect(extractYearFromTitle(title, 1900)).toBe(year),
)
