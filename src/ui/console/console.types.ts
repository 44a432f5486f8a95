import type {ReactNode} from 'react'

/** One entry of a back office's sidebar and the page behind it. */
export type ConsoleSection = {
  key: string
  label: string
  icon?: string
  /** Entries below this one. */
  sections?: readonly ConsoleSection[]
  /** Opened from elsewhere, such as the user's menu. */
  isHidden?: boolean
  render?: () => ReactNode
}

export type TableColumn<Row> = {
  key: string
  title: string
  /** In pixels; columns without it share the rest by `flex`. */
  width?: number
  flex?: number
  align?: 'left' | 'center' | 'right'
  text?: (row: Row) => string
  /** In place of the text. */
  render?: (row: Row) => ReactNode
}

export type DataTableProps<Row> = {
  columns: readonly TableColumn<Row>[]
  rows: readonly Row[]
  rowKey: (row: Row) => string
  onRowPress?: (row: Row) => void
  emptyText?: string
  isLoading?: boolean
  /** Without it all rows scroll inside `maxHeight`, and only visible ones are drawn. */
  pager?: {page: number; pages: number; onPage: (page: number) => void; label?: string}
  maxHeight?: number
}
