import type {PrintTable} from './printTable.types'

/** Devices have no printing. */
export const printTable: PrintTable = async () => {}
