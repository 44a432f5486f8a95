/*
 * Writes tables as CSV or spreadsheet XML and has them saved, or sends them to be printed. Both
 * text formats share writeRows, which works in slices, reports progress and gives the page a turn
 * in between. Saving and printing happen only in a browser; elsewhere the user gets a notice and
 * the result is false.
 */
import {isBrowser} from '../../platform/device'
import {giveLoopTurn} from '../../platform/giveLoopTurn'
import {printTable} from '../../platform/printTable'
import type {PrintedTable} from '../../platform/printTable.types'
import {saveTextFile} from '../../platform/saveTextFile'
import {appAlert} from '../../ui/appAlert'

/**
 * The share runs from 0 to 1, not to 100.
 */
export type TellProgress = (share: number) => void
type Rows = readonly (readonly string[])[]

/**
 * Rows written between two turns of the event loop: more makes for longer pauses, fewer for more
 * turns.
 */
const SLICE = 2000

/** A file's name from a list's title: no accents, nothing that a file system refuses. */
export function slugifyExportFilename(base: string, suffix: string): string {
  // The order matters. NFD splits 'ú' into 'u' and a mark, and the mark is removed before the next
  // step could turn it into an underscore. Each run of other characters then becomes one
  // underscore, and those at the ends go.
  const slug = (base || 'lista')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[^\w.-]+/g, '_')
    .replace(/^_+|_+$/g, '')
    .slice(0, 48)
  // The second fallback is for titles with nothing usable in them: '¿¿??' shrinks to an underscore
  // and then to nothing.
  return `${slug || 'lista'}_${suffix}`
}

export async function downloadCsvUtf8(
  rows: Rows,
  headers: readonly string[],
  name: string,
  onProgress?: TellProgress,
) {
  const writeLine = (cells: readonly string[]) => cells.map(escapeCsvCell).join(',')
  const lines = await writeRows(rows, writeLine, '\n', onProgress)
  // The byte order mark lets Excel recognise UTF-8, without which accents may come out garbled.
  const text = `\uFEFF${writeLine(headers)}${rows.length ? '\n' : ''}${lines}`
  return downloadBlob(text, addEnding(name, '.csv'), 'text/csv;charset=utf-8;')
}

function escapeCsvCell(cell: string) {
  // A cell is quoted only if it needs to be, and quotes inside are doubled: a"b becomes "a""b".
  return /[,"\n]/.test(cell) ? `"${cell.replaceAll('"', '""')}"` : cell
}

/** A spreadsheet as Excel 2003 wrote them in XML. */
export async function downloadExcelXml(
  sheetName: string,
  headers: readonly string[],
  rows: Rows,
  name: string,
  onProgress?: TellProgress,
) {
  // Typed as a string so that a value like 007 keeps its zeros.
  const writeCell = (cell: string) => `<Cell><Data ss:Type="String">${escapeXml(cell)}</Data></Cell>`
  const writeRow = (cells: readonly string[]) => `<Row>${cells.map(writeCell).join('')}</Row>`
  // Excel allows 31 characters in a sheet name. The cut comes before the escaping, which could
  // otherwise be split in the middle of an entity.
  const text = [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<?mso-application progid="Excel.Sheet"?>',
    '<Workbook xmlns="urn:schemas-microsoft-com:office:spreadsheet"',
    ' xmlns:o="urn:schemas-microsoft-com:office:office"',
    ' xmlns:x="urn:schemas-microsoft-com:office:excel"',
    ' xmlns:ss="urn:schemas-microsoft-com:office:spreadsheet">',
    `<Worksheet ss:Name="${escapeXml((sheetName || 'Lista').slice(0, 31))}">`,
    '<Table>',
    writeRow(headers),
    await writeRows(rows, writeRow, '', onProgress),
    '</Table>',
    '</Worksheet>',
    '</Workbook>',
  ].join('\n')
  return downloadBlob(text, addEnding(name, '.xls'), 'application/vnd.ms-excel')
}

/** One character that XML doesn't know makes the whole file unreadable. */
function escapeXml(text: string) {
  // The ampersand must go first; later, it would turn the '&lt;' already written into '&amp;lt;'.
  return text
    .replace(/[\u0000-\u0008\u000b\u000c\u000e-\u001f\ufffe\uffff]/g, '')
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;')
}

export async function downloadPdfViaPrint(table: PrintedTable, onProgress?: TellProgress) {
  if (isBrowser) await printTable(table, onProgress)
  else appAlert('PDF', 'Exportar PDF está disponible en /developer abierto en el navegador (web).')
  return isBrowser
}

/** False where nothing was saved. */
export async function downloadBlob(text: string, name: string, mimeType: string): Promise<boolean> {
  if (isBrowser) await saveTextFile(name, text, mimeType)
  else
    appAlert(
      'Exportar',
      'La descarga de archivos está disponible en el panel /developer abierto en el navegador (web).',
    )
  return isBrowser
}

/** Lets the page answer while a long list is written. */
async function writeRows(
  rows: Rows,
  write: (cells: readonly string[]) => string,
  separator: string,
  onProgress?: TellProgress,
) {
  const parts: string[] = []
  // For 5001 rows the shares told are about 0.4, 0.8 and 1; the last step would pass 1 and is
  // capped. Without rows the loop doesn't run and no progress is told.
  for (let start = 0; start < rows.length; start += SLICE) {
    parts.push(
      rows
        .slice(start, start + SLICE)
        .map(write)
        .join(separator),
    )
    onProgress?.(Math.min(1, (start + SLICE) / rows.length))
    await giveLoopTurn()
  }
  // The slices are joined with the same separator as the rows within them, so the seams don't
  // show.
  return parts.join(separator)
}

/**
 * The comparison minds case: 'lista.CSV' would become 'lista.CSV.csv'.
 */
const addEnding = (name: string, ending: string) => (name.endsWith(ending) ? name : name + ending)
