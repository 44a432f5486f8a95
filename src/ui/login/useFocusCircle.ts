import {useEffect, useRef, useState} from 'react'
import type {TextInput, View} from 'react-native'
import {isBrowser} from '../../platform/device'
import {setWebNextFocus} from '../../platform/tvFocus'

type Neighbours = {nextFocusUp?: View | null; nextFocusDown?: View | null}

/**
 * With a remote, up and down lead through the named controls and round the ends. `state` says when others stand there.
 */
export function useFocusCircle(names: readonly string[], isActive: boolean, state: string) {
  const hosts = useRef(new Map<string, View | null>())
  const [circle, setCircle] = useState<Record<string, Neighbours>>({})
  const order = names.join()

  // biome-ignore lint/correctness/useExhaustiveDependencies: `state` brings other views
  useEffect(() => {
    if (!isActive) return
    const standing = order.split(',').flatMap(name => {
      const host = hosts.current.get(name)
      return host ? [{name, host}] : []
    })
    const next: Record<string, Neighbours> = {}
    standing.forEach(({name, host}, at) => {
      const nextFocusUp = standing.at(at - 1)?.host
      const nextFocusDown = standing[(at + 1) % standing.length].host
      next[name] = {nextFocusUp, nextFocusDown}
      setWebNextFocus(host, next[name])
    })
    setCircle(next)
  }, [order, isActive, state])

  return {
    /** Properties to spread onto a device's control. */
    neighbours: (name: string): object => (isBrowser ? {} : (circle[name] ?? {})),
    hold: (name: string) => (host: View | TextInput | null) => {
      hosts.current.set(name, host as View | null)
    },
  }
}
