import {useState} from 'react'

export const PAGE_SIZE = 10

/** Ten rows at a time. Another `search` begins at the first page; a shorter list ends at its last. */
export function usePages<Row>(rows: readonly Row[], search: string) {
  const [page, setPage] = useState(0)
  const [shownSearch, setShownSearch] = useState(search)
  const totalPages = Math.max(1, Math.ceil(rows.length / PAGE_SIZE))
  const isNewSearch = search !== shownSearch
  if (isNewSearch) setShownSearch(search)
  const open = isNewSearch ? 0 : Math.min(page, totalPages - 1)
  if (open !== page) setPage(open)
  return {
    pageRows: rows.slice(open * PAGE_SIZE, (open + 1) * PAGE_SIZE),
    pager: {page: open, totalPages, totalItems: rows.length, pageSize: PAGE_SIZE, onPageChange: setPage},
  }
}
