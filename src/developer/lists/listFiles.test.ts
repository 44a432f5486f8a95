/*
 * Pins down the exact text and names that the list exports produce. Saving is replaced by a mock,
 * so each test runs the real writer and then reads what would have been saved.
 */
import {saveTextFile} from '../../platform/saveTextFile'
import {downloadCsvUtf8, downloadExcelXml, slugifyExportFilename} from './listFiles'

// Only isBrowser is overridden; without it downloadBlob could show a notice and never reach the
// mock.
jest.mock('../../platform/device', () => ({...jest.requireActual('../../platform/device'), isBrowser: true}))
jest.mock('../../platform/saveTextFile', () => ({saveTextFile: jest.fn()}))

/**
 * The arguments of the latest save, as name, text and type, or an empty array if there was none.
 */
const readSaved = () => jest.mocked(saveTextFile).mock.lastCall ?? []

// The fourth title has 47 letters and a space: cutting at 48 keeps the underscore made from the
// space, and the suffix brings a second one.
test.each([
  ['Canal Ñandú Televisión', 'Canal_Nandu_Television_urls.csv'],
  ['', 'lista_urls.csv'],
  ['¿¿??', 'lista_urls.csv'],
  [`${'a'.repeat(47)} bcd`, `${'a'.repeat(47)}__urls.csv`],
  ['../x/y', '.._x_y_urls.csv'],
])('a list called "%s" is saved as %s', (title, name) => {
  expect(slugifyExportFilename(title, 'urls.csv')).toBe(name)
})

test('a CSV keeps commas, quotes and line feeds inside their cells, over all slices', async () => {
  await downloadCsvUtf8([['a,b', '"', 'x\ny', 'a\r']], ['Nº'], 'lista')
  expect(readSaved()).toEqual(['lista.csv', '\uFEFFNº\n"a,b","""","x\ny",a\r', 'text/csv;charset=utf-8;'])

  // With slices of 2000, 5001 rows take three, so a separator missing or doubled at a seam would
  // show.
  const rows = Array.from({length: 5001}, (_, index) => [String(index)])
  const shares: number[] = []
  await downloadCsvUtf8(rows, ['Nº'], 'lista.csv', share => shares.push(share))
  expect(readSaved()[1]?.split('\n').slice(1)).toEqual(rows.flat())
  expect(shares.at(-1)).toBe(1)

  // Without rows the header stands alone, with no line feed after it.
  await downloadCsvUtf8([], ['Nº'], 'lista.csv')
  expect(readSaved()[1]).toBe('\uFEFFNº')
})

test('a name with markup or a control character leaves the spreadsheet readable', async () => {
  // The bell and escape characters vanish, markup is escaped, and the apostrophes stay as they
  // are.
  await downloadExcelXml('Canales', ['Nombre'], [['a<b & \u0007"c"\u001b \'d\'']], 'lista.xls')
  const [name, text] = readSaved()
  expect(name).toBe('lista.xls')
  expect(text).toContain(
    '\n<Row><Cell><Data ss:Type="String">a&lt;b &amp; &quot;c&quot; \'d\'</Data></Cell></Row>\n</Table>',
  )
})
