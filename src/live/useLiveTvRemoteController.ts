import {useEffect, useEffectEvent} from 'react'
import type {HardwareKeyEvent} from '../platform/hardwareKeys.types'
import type {TvPlayerAction} from '../ui/remoteKeys'
import {runTvPlayerRemoteHook, setTvHardwareKeyHook} from '../ui/tvKeyHooks'
import {pushTvModalBackHandler} from '../ui/tvModalBack'
import {type DirectEntryStatus, useDirectChannelEntry} from './useDirectChannelEntry'

export type LiveTvRemoteInput = {
  enabled?: boolean
  /** Empty while the viewer browses. */
  playbackUrl?: string
  channelCount?: number
  onSelectChannelIndex?: (index: number) => void
  onRevealControls?: () => void
  resolveChannelLabel?: (index: number) => string
}

export type LiveTvRemote = {
  directEntryDigits: string
  directEntryVisible: boolean
  directEntryStatus: DirectEntryStatus
  directEntryPreviewLabel: string
  resetDirectEntry: () => void
}

/** The remote's keys in Live TV and Radio, before any control gets them: digits tune a channel. */
export function useLiveTvRemoteController({
  enabled = false,
  playbackUrl = '',
  channelCount = 0,
  onSelectChannelIndex,
  onRevealControls,
  resolveChannelLabel,
}: LiveTvRemoteInput): LiveTvRemote {
  const entry = useDirectChannelEntry({
    enabled: enabled && channelCount > 0,
    channelCount,
    onSelectIndex: onSelectChannelIndex,
    resolveChannelLabel,
  })
  const isPlaying = playbackUrl !== ''
  const reveal = () => onRevealControls?.()

  const onKey = useEffectEvent((action: TvPlayerAction, event?: HardwareKeyEvent) => {
    if (action.startsWith('digit')) {
      reveal()
      return entry.handleHardwareAction(action)
    }
    switch (action) {
      case 'select':
        if (entry.status !== 'typing') break
        reveal()
        return entry.confirm()
      case 'channelUp':
      case 'channelDown':
      case 'next':
      case 'previous':
        entry.cancel()
        break
      case 'menu':
      case 'tvContents':
        if (!isPlaying) return false
        entry.cancel()
        reveal()
        return true
      case 'info':
        if (isPlaying) reveal()
        return isPlaying
    }
    return isPlaying && runTvPlayerRemoteHook(action, event)
  })
  useEffect(() => {
    if (!enabled) return
    setTvHardwareKeyHook((action, event) => onKey(action, event))
    return () => setTvHardwareKeyHook(null)
  }, [enabled])

  const dropNumber = useEffectEvent(() => void entry.cancel())
  // The number lies on top: the back key takes it away, and the channel goes on.
  const {visible} = entry
  useEffect(() => (visible ? pushTvModalBackHandler(() => dropNumber()) : undefined), [visible])
  // Who closes the player wants no other channel a moment later.
  useEffect(() => {
    if (!isPlaying) dropNumber()
  }, [isPlaying])

  return {
    directEntryDigits: entry.digits,
    directEntryVisible: entry.visible,
    directEntryStatus: entry.status,
    directEntryPreviewLabel: entry.previewLabel,
    resetDirectEntry: entry.reset,
  }
}
