import {useLayoutEffect, useRef} from 'react'
import {readUptime} from '../platform/readUptime'

const REST_MS = 500

/**
 * Who presses twice means one row: the second press must not reach the one that has moved up into its place. `rows` are
 * those shown, each by its id.
 */
export function useMeantPress(rows: readonly number[] = []) {
  const movedAt = useRef(0)
  const shown = useRef<readonly number[]>([])
  const moved = useRef<ReadonlySet<number>>(new Set())
  const noteMove = () => {
    movedAt.current = readUptime()
  }
  useLayoutEffect(() => {
    const places = new Map(shown.current.map((id, place) => [id, place]))
    const others = rows.filter((id, place) => (places.get(id) ?? place) !== place)
    shown.current = rows
    if (others.length === 0) return
    moved.current = new Set(others)
    noteMove()
  })
  return {
    noteMove,
    /** Asked by each press, with the row's id if it is one. A press that came too early begins the wait anew. */
    isMeant: (id?: number) => {
      if (id !== undefined && !moved.current.has(id)) return true
      const isMeant = readUptime() - movedAt.current >= REST_MS
      if (!isMeant) noteMove()
      return isMeant
    },
  }
}
