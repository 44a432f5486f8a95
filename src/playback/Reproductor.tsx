/*
 * Draws a player's picture, by default inside a wrapper view that fills its parent and is hidden
 * from focus and screen readers. Without a player, or when told to hide, it renders nothing, so
 * the surface is unmounted and not merely invisible. It neither starts, stops nor releases the
 * player; that stays with the caller.
 */
import type {Ref} from 'react'
import {type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle} from 'react-native'
import {VideoSurface} from '../platform/video'
import type {VideoFit, VideoPlayer, VideoSurfaceHandle, VideoSurfaceProps} from '../platform/video.types'

export type ReproductorProps = {
  player?: VideoPlayer | null
  showNative?: boolean
  /**
   * Reaches the surface, not the wrapper, and is empty while nothing is rendered.
   */
  nativeRef?: Ref<VideoSurfaceHandle>
  nativeStyle?: StyleProp<ViewStyle>
  nativeWrapper?: boolean
  /**
   * Spread after the wrapper's own props, so a style given here replaces the absolute fill instead
   * of adding to it. Whoever wants both must pass both.
   */
  nativeWrapperProps?: ViewProps
  /**
   * Replaces the texture default as a whole: an empty object leaves the choice to the surface.
   */
  nativeSurfaceProps?: Pick<VideoSurfaceProps, 'surfaceType'>
  contentFit?: VideoFit
  fullscreenEnabled?: boolean
  nativePointerEvents?: ViewStyle['pointerEvents']
  onFullscreenEnter?: () => void
  onFullscreenExit?: () => void
}

/** The texture surface can be clipped, scaled and covered like any other view. */
export const androidVideoViewSurfaceProps = () => ({surfaceType: 'textureView'}) as const

export function Reproductor({
  player,
  showNative = true,
  nativeRef,
  nativeStyle = StyleSheet.absoluteFill,
  nativeWrapper = true,
  nativeWrapperProps,
  nativeSurfaceProps = androidVideoViewSurfaceProps(),
  contentFit = 'contain',
  fullscreenEnabled = false,
  nativePointerEvents,
  onFullscreenEnter,
  onFullscreenExit,
}: ReproductorProps) {
  if (!showNative || !player) return null
  const surface = (
    <VideoSurface
      player={player}
      ref={nativeRef}
      style={nativeStyle}
      contentFit={contentFit}
      fullscreenEnabled={fullscreenEnabled}
      pointerEvents={nativePointerEvents}
      onFullscreenEnter={onFullscreenEnter}
      onFullscreenExit={onFullscreenExit}
      {...nativeSurfaceProps}
    />
  )
  // The surface's default absolute fill then refers to the caller's own parent view.
  if (!nativeWrapper) return surface
  return (
    <View
      collapsable={false}
      focusable={false}
      accessible={false}
      importantForAccessibility="no-hide-descendants"
      style={StyleSheet.absoluteFill}
      {...nativeWrapperProps}
    >
      {surface}
    </View>
  )
}
