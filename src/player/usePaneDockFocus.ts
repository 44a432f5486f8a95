import {type RefObject, useEffect, useId, useRef, useState} from 'react'
import type {View} from 'react-native'
import {scheduleFocusTvHost} from '../ui/focusTvHost'
import {useTVNavigation} from '../ui/TVNavigationProvider'
import {createPlayerDockFocus, type DockNavMap, releasePlayerDockFocus} from './playerDockFocus'
import type {PlayerPaneProps} from './playerPane.types'

const liveOrder = ['chPrev', 'play', 'chNext', 'vol', 'cc', 'list', 'fs'] as const
const titleOrder = ['seekBack', 'play', 'seekFwd', 'vol', 'cc', 'list', 'fs'] as const

export type DockKey = (typeof liveOrder)[number] | (typeof titleOrder)[number]

type PaneDockFocusOptions = {
  pane: PlayerPaneProps
  /** Filled with the button that the focus comes back to. */
  preferredFocusRef: RefObject<View | null>
  isLive: boolean
  tvMode: boolean
  revealControls: () => void
}

/** Which of the dock's buttons has the remote's focus, had it last, and lies next to which. */
export function usePaneDockFocus({
  pane,
  preferredFocusRef,
  isLive,
  tvMode,
  revealControls,
}: PaneDockFocusOptions) {
  const {playbackUrl, selectedTitle = '', channelPanelOpen, tvDockFocusDown, onTvDockFocusHandle} = pane
  const {tvHeaderFocusUp, tvHeaderFocusUpEnd = tvHeaderFocusUp} = pane
  const defaultKey: DockKey = isLive ? 'chNext' : 'play'
  const [rememberedKey, setRememberedKey] = useState<DockKey>(defaultKey)
  const [isFirstFocus, setIsFirstFocus] = useState(true)
  const [nav, setNav] = useState<DockNavMap>({})
  const {setDockFocusKey} = useTVNavigation()
  const hosts = useRef<Partial<Record<DockKey, View | null>>>({})
  // The next pane draws before the last one goes, so each has a row of its own.
  const scope = `movie-stream${useId()}`
  const [dock] = useState(() => createPlayerDockFocus(scope))
  const [hostRefs] = useState(() => {
    const entries = [...new Set([...liveOrder, ...titleOrder])].map(key => {
      const register = dock.register(key)
      return [
        key,
        (host: View | null) => {
          hosts.current[key] = host
          register(host)
        },
      ]
    })
    return Object.fromEntries(entries) as Record<DockKey, (host: View | null) => void>
  })

  const [upTargets] = useState(() => {
    let back: View | null = null
    let reload: View | null = null
    const update = () => dock.setUp(reload ?? back)
    return {
      setBackButton: (host: View | null) => {
        back = host
        update()
      },
      /** The status card's button lies between the dock and what is above. */
      setReloadButton: (host: View | null) => {
        reload = host
        update()
      },
    }
  })

  useEffect(() => {
    const unsubscribe = dock.subscribe(setNav)
    return () => {
      unsubscribe()
      releasePlayerDockFocus(scope)
    }
  }, [dock, scope])
  useEffect(() => dock.setOrder([...(isLive ? liveOrder : titleOrder)]), [dock, isLive])
  useEffect(() => dock.setDown(tvDockFocusDown), [dock, tvDockFocusDown])

  const getPreferredHost = () => hosts.current[rememberedKey] ?? hosts.current[defaultKey]
  useEffect(() => {
    preferredFocusRef.current = getPreferredHost() ?? null
  }, [rememberedKey, defaultKey, playbackUrl])

  // A new channel or episode: the controls come back, and the focus to where it was.
  const seenTitle = useRef<string | null>(null)
  useEffect(() => {
    const title = selectedTitle.trim()
    const isSameTitle = !!title && title === seenTitle.current
    seenTitle.current = title
    if (!tvMode || !playbackUrl || isSameTitle || channelPanelOpen) return
    revealControls()
    return scheduleFocusTvHost(getPreferredHost, [280])
  }, [selectedTitle, playbackUrl, tvMode])

  useEffect(() => {
    if (!onTvDockFocusHandle) return
    if (!tvMode) return onTvDockFocusHandle(null)
    const timer = setTimeout(
      () => onTvDockFocusHandle(hosts.current[defaultKey] ?? hosts.current.play ?? null),
      120,
    )
    return () => clearTimeout(timer)
  }, [playbackUrl, tvMode, defaultKey])

  const remember = (key: DockKey) => {
    setRememberedKey(key)
    setDockFocusKey(key)
  }

  return {
    ...upTargets,
    rememberStep: (step: number) => {
      remember(step < 0 ? 'chPrev' : 'chNext')
      // The next channel may bear the same name.
      seenTitle.current = null
    },
    endFirstFocus: () => setIsFirstFocus(false),
    /** The focus properties of one of the dock's buttons. */
    getButtonProps: (key: DockKey) => {
      const isTransport = ['chPrev', 'seekBack', 'play', 'chNext', 'seekFwd'].includes(key)
      const isFirst = tvMode && isFirstFocus && key === defaultKey
      return {
        hostRef: hostRefs[key],
        focusRowKey: 'player-dock',
        hasTVPreferredFocus: isFirst,
        // Until the system has moved its focus here, the button acts as if it had.
        forcedFocus: isFirst && isLive && rememberedKey === 'chNext',
        nextFocusLeft: nav[key]?.left,
        nextFocusRight: nav[key]?.right,
        nextFocusUp: nav[key]?.up ?? (isTransport ? tvHeaderFocusUp : tvHeaderFocusUpEnd),
        nextFocusDown: nav[key]?.down ?? tvDockFocusDown,
        onFocus: () => {
          remember(key)
          setIsFirstFocus(false)
        },
      }
    },
  }
}

export type PaneDockFocus = ReturnType<typeof usePaneDockFocus>
