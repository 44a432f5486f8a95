import {useEffect, useId, useState} from 'react'
import type {View} from 'react-native'
import {createPlayerDockFocus, type DockNavMap, releasePlayerDockFocus} from './playerDockFocus'

/** One row of buttons for the remote. `order` may name buttons that aren't drawn. */
export function useDockRow<Key extends string>(name: string, order: readonly Key[]) {
  // The next player draws before the last one goes, so each has a row of its own.
  const scope = name + useId()
  const [nav, setNav] = useState<DockNavMap>({})
  const [dock] = useState(() => createPlayerDockFocus(scope))
  const [hostRefs] = useState(
    () =>
      Object.fromEntries(order.map(key => [key, dock.register(key)])) as Record<
        Key,
        (host: View | null) => void
      >,
  )
  useEffect(() => {
    dock.setOrder([...order])
    const unsubscribe = dock.subscribe(setNav)
    return () => {
      unsubscribe()
      releasePlayerDockFocus(scope)
    }
  }, [dock, scope, order])
  return {dock, nav, hostRefs}
}
