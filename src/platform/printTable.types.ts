export type PrintedTable = {
  title: string
  subtitle: string
  headers: readonly string[]
  rows: readonly (readonly string[])[]
}

/** Lets the user print a table, or keep it as a PDF. Tells how much of it stands, from 0 to 1. */
export type PrintTable = (table: PrintedTable, onProgress?: (share: number) => void) => Promise<void>
