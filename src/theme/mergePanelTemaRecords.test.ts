/*
 * Checks which side wins, field by field, when the server's theme is merged with the panel's
 * stored copy.
 */
import {mergePanelTemaRecords} from './mergePanelTemaRecords'

const saved = '2026-05-01T10:00:00Z'
const later = '2026-05-02T10:00:00Z'

// The stored copy always carries the `saved` time, so equal times let it fill blanks and only
// `later` makes the server newer.
test.each([
  ['a cleared field stays cleared', {logoUrl: null, updatedAt: saved}, {logoUrl: null}],
  ['a field that the server does not answer comes from the copy', {updatedAt: saved}, {logoUrl: 'old'}],
  ['so does a blank one', {logoUrl: ' ', updatedAt: saved}, {logoUrl: 'old'}],
  ['but not once the server is newer', {logoUrl: '', updatedAt: later}, {logoUrl: ''}],
])('%s', (_, server, merged) =>
  expect(mergePanelTemaRecords(server, {logoUrl: 'old', updatedAt: saved})).toMatchObject(merged),
)

test('cleared blocks do not return through the decoded fields of the copy', () => {
  const stored = {playerUiJson: '{"stageBg":"#123"}', playerUi: {stageBg: '#123'}, splashText: 'Hola'}
  const server = {playerUiJson: null, splashThemeJson: null}
  // `toEqual` also proves that `playerUi` and `splashText` are gone, which `toMatchObject` would
  // let pass.
  expect(mergePanelTemaRecords(server, stored)).toEqual(server)
})

test('one side alone is taken as it is', () => {
  const theme = {appName: 'A'}
  expect(mergePanelTemaRecords(null, theme)).toBe(theme)
  expect(mergePanelTemaRecords(theme, null)).toBe(theme)
  expect(mergePanelTemaRecords(null, undefined)).toBeNull()
})
