import {type RefObject, useEffect, useEffectEvent, useRef, useState} from 'react'
import type {View} from 'react-native'
import {scheduleFocusTvHost} from '../ui/focusTvHost'
import {useTVNavigation} from '../ui/TVNavigationProvider'
import type {PlayerPaneProps} from './playerPane.types'
import {useDockRow} from './useDockRow'

/** A channel's dock has no buttons to seek, a title's none to step. */
const order = ['chPrev', 'seekBack', 'play', 'chNext', 'seekFwd', 'vol', 'cc', 'list', 'fs'] as const

export type DockKey = (typeof order)[number]

const titleKeys: DockKey[] = ['seekBack', 'seekFwd']
const liveKeys: DockKey[] = ['chPrev', 'chNext']
/** An OK too many would leave the new player, or take its sound. */
const neverFirstKeys: DockKey[] = ['list', 'vol']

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
  const [isFirstFocus, setIsFirstFocus] = useState(true)
  const {dockFocusKey, setDockFocusKey} = useTVNavigation()
  const [rememberedKey, setRememberedKey] = useState(() => {
    const otherKeys = [...neverFirstKeys, ...(isLive ? titleKeys : liveKeys)]
    return order.find(key => key === dockFocusKey && !otherKeys.includes(key)) ?? defaultKey
  })
  const [firstKey] = useState(rememberedKey)
  const {dock, nav, hostRefs} = useDockRow('movie-stream', order)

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

  useEffect(() => dock.setDown(tvDockFocusDown), [dock, tvDockFocusDown])

  const getPreferredHost = () => dock.getHost(rememberedKey) ?? dock.getHost(defaultKey)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the buttons register themselves; these say when others may be there
  useEffect(() => {
    preferredFocusRef.current = getPreferredHost() ?? null
  }, [rememberedKey, defaultKey, playbackUrl])

  const findPreferredHost = useEffectEvent(() => getPreferredHost())
  // A new channel or episode: the controls come back, and the focus to where it was.
  const seenTitle = useRef<string | null>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new title brings the controls back
  useEffect(() => {
    const title = selectedTitle.trim()
    const isSameTitle = !!title && title === seenTitle.current
    seenTitle.current = title
    if (!tvMode || !playbackUrl || isSameTitle || channelPanelOpen) return
    revealControls()
    // Asked for only then: whoever has moved on meanwhile stays there.
    return scheduleFocusTvHost(() => findPreferredHost(), [280])
  }, [selectedTitle, playbackUrl, tvMode])

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new stream may have put up other buttons
  useEffect(() => {
    if (!onTvDockFocusHandle) return
    if (!tvMode) return onTvDockFocusHandle(null)
    const timer = setTimeout(
      () => onTvDockFocusHandle(dock.getHost(defaultKey) ?? dock.getHost('play') ?? null),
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
      const isFirst = tvMode && isFirstFocus && key === firstKey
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
