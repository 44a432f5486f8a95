/*
 * Tests the pure helpers behind the notice form: reading typed dates, working out an expiry,
 * wording a status and choosing an image address. Most cases are tables of input and expected
 * result.
 */
import {
  buildLocalIsoDatetime,
  clientVisibilityHint,
  expiryFieldsFromDurationPreset,
  scheduleStatusLabel,
} from './notificationForm'
import {
  notificationImageFieldLabel,
  pickNotificationImageUrl,
  resolveNotificationImageUri,
} from './notificationImage'

// Single digits are padded and a blank time means midnight, but a time that is there and can't be
// read gives null, as does a day that its month doesn't have.
test.each([
  ['2026-05-21', '18:30', '2026-05-21T18:30:00'],
  [' 2026-05-21 ', ' 9:05 ', '2026-05-21T09:05:00'],
  ['2026-05-21', '', '2026-05-21T00:00:00'],
  ['2026-05-21', '6pm', null],
  ['2026-05-21', '25:00', null],
  ['', '18:30', null],
  ['2026-5-3', '18:30', '2026-05-03T18:30:00'],
  ['21/05/2026', '18:30', null],
  ['2026-02-31', '18:30', null],
])('%p at %p is %p', (date, time, text) => expect(buildLocalIsoDatetime(date, time)).toBe(text))

const durations: [string, Parameters<typeof expiryFieldsFromDurationPreset>, object][] = [
  ['a week from now', ['7'], {expiresEnabled: true, expiresDate: '2026-02-04', expiresTime: '10:15'}],
  [
    'a week from its publication',
    ['7', true, '2026-02-10', '08:00'],
    {expiresEnabled: true, expiresDate: '2026-02-17', expiresTime: '08:00'},
  ],
  ['no end', ['none'], {expiresEnabled: false, expiresDate: '', expiresTime: ''}],
  ['no end for odd numbers of days', ['-1'], {expiresEnabled: false, expiresDate: '', expiresTime: ''}],
  ['an end to be typed', ['custom'], {expiresEnabled: true}],
]

test.each(durations)('a notice with %s', (_, preset, fields) => {
  // The clock is set in local time, as the helper reads it, so the result is the same in any time
  // zone. Month 0 is January: the 28th plus 7 days is 4 February.
  jest.useFakeTimers({now: new Date(2026, 0, 28, 10, 15)})
  expect(expiryFieldsFromDurationPreset(...preset)).toEqual(fields)
})

test('the states of a notice in words', () => {
  expect(scheduleStatusLabel('SCHEDULED')).toBe('Programado')
  expect(scheduleStatusLabel('')).toBe('Activo')
  expect(clientVisibilityHint({scheduleStatus: 'Expired'})).toBe('Ya no se muestra a clientes (caducó)')
  expect(clientVisibilityHint({})).toBe('Visible en la app TV ahora')
})

test('an inline image is taken whole or not at all', () => {
  // `padEnd` counts the prefix too, so this text is exactly at the limit and one more character is
  // over it.
  const image = 'data:image/png;base64,'.padEnd(900_000, 'A')
  expect(pickNotificationImageUrl(image)).toBe(image)
  expect(pickNotificationImageUrl(`${image}A`)).toBe('')
  // A plain address is cut to 2048 characters, whereas an inline image over its limit is dropped
  // whole.
  expect(pickNotificationImageUrl('h'.repeat(3000))).toHaveLength(2048)
  expect(notificationImageFieldLabel(image)).toBe('Imagen cargada desde archivo')
  // Beyond 72 characters the label keeps 69 and adds an ellipsis.
  expect(notificationImageFieldLabel('h'.repeat(80))).toBe(`${'h'.repeat(69)}…`)
})

// The base address ends in a slash and the path starts with one; the result must have just one
// between them.
test.each([
  ['//cdn.example/x.png', 'https://cdn.example/x.png'],
  ['/uploads/x.png', 'http://api.example/uploads/x.png'],
  ['uploads/x.png', 'uploads/x.png'],
  [' HTTP://a/x.png ', 'HTTP://a/x.png'],
  [null, ''],
])('the image %p is loaded from %p', (value, uri) =>
  expect(resolveNotificationImageUri(value, 'http://api.example/')).toBe(uri),
)
