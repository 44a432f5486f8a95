import {useEffect, useState} from 'react'
import {useTvRemote} from '../ui/TVNavigationProvider'
import type {PlayerControls} from './playerPane.types'
import {resolveStreamStatus} from './resolveStreamStatus'
import {StreamNetworkStatusOverlay} from './StreamNetworkStatusOverlay'

/** A stream that starts at once on a phone shouldn't flash a card. */
const QUICK_START_MS = 1400

type StreamStatusCardProps = {pane: PlayerControls; tvMode: boolean; loadingLabel?: string}

export function StreamStatusCard({pane, tvMode, loadingLabel}: StreamStatusCardProps) {
  const {playback, channelError, isChannelLoading, networkRecovering} = pane
  const tvRemote = useTvRemote()
  const isWaiting = !channelError && !playback.isPlaying && (isChannelLoading || !playback.hasFrame)
  const isLoadingShown = useLateTruth(isWaiting, tvMode ? 0 : QUICK_START_MS)
  const status = resolveStreamStatus({
    isPlaying: playback.isPlaying,
    isChannelLoading,
    channelError,
    networkRecovering,
    isLoadingShown,
    loadingLabel,
  })
  return (
    <StreamNetworkStatusOverlay
      {...status}
      reconnectSecondsLeft={pane.reconnectSecondsLeft}
      onReload={pane.reloadActiveStream}
      tvRemote={tvRemote}
      maxLoadingMs={0}
    />
  )
}

/** True once it has been true for so long; false at once. */
function useLateTruth(isTrue: boolean, delayMs: number) {
  const [isLate, setIsLate] = useState(false)
  useEffect(() => {
    if (!isTrue) return
    const timer = setTimeout(() => setIsLate(true), delayMs)
    return () => {
      clearTimeout(timer)
      setIsLate(false)
    }
  }, [isTrue, delayMs])
  return isTrue && (isLate || !delayMs)
}
