import type {PlayerPaneProps} from './playerPane.types'

export function MovieStreamPane({playbackUrl}: PlayerPaneProps) {
  if (!playbackUrl) return null
  return null
}
