import {createContext, type ReactNode, useContext, useEffect, useState} from 'react'
import {primeWebTvFocus} from '../platform/tvFocus'
import {openAppAlerts} from './appAlert'
import {pushTvModalBackHandler, type TvBackHandler} from './tvModalBack'
import {useTvNavigationEngine} from './useTvNavigationEngine'

export type TvNavigationContext = {
  /** Remote-control mode. Controls that need nothing else read `useTvRemote`. */
  tvRemote: boolean
  tvSafeInset: number
  screenFocusKey: string
  setScreenFocusKey: (key?: string) => void
  registerModalBack: (handler?: TvBackHandler | null) => () => void
  /** Focused row of the live channel list; -1 for none. */
  liveFocusIndex: number
  setLiveFocusIndex: (index: unknown) => void
  /** Focused button of the player's dock, such as "play" or "chNext". No screen reads it. */
  dockFocusKey: string
  setDockFocusKey: (key?: string) => void
}

type TVNavigationProviderProps = {
  tvRemote?: boolean
  tvSafeInset?: number
  onBack?: TvBackHandler
  screenKey?: string
  children?: ReactNode
}

const NavigationContext = createContext<TvNavigationContext>({
  tvRemote: false,
  tvSafeInset: 0,
  screenFocusKey: '',
  setScreenFocusKey: () => {},
  registerModalBack: () => () => {},
  liveFocusIndex: -1,
  setLiveFocusIndex: () => {},
  dockFocusKey: '',
  setDockFocusKey: () => {},
})

// Apart from the rest, because hundreds of cards read it and the focus keys change with every move.
const RemoteContext = createContext(false)

export function useTVNavigation(): TvNavigationContext {
  return useContext(NavigationContext)
}

export const useTvFocus = useTVNavigation

export function useTvRemote(): boolean {
  return useContext(RemoteContext)
}

export function TVNavigationProvider({
  tvRemote,
  tvSafeInset = 0,
  onBack,
  screenKey = '',
  children,
}: TVNavigationProviderProps) {
  const isRemote = !!tvRemote
  const [screenFocusKey, setScreenFocusKey] = useState(screenKey)
  const [seenScreenKey, setSeenScreenKey] = useState(screenKey)
  const [liveFocusIndex, setLiveFocusIndex] = useState(-1)
  const [dockFocusKey, setDockFocusKey] = useState('')

  if (seenScreenKey !== screenKey) {
    setSeenScreenKey(screenKey)
    if (screenKey) setScreenFocusKey(screenKey)
  }

  useTvNavigationEngine({enabled: isRemote, onBack})

  // A screen that went away took the focus with it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each screen gets the focus anew
  useEffect(() => {
    if (!isRemote) return
    // Under its splash nothing takes the focus, and who goes back at once may find the page just being drawn.
    const timers = [250, 1000, 2000].map(delay => setTimeout(primeWebTvFocus, delay))
    return () => {
      for (const timer of timers) clearTimeout(timer)
    }
  }, [isRemote, screenKey])

  // What a question was asked over may have gone meanwhile, and the focus with it.
  useEffect(() => {
    if (!isRemote) return
    let timer: ReturnType<typeof setTimeout>
    const stop = openAppAlerts.subscribe(() => {
      clearTimeout(timer)
      timer = setTimeout(primeWebTvFocus, 250)
    })
    return () => {
      stop()
      clearTimeout(timer)
    }
  }, [isRemote])

  const navigation: TvNavigationContext = {
    tvRemote: isRemote,
    tvSafeInset: Math.max(0, Number(tvSafeInset) || 0),
    screenFocusKey,
    setScreenFocusKey: key => setScreenFocusKey(String(key ?? '')),
    registerModalBack: pushTvModalBackHandler,
    liveFocusIndex,
    setLiveFocusIndex: index => setLiveFocusIndex(readIndex(index)),
    dockFocusKey,
    setDockFocusKey: key => setDockFocusKey(String(key ?? '')),
  }

  return (
    <RemoteContext value={isRemote}>
      <NavigationContext value={navigation}>{children}</NavigationContext>
    </RemoteContext>
  )
}

export const TvFocusProvider = TVNavigationProvider

function readIndex(value: unknown) {
  const index = Math.floor(Number(value ?? Number.NaN))
  return Number.isFinite(index) ? Math.max(-1, index) : -1
}
