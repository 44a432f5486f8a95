import {useEffect, useState} from 'react'
import type {TvHostRef} from '../ui/TvFocusPressable'
import type {PlayerControls} from './playerPane.types'
import {resolveStreamStatus} from './resolveStreamStatus'
import {StreamNetworkStatusOverlay} from './StreamNetworkStatusOverlay'

/** A stream that starts at once on a phone shouldn't flash a card. */
const QUICK_START_MS = 1400

type StreamStatusCardProps = {
  pane: PlayerControls
  tvMode: boolean
  stageHeight: number
  loadingLabel?: string
  reloadHostRef?: TvHostRef
}

/** Draw it with the stream's URL as its key: what one stream went through says nothing of the next. */
export function StreamStatusCard({
  pane,
  tvMode,
  stageHeight,
  loadingLabel,
  reloadHostRef,
}: StreamStatusCardProps) {
  const {playback, channelError, isChannelLoading} = pane
  const networkRecovering = useRecovery(pane)
  const isWaiting = !channelError && !playback.isPlaying && (isChannelLoading || !playback.hasFrame)
  const [hasReloadFocus, setHasReloadFocus] = useState(false)
  const isLoadingShown = useLateTruth(isWaiting, tvMode || hasReloadFocus ? 0 : QUICK_START_MS)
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
      stageHeight={stageHeight}
      reconnectSecondsLeft={pane.reconnectSecondsLeft}
      onReload={pane.reloadActiveStream}
      reloadHostRef={reloadHostRef}
      hasReloadFocus={hasReloadFocus}
      onReloadFocusChange={setHasReloadFocus}
      maxLoadingMs={0}
    />
  )
}

/** A stream that is loaded again after its countdown still recovers. */
function useRecovery({networkRecovering = false, isChannelLoading}: PlayerControls) {
  const [isRecovering, setIsRecovering] = useState(networkRecovering)
  const isStillRecovering = networkRecovering || (isRecovering && isChannelLoading)
  if (isStillRecovering !== isRecovering) setIsRecovering(isStillRecovering)
  return isStillRecovering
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
