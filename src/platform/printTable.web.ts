import {giveLoopTurn} from './giveLoopTurn'
import type {PrintTable} from './printTable.types'

const SLICE = 1000

// On the screen nothing of it is laid out, which would take seconds for a long table.
const look = `
  @media screen {body {display: none}}
  @page {margin: 12mm}
  body {margin: 0; color: #0f172a; font: 9pt system-ui, sans-serif}
  h1 {margin: 0 0 4pt; font-size: 14pt}
  p {margin: 0 0 8pt; color: #475569}
  table {width: 100%; border-collapse: collapse; font: inherit}
  th, td {padding: 2pt 4pt; border: 0.5pt solid #cbd5e1; text-align: left; overflow-wrap: anywhere}
  th {background: #f1f5f9}
  tr {break-inside: avoid}
`

let frame: HTMLIFrameElement | undefined

export const printTable: PrintTable = async ({title, subtitle, headers, rows}, onProgress) => {
  frame?.remove()
  const own = document.createElement('iframe')
  frame = own
  own.title = title
  own.setAttribute('style', 'position: fixed; width: 0; height: 0; border: 0')
  document.body.append(own)
  const page = own.contentDocument
  const view = own.contentWindow
  if (!page || !view) throw new Error('El navegador no permite imprimir.')

  // Names come from others' lists: as text they can't become markup.
  const write = (tag: string, text: string) => {
    const element = page.createElement(tag)
    element.textContent = text
    return element
  }
  const writeRow = (tag: string, cells: readonly string[]) => {
    const row = page.createElement('tr')
    row.append(...cells.map(cell => write(tag, cell)))
    return row
  }
  const head = page.createElement('thead')
  const body = page.createElement('tbody')
  head.append(writeRow('th', headers))
  for (let start = 0; start < rows.length; start += SLICE) {
    body.append(...rows.slice(start, start + SLICE).map(row => writeRow('td', row)))
    onProgress?.(Math.min(1, (start + SLICE) / rows.length))
    await giveLoopTurn()
  }
  // Another printing began meanwhile.
  if (frame !== own) return

  const table = page.createElement('table')
  table.append(head, body)
  page.title = title
  page.head.append(write('style', look))
  page.body.append(write('h1', title), write('p', subtitle), table)
  view.addEventListener('afterprint', () => own.remove())
  view.focus()
  view.print()
}
