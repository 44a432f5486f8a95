import type {PlayerControls} from './playerPane.types'

export const NETWORK_TROUBLE = 'Problemas de red. Compruebe la conexión.'

type StreamFacts = {
  isPlaying: boolean
  isChannelLoading: boolean
  channelError?: string
  networkRecovering?: boolean
  /** The wait is long enough to tell of it. */
  isLoadingShown: boolean
  loadingLabel?: string
}

/**
 * What the status card says. A picture that was shown once changes nothing: the last one stays on screen while its
 * stream is dead.
 */
export function resolveStreamStatus({
  isPlaying,
  isChannelLoading,
  channelError = '',
  networkRecovering = false,
  isLoadingShown,
  loadingLabel = 'Cargando…',
}: StreamFacts) {
  const isRecovering = networkRecovering && !isPlaying
  const isWaitingToRetry = isRecovering && !isChannelLoading
  const loading = !isPlaying && !isWaitingToRetry && (isLoadingShown || (isRecovering && isChannelLoading))
  const error = isPlaying || isChannelLoading ? '' : channelError.trim()
  return {
    loading,
    loadingLabel: networkRecovering ? 'Reconectando…' : loadingLabel,
    errorMessage: error || (isWaitingToRetry ? NETWORK_TROUBLE : ''),
    networkRecovering: isRecovering,
  }
}

/** Over such a stage a television's controls stay: leaving, they would take the remote from the status card's button. */
export const isStageEmpty = ({playback, isChannelLoading, networkRecovering, channelError}: PlayerControls) =>
  !playback.isPlaying && !playback.hasFrame && (isChannelLoading || !!networkRecovering || !!channelError)
