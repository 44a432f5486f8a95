import type {RegistryRow} from './orphanLogins'

const texts = new WeakMap<RegistryRow, string>()

/** A page at a time, so that the first key of a search doesn't wait for all customers to be folded. */
export function prepareSearch(rows: readonly RegistryRow[]) {
  for (const row of rows) readSearchText(row)
}

function readSearchText(row: RegistryRow): string {
  let text = texts.get(row)
  if (text === undefined) {
    const {fullName, email, phone, documentNumber, username, note, plan, serviceTier, customerKey} = row
    // No search holds a line feed, so none finds the end of one value and the beginning of the next.
    text = [fullName, email, phone, documentNumber, username, note, plan, serviceTier, customerKey]
      .map(value => value ?? '')
      .join('\n')
      .toLowerCase()
    texts.set(row, text)
  }
  return text
}

type Search = {wanted: string; found: readonly RegistryRow[]}

const lastSearches = new WeakMap<readonly RegistryRow[], Search>()

export function findCustomers<Row extends RegistryRow>(rows: readonly Row[], search: string): readonly Row[] {
  const wanted = search.trim().toLowerCase()
  if (!wanted) return rows
  // Who types on looks only through what was found so far.
  const last = lastSearches.get(rows)
  const among = last && wanted.includes(last.wanted) ? (last.found as readonly Row[]) : rows
  const found = among.filter(row => readSearchText(row).includes(wanted))
  lastSearches.set(rows, {wanted, found})
  return found
}
