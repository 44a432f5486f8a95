import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {goPageBack, listenToPageBack, pushPageState, readPageState} from '../platform/pageAddress'

/**
 * Gives the browser's back button one history entry for each open level (a section, the player in it), so that it
 * leaves them one by one and the page at last. Entries are only added by the viewer's presses: browsers skip others.
 */
export function usePageBack(level: number, goBack: () => boolean): void {
  const depth = useRef<number | null>(null)
  const [moves, setMoves] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: every move of the browser is looked at anew
  useEffect(() => {
    const reached = depth.current ?? readDepth(readPageState())
    const surplus = reached - level
    if (surplus > 0) goPageBack(surplus)
    for (let next = reached + 1; next <= level; next++) pushPageState(`home:${next}`)
    depth.current = level
  }, [level, moves])

  const onMove = useEffectEvent((state: string) => {
    const reached = readDepth(state)
    const wasOurs = reached === depth.current
    if (wasOurs || depth.current === null) return
    const isBack = reached < depth.current
    depth.current = reached
    if (isBack) goBack()
    setMoves(count => count + 1)
  })
  useEffect(() => listenToPageBack(state => onMove(state)), [])
}

function readDepth(state: string) {
  return Number(/^home:(\d+)$/.exec(state)?.[1] ?? 0)
}
