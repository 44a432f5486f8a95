const DEFAULT_PAGE_SIZE = 24
const SMALLEST_PAGE = 8

export type PageRange = {
  /** From 0. */
  page: number
  pages: number
  /** The place of the page's first item. */
  first: number
  shown: number
  found: number
}

/** A page beyond the end, as after a list that shrank, is the last one. */
export function pickPage<Item>(
  found: Item[],
  wantedPage: number,
  pageSize?: number,
): PageRange & {items: Item[]} {
  const size = Math.max(SMALLEST_PAGE, Math.trunc(Number(pageSize) || DEFAULT_PAGE_SIZE))
  const pages = Math.max(1, Math.ceil(found.length / size))
  const page = Math.min(wantedPage, pages - 1)
  const first = page * size
  const items = found.slice(first, first + size)
  return {items, page, pages, first, shown: items.length, found: found.length}
}

const spanishNumber = new Intl.NumberFormat('es')

/** `total` stands behind the range when it is given: what there is besides the found. */
export function describeRange({first, shown, found}: PageRange, total?: number): string {
  const range = `${spanishNumber.format(first + 1)}–${spanishNumber.format(first + shown)} de ${spanishNumber.format(found)}`
  return total === undefined ? range : `${range} (de ${spanishNumber.format(total)})`
}

/** What a grid of one kind of things says under its title. */
export function describeFound(
  range: PageRange & {isSearching: boolean},
  total: number,
  countLabel: string,
): string {
  if (range.found === 0) return range.isSearching ? 'Sin resultados' : `0 ${countLabel}`
  return describeRange(range, range.isSearching ? total : undefined)
}
