import {type RefObject, useEffect, useEffectEvent, useRef, useState} from 'react'
import type {View} from 'react-native'
import {scheduleFocusTvHost} from '../ui/focusTvHost'
import {useTVNavigation} from '../ui/TVNavigationProvider'
import type {PlayerPaneProps} from './playerPane.types'
import {useDockRow} from './useDockRow'

type DockPlace = {
  isTransport?: boolean
  /** A channel's dock has no buttons to seek, a title's none to step. */
  only?: 'channel' | 'title'
}

/** The dock's buttons, from left to right. */
const places = {
  chPrev: {isTransport: true, only: 'channel'},
  seekBack: {isTransport: true, only: 'title'},
  play: {isTransport: true},
  chNext: {isTransport: true, only: 'channel'},
  seekFwd: {isTransport: true, only: 'title'},
  vol: {},
  cc: {},
  list: {},
  fs: {},
} satisfies Record<string, DockPlace>

export type DockKey = keyof typeof places

const order = Object.keys(places) as DockKey[]
const getPlace = (key: DockKey): DockPlace => places[key]

export function listDockKeys(isLive: boolean): {transport: DockKey[]; others: DockKey[]} {
  const keys = order.filter(key => getPlace(key).only !== (isLive ? 'title' : 'channel'))
  return {
    transport: keys.filter(key => getPlace(key).isTransport),
    others: keys.filter(key => !getPlace(key).isTransport),
  }
}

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
  const {setDockFocusKey} = useTVNavigation()
  // Not where the last player was left: an OK meant as a pause would skip ahead in the new one.
  const [rememberedKey, setRememberedKey] = useState<DockKey>(defaultKey)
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
      const isFirst = tvMode && isFirstFocus && key === defaultKey
      return {
        hostRef: hostRefs[key],
        focusRowKey: 'player-dock',
        hasTVPreferredFocus: isFirst,
        // Until the system has moved its focus here, the button acts as if it had.
        forcedFocus: isFirst && isLive && rememberedKey === 'chNext',
        nextFocusLeft: nav[key]?.left,
        nextFocusRight: nav[key]?.right,
        nextFocusUp: nav[key]?.up ?? (getPlace(key).isTransport ? tvHeaderFocusUp : tvHeaderFocusUpEnd),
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
