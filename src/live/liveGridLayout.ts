/*
 * Computes how many channel tiles stand side by side and how wide each may be. `resolveLiveGrid`
 * takes gap and minimum tile from the window's shorter side, gets the columns from these, and last
 * the width that the columns leave. Lower bounds on the inputs keep missing, zero or NaN sizes
 * from reaching the divisions.
 */
import {isTvDevice} from '../platform/device'
import {hasTvRails} from '../ui/primeCarouselMetrics'
import type {ShellLayout} from '../ui/useShellLayout'

export const TV_CHANNEL_TILE_WIDTH = 200
export const TV_CHANNEL_TILE_HEIGHT = 120
export const TV_CHANNEL_SNAP_INTERVAL = 200
export const TV_GRID_MIN_COLUMNS = 2
export const LIVE_GRID_PADDING = 6

type GridContext = {shell?: Pick<ShellLayout, 'isTVLike' | 'tier'> | null; tvRemote?: boolean}

/** Whether channels stand in a row of fixed tiles instead of a grid that fits the window. */
export function isTvLikeGridContext({shell, tvRemote}: GridContext): boolean {
  return hasTvRails(shell) || tvRemote === true || isTvDevice()
}

type GridColumns = {columnLayoutWidth?: number; colGap?: number; isTvGrid?: boolean; gridMinCol?: number}

export function resolveLiveGridColumns({
  columnLayoutWidth,
  colGap,
  isTvGrid,
  gridMinCol,
}: GridColumns): number {
  if (isTvGrid) return 1
  const gap = readGap(colGap)
  const minimum = Math.max(96, Number(gridMinCol) || 130)
  // The last column has no gap after it, hence the gap added to the width: 390 wide with gap 10
  // and minimum 109 gives 400 / 119, so 3.
  return Math.max(TV_GRID_MIN_COLUMNS, Math.floor((readWidth(columnLayoutWidth) + gap) / (minimum + gap)))
}

type GridTile = {gridColumns?: number; listInnerWidth?: number; colGap?: number; isTvGrid?: boolean}

export function resolveLiveGridTileWidth({gridColumns, listInnerWidth, colGap, isTvGrid}: GridTile): number {
  if (isTvGrid) return TV_CHANNEL_TILE_WIDTH
  const columns = Math.max(1, Number(gridColumns) || 1)
  // Rounded down so that a row never exceeds the list: (378 - 2 * 10) / 3 gives 119.
  return Math.max(1, Math.floor((readWidth(listInnerWidth) - readGap(colGap) * (columns - 1)) / columns))
}

const readGap = (gap?: number) => Math.max(6, Number(gap) || 8)
const readWidth = (width?: number) => Math.max(1, Number(width) || 1)

/** The grid of a window. The list's own width is 0 until it was laid out. */
export function resolveLiveGrid({width, height}: {width: number; height: number}, listWidth: number) {
  const shortest = Math.min(width, height)
  const gap = Math.max(10, Math.round(shortest * 0.022))
  // Until the list is laid out, the window's width stands in for its own.
  const columnLayoutWidth = listWidth > 8 ? listWidth : width
  const gridMinCol = Math.max(96, Math.round(shortest * 0.28))
  const columns = resolveLiveGridColumns({columnLayoutWidth, colGap: gap, gridMinCol})
  const listInnerWidth = columnLayoutWidth - 2 * LIVE_GRID_PADDING
  return {
    gap,
    columns,
    tileWidth: resolveLiveGridTileWidth({gridColumns: columns, listInnerWidth, colGap: gap}),
  }
}
