export type LiveTvRemoteInput = {
  enabled?: boolean
  playbackUrl?: string
  channelCount?: number
  onSelectChannelIndex?: (index: number) => void
  onRevealControls?: () => void
  resolveChannelLabel?: (index: number) => string
}

export type LiveTvRemote = {
  directEntryDigits: string
  directEntryVisible: boolean
  directEntryStatus: 'idle' | 'typing' | 'invalid'
  directEntryPreviewLabel: string
  resetDirectEntry: () => void
}

export function useLiveTvRemoteController(_input: LiveTvRemoteInput): LiveTvRemote {
  return {
    directEntryDigits: '',
    directEntryVisible: false,
    directEntryStatus: 'idle',
    directEntryPreviewLabel: '',
    resetDirectEntry: () => {},
  }
}
