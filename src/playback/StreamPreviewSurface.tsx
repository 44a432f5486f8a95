/*
 * Shows a preview that fills and crops to its area and lets touches through to what lies around
 * it, by handing fixed settings to Reproductor.
 */
import {type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import type {VideoPlayer} from '../platform/video.types'
import {Reproductor} from './Reproductor'

type StreamPreviewSurfaceProps = {
  previewPlayer?: VideoPlayer | null
  /**
   * Must be exactly true: leaving it out hides the video, whereas Reproductor by itself would show
   * it.
   */
  showNativeVideo?: boolean
  style?: StyleProp<ViewStyle>
}

export function StreamPreviewSurface({previewPlayer, showNativeVideo, style}: StreamPreviewSurfaceProps) {
  return (
    <Reproductor
      player={previewPlayer}
      showNative={showNativeVideo === true}
      contentFit="cover"
      nativePointerEvents="none"
      nativeWrapperProps={{pointerEvents: 'none', style: [StyleSheet.absoluteFill, {zIndex: 0}, style]}}
    />
  )
}
