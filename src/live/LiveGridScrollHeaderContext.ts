import {createContext} from 'react'
import type {View} from 'react-native'
import type {TvFocusTarget} from '../platform/tvFocus.types'
import type {LiveTexts} from './liveTexts'
import type {useLiveHero} from './useLiveHero'

export type LiveGridScrollHeader = Omit<
  ReturnType<typeof useLiveHero>,
  'previewSoon' | 'delayedPreviewUrl' | 'previewVideoRef' | 'showWebVideo'
> & {
  isRadio: boolean
  texts: LiveTexts
  heroKicker: string
  appName: string
  channelCount: number
  heroChannelArt: string
  channelSearchQuery: string
  setChannelSearchQuery: (query: string) => void
  onStartLivePlayback: () => void
  onOpenAllChannels: () => void
  onOpenSearchScreen: () => void
  primaryAccent: string
  /** Where the remote goes down to. */
  firstRailFocusHandle: TvFocusTarget
  /** Receives the button that it comes up to. */
  allChannelsButtonRef: (view: View | null) => void
}

/** Lists take their header as a component without props. */
export const LiveGridScrollHeaderContext = createContext<LiveGridScrollHeader | null>(null)
