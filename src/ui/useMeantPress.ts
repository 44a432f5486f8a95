import {useRef} from 'react'

const REST_MS = 500

/** Who presses twice means one row: the second press must not reach the one that has moved up into its place. */
export function useMeantPress() {
  const movedAt = useRef(0)
  return {
    noteMove: () => {
      movedAt.current = Date.now()
    },
    /** Asked by each press. One that came too early begins the wait anew. */
    isMeant: () => {
      const isMeant = Math.abs(Date.now() - movedAt.current) >= REST_MS
      if (!isMeant) movedAt.current = Date.now()
      return isMeant
    },
  }
}
