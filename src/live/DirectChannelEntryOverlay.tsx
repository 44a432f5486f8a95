export type DirectChannelEntryOverlayProps = {
  visible: boolean
  digits?: string
  status?: 'idle' | 'typing' | 'invalid'
  previewLabel?: string
}

export function DirectChannelEntryOverlay(_props: DirectChannelEntryOverlayProps) {
  return null
}
