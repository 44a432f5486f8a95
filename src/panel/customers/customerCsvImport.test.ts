/*
 * Checks that exported customers survive being parsed again, that the parser copes with untidy
 * files, and that the import limits how many registrations run at once while counting failures.
 * Registration is replaced by a function that records its calls.
 */
import {writeCustomersCsv} from './customerCsvExport'
import {importCustomerCsvRows, parseCustomerCsvText} from './customerCsvImport'
import type {CustomerRecord} from './customerRecords'

test('what the registry exports is read again as it was, a note of two lines too', () => {
  // The comma in the name forces a quoted cell.
  const known = {fullName: 'Robles, Ana', documentNumber: '123', username: 'ana', allowedScreens: 6}
  const notes = [
    'Paga en efectivo, pide "factura"\n\ny llama antes',
    'Pantalla de 12"',
    '"Torre" Norte',
    null,
  ]
  const records = notes.map((note, id) => ({...known, id, note, status: 'Suspendido'}) as CustomerRecord)
  // The byte order mark lands in the first title, and trimming must remove it or fullName wouldn't
  // be found.
  const rows = parseCustomerCsvText(`\uFEFF${writeCustomersCsv(records, 'login')}`)
  expect(rows).toEqual(
    notes.map((note, index) => ({
      ...known,
      line: index + 2,
      allowedScreens: '6',
      note: note ?? '',
      status: 'Suspendido',
      ...{email: '', phone: '', loginPassword: '', whitelistIp: ''},
    })),
  )
})

// Only the first row is compared, and its fullName must be Ana in each case. With two titles for
// one field, fullName wins although nombre stands further left.
test.each([
  ['Spanish titles in any case', 'NOMBRE,Cedula,Clave\nAna,7,demo', {username: '7', loginPassword: 'demo'}],
  ['the preferred of two titles', 'nombre,fullName\nBeto,Ana', {}],
  ['a title with an accent that nobody asked for', 'name,Teléfono\nAna,600', {phone: ''}],
  ['a short password', 'name,pass\nAna,abc', {loginPassword: ''}],
  [
    'blank lines and ends of lines from Windows',
    '\r\n name , note \r\n\r\n Ana , a \r\n',
    {note: 'a', line: 2},
  ],
  ['a row of empty cells', 'name,note\n,\nAna', {line: 3, allowedScreens: '3', status: 'active'}],
  ['a quote within a cell', 'name,note,phone\nAna,12" y 15",600', {note: '12" y 15"', phone: '600'}],
  ['a quote that nothing closes', 'name,note,phone\nAna,"Norte,600\nBeto,,', {note: '"Norte', phone: '600'}],
])('%s', (_, text, values) => {
  expect(parseCustomerCsvText(text)[0]).toMatchObject({fullName: 'Ana', ...values})
})

// A lone carriage return doesn't end a row, so the second text is a header only. In the third,
// rows of commas count as data but hold no values, hence the other message.
test.each([
  [undefined, 'El archivo CSV debe tener encabezado y al menos una fila de datos.'],
  ['name,note\rAna,a\n\n', 'El archivo CSV debe tener encabezado y al menos una fila de datos.'],
  ['name,note\n,\n"",', 'No se encontraron filas válidas en el CSV.'],
])('the file %j is refused', (text, message) => expect(() => parseCustomerCsvText(text)).toThrow(message))

test('a few customers are registered at a time; those who fail are counted, and the first thirty told', async () => {
  // Forty rows are refused as taken and ten, u40 to u49, succeed. With the two incomplete rows put
  // before them that makes 52, of which 42 fail.
  const lines = Array.from({length: 50}, (_, index) => (index < 40 ? `Ana ${index},taken` : `Beto,u${index}`))
  const rows = parseCustomerCsvText(`name,username\n,solo\nSin Usuario\n${lines.join('\n')}`)
  let running = 0
  let most = 0
  const made: unknown[] = []
  const told: unknown[] = []
  const result = await importCustomerCsvRows(rows, {
    companyAuthMode: 'login',
    addRecordFromValues: async values => {
      most = Math.max(most, ++running)
      // Yielding here lets the other workers start before the count drops; without it the peak
      // would be 1.
      await Promise.resolve()
      running--
      if (values.username === 'taken') throw new Error('ya está registrado')
      made.push(values.username)
    },
    onProgress: ({done, total, ok, fail}) => told.push([done, total, ok, fail]),
  })
  // No concurrency is passed, so this is the default.
  expect(most).toBe(6)
  expect(made).toEqual(Array.from({length: 10}, (_, index) => `u${index + 40}`))
  expect(result).toMatchObject({ok: 10, fail: 42, total: 52})
  expect(result.errors).toHaveLength(30)
  expect(result.errors.slice(0, 3)).toEqual([
    'Línea 2: falta nombre (fullName/nombre)',
    'Línea 3: falta usuario TV',
    'Línea 4: ya está registrado',
  ])
  // Progress is told once per row, failed ones included.
  expect(told).toHaveLength(52)
  expect(told.at(-1)).toEqual([52, 52, 10, 42])
})
