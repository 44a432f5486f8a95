/*
 * Writes customers as CSV text for one access mode. A single table of columns gives both the
 * header and the cells, so the two can't get out of step.
 */
import type {CompanyAccessMode} from './companyAccessMode'
import {customerPlanDisplay} from './customerPlanDisplay'
import type {CustomerRecord} from './customerRecords'
import {DEFAULT_ALLOWED_SCREENS} from './screenLimits'

/**
 * A column without a mode is written in both modes.
 */
type Column = {name: string; read: (row: CustomerRecord) => unknown; mode?: CompanyAccessMode}

/** No password is ever known here. The import reads most of these columns again. */
const columns: readonly Column[] = [
  {name: 'fullName', read: row => row.fullName},
  {name: 'email', read: row => row.email},
  {name: 'phone', read: row => row.phone},
  {name: 'documentNumber', read: row => row.documentNumber},
  {name: 'allowedScreens', read: row => row.allowedScreens || DEFAULT_ALLOWED_SCREENS},
  {name: 'status', read: row => row.status || 'active'},
  {name: 'plan', read: row => row.plan || row.serviceTier},
  {name: 'services', read: customerPlanDisplay},
  {name: 'ip', read: () => '', mode: 'whitelist'},
  {name: 'username', read: row => row.username, mode: 'login'},
  {name: 'password', read: () => '', mode: 'login'},
  {name: 'note', read: row => row.note},
]

export function writeCustomersCsv(rows: readonly CustomerRecord[], mode: CompanyAccessMode): string {
  const shown = columns.filter(column => !column.mode || column.mode === mode)
  // Null and undefined become an empty cell, while 0 stays "0".
  const lines = rows.map(row => shown.map(({read}) => quote(String(read(row) ?? ''))).join(','))
  return [shown.map(({name}) => name).join(','), ...lines].join('\n')
}

/**
 * A cell with a comma, a quote or a line end is wrapped and its quotes doubled: 12" TV becomes
 * "12"" TV".
 */
const quote = (cell: string) => (/[",\n]/.test(cell) ? `"${cell.replaceAll('"', '""')}"` : cell)
