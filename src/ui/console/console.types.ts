import type {ComponentType, ReactNode} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

/** One entry of a back office's sidebar and the page behind it. */
export type ConsoleSection = {
  key: string
  label: string
  /** A glyph. */
  icon?: string
  /** Entries below this one, which unfold while it is open. */
  sections?: readonly ConsoleSection[]
  /** Without an entry: opened from elsewhere, such as the user's menu. */
  isHidden?: boolean
  /** An entry without a page of its own shows that of the section above it. */
  Page?: ComponentType
}

/** What is open: a section, and an entry below it where it has some. */
export type ConsolePlace = {section: string; entry?: string}

export type TableColumn<Row> = {
  key: string
  title: string
  /** In pixels; columns without it share the rest by `flex`. */
  width?: number
  flex?: number
  align?: 'left' | 'center' | 'right'
  /** In narrower tables the column is left out. */
  fromWidth?: number
  text?: (row: Row) => string
  /** In place of the text. */
  render?: (row: Row) => ReactNode
}

export type TablePager = {
  /** Counted from 0. */
  page: number
  pages: number
  onPage: (page: number) => void
  /** In place of "Página 1 de 9". */
  label?: string
}

export type DataTableProps<Row> = {
  columns: readonly TableColumn<Row>[]
  rows: readonly Row[]
  rowKey: (row: Row) => string
  /** Rows may hold buttons of their own. */
  onRowPress?: (row: Row) => void
  rowStyle?: (row: Row) => StyleProp<ViewStyle>
  emptyText?: string
  isLoading?: boolean
  /** Wider than its place, the table scrolls sideways. */
  minWidth?: number
  /** With a pager every row is drawn, as high as it needs. Null: the same, and the pager stands elsewhere. */
  pager?: TablePager | null
  /** Between the titles and the first row. */
  aboveRows?: ReactNode
  /** Without a pager: all rows scroll within this height, and only those in sight are drawn. */
  maxHeight?: number
  /** Of the rows within a limited height. */
  rowHeight?: number
}
