import {readErrorMessage} from '../../config/readErrorMessage'
import type {CompanyAccessMode} from './companyAccessMode'
import type {CustomerFormValues} from './registerCustomer'
import {DEFAULT_ALLOWED_SCREENS} from './screenLimits'

type CsvField = keyof CustomerFormValues

/** One customer of a file. Every value is text as it was written there. */
export type CustomerCsvRow = Record<CsvField, string> & {
  /** Its place among the rows that aren't blank; the header's is 1. */
  line: number
}

/** The names that a column may have, the preferred one first. */
const columnNames: Record<CsvField, readonly string[]> = {
  fullName: ['fullname', 'nombre', 'name', 'nombre_completo', 'nombrecompleto'],
  email: ['email', 'correo', 'mail'],
  phone: ['phone', 'telefono', 'tel', 'movil'],
  documentNumber: ['documentnumber', 'documento', 'cedula', 'rif', 'ci', 'dni'],
  allowedScreens: ['allowedscreens', 'pantallas', 'screens'],
  username: ['username', 'usuario', 'usuario_ci', 'usuarioci', 'login'],
  loginPassword: ['password', 'clave', 'pass', 'contrasena', 'contraseña'],
  whitelistIp: ['ip', 'whitelistip', 'whitelist'],
  note: ['note', 'nota', 'observacion', 'observación'],
  status: ['status', 'estado'],
}
const SHORTEST_PASSWORD = 4

export function parseCustomerCsvText(text: string | null | undefined): CustomerCsvRow[] {
  const [header, ...lines] = splitCsvRows(text ?? '')
  if (lines.length === 0)
    throw new Error('El archivo CSV debe tener encabezado y al menos una fila de datos.')

  const titles = header.map(title => title.toLowerCase())
  const placeOf = (field: CsvField) =>
    columnNames[field].map(name => titles.indexOf(name)).find(place => place >= 0) ?? -1
  const places = Object.keys(columnNames).map(field => [field, placeOf(field as CsvField)] as const)

  const rows = lines.flatMap((cells, index): CustomerCsvRow[] => {
    if (cells.every(cell => !cell)) return []
    const values = Object.fromEntries(places.map(([field, place]) => [field, cells[place] ?? ''])) as Record<
      CsvField,
      string
    >
    return [
      {
        ...values,
        line: index + 2,
        allowedScreens: values.allowedScreens || String(DEFAULT_ALLOWED_SCREENS),
        username: values.username || values.documentNumber,
        loginPassword: values.loginPassword.length < SHORTEST_PASSWORD ? '' : values.loginPassword,
        status: values.status || 'active',
      },
    ]
  })
  if (rows.length === 0) throw new Error('No se encontraron filas válidas en el CSV.')
  return rows
}

/**
 * A quoted part, the rest of the cell, and what ends it. Only a quote that begins a cell opens a quoted part, and only
 * when another one closes it: a lone quote would swallow all rows after it.
 */
const CELL = /(?:[^\S\n]*"([^"]*(?:""[^"]*)*)"(?!"))?([^,\n]*)(,|\n|$)/y

/** The rows that aren't blank, as trimmed cells. A quoted cell may hold line ends. */
function splitCsvRows(text: string): string[][] {
  const rows: string[][] = []
  let cells: string[] = []
  let isBlank = true
  CELL.lastIndex = 0
  for (let end = ','; end; ) {
    const [, quoted, rest, next] = CELL.exec(text)!
    cells.push(((quoted?.replaceAll('""', '"') ?? '') + rest).trim())
    if (quoted !== undefined || rest.trim() || next === ',') isBlank = false
    if (next !== ',') {
      if (!isBlank) rows.push(cells)
      cells = []
      isBlank = true
    }
    end = next
  }
  return rows
}

export type CustomerCsvImportProgress = {
  /** The place of the row that was handled last. */
  done: number
  total: number
  ok: number
  fail: number
}

export type CustomerCsvImportResult = {ok: number; fail: number; total: number; errors: string[]}

type ImportOptions = {
  /** Throws what is to be told of a customer that wasn't made. */
  addRecordFromValues: (values: CustomerFormValues, companyAuthMode: CompanyAccessMode) => Promise<unknown>
  /** Read just before, once for all rows. */
  companyAuthMode: CompanyAccessMode
  concurrency?: number
  onProgress?: (progress: CustomerCsvImportProgress) => void
}

const MOST_ERRORS = 30

/** Registers a few customers at a time. A row that fails is counted, and the others go on. */
export async function importCustomerCsvRows(
  rows: readonly CustomerCsvRow[],
  {addRecordFromValues, companyAuthMode, concurrency = 6, onProgress}: ImportOptions,
): Promise<CustomerCsvImportResult> {
  const total = rows.length
  const result: CustomerCsvImportResult = {ok: 0, fail: 0, total, errors: []}
  const waiting = rows.entries()

  const work = async () => {
    for (const [index, {line, ...values}] of waiting) {
      try {
        refuseIncomplete(values, companyAuthMode)
        await addRecordFromValues(values, companyAuthMode)
        result.ok++
      } catch (error) {
        result.fail++
        const message = `Línea ${line}: ${readErrorMessage(error, 'error desconocido')}`
        if (result.errors.length < MOST_ERRORS) result.errors.push(message)
      }
      onProgress?.({done: index + 1, total, ok: result.ok, fail: result.fail})
    }
  }
  const workers = Math.max(1, Math.min(concurrency, total))
  await Promise.all(Array.from({length: workers}, work))
  return result
}

function refuseIncomplete(values: Record<CsvField, string>, mode: CompanyAccessMode) {
  if (!values.fullName.trim()) throw new Error('falta nombre (fullName/nombre)')
  if (mode === 'login' && !values.username.trim()) throw new Error('falta usuario TV')
  if (mode === 'whitelist' && !values.whitelistIp.trim()) throw new Error('falta IP (modo whitelist)')
}
