import {stored} from '../platform/stores.fake'
import {isNewCatalogDue} from './isNewCatalogDue'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))

beforeEach(() => {
  stored.clear()
  jest.useFakeTimers({now: Date.parse('2026-05-02T12:00:00Z')})
})
afterEach(() => jest.useRealTimers())

const monday = '2026-05-01T08:00:00.000Z'
const tuesday = '2026-05-02T08:00:00.000Z'
const home = (updatedAt?: string, catalogSavedAt = Date.now()) => ({
  companyKey: 'brumal__t1',
  homeTheme: {updatedAt},
  catalogSavedAt,
})

test.each([
  ['nothing was changed since', home(monday), monday, false],
  [
    'something was, whatever the device takes for the time',
    home(monday, Date.parse('2031-01-01')),
    tuesday,
    true,
  ],
  ['a catalog without a time came after the last change', home(undefined), tuesday, false],
  ['or before it', home(undefined, Date.parse(monday)), tuesday, true],
  [
    'or before one told in milliseconds',
    home(undefined, Date.parse(monday)),
    String(Date.parse(tuesday)),
    true,
  ],
  ['the backend tells no time', home(monday), null, false],
])('%s', (_, data, updatedAt, expected) => expect(isNewCatalogDue(data, updatedAt)).toBe(expected))

test('a company that changes all day is followed once an hour', () => {
  const answers = [0, 30, 45].map(minutes => {
    jest.advanceTimersByTime(minutes * 60_000)
    return isNewCatalogDue(home(monday), tuesday)
  })
  expect(answers).toEqual([true, false, true])
  expect(isNewCatalogDue({...home(monday), companyKey: 'nubera__t1'}, tuesday)).toBe(true)
})
