import {
  ensureEmbeddedLogoPng,
  panelLogoEmbeddedHint,
  panelLogoTextInputValue,
  preferPanelLogoUrl,
  preparePanelLogoForSave,
} from './panelLogo'

const mockEmbed = jest.fn(
  async (longestSide: number, format: string) => `data:image/${format};${longestSide}`,
)
const mockOpen = jest.fn(async (_url: string) => ({embed: mockEmbed, close: () => {}}))
jest.mock('../../platform/openPicture', () => ({openPicture: (url: string) => mockOpen(url)}))

const jpeg = 'data:image/jpeg;base64,AAAA'

test.each([
  ['a web address is trimmed', ' https://a.b/c.jpg ', undefined, 'https://a.b/c.jpg'],
  ['blanks remove the logo', '  ', undefined, null],
  ['an embedded picture is drawn anew', ` ${jpeg}`, undefined, 'data:image/png;320'],
  ['never too small to be read', jpeg, 50, 'data:image/png;120'],
])('%s', async (_, url, side, saved) => expect(await preparePanelLogoForSave(url, side)).toBe(saved))

test('a picture that cannot be drawn stays as it is, and a PNG needs no drawing', async () => {
  mockOpen.mockRejectedValueOnce(new Error('broken'))
  expect(await preparePanelLogoForSave(jpeg)).toBe(jpeg)
  expect(await ensureEmbeddedLogoPng('data:image/png;AA')).toBe('data:image/png;AA')
})

test('a text field shows addresses and describes embedded pictures', () => {
  const embedded = ` DATA:image/PNG;${'A'.repeat(2033)}`
  expect([embedded, ' https://a.b '].map(panelLogoTextInputValue)).toEqual(['', 'https://a.b'])
  expect(panelLogoEmbeddedHint(embedded)).toContain('(~2 KB)')
  expect(panelLogoEmbeddedHint('https://a.b')).toBe('')
})

test.each([
  ['', jpeg, jpeg],
  [jpeg, 'data:image/png;A', 'data:image/png;A'],
  ['data:image/png;A', jpeg, 'data:image/png;A'],
  ['data:image/png;A', 'data:image/png;AB', 'data:image/png;AB'],
  ['https://a.b', '', 'https://a.b'],
])('of %s and %s the better logo is %s', (now, other, better) =>
  expect(preferPanelLogoUrl(now, other)).toBe(better),
)
