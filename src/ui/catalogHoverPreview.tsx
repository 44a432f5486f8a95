/*
 * Offers the interface of a hover preview without its behaviour: the hook hands out an object
 * whose methods do nothing, the anchor is a plain view and the layer draws nothing.
 */
import type {ReactNode} from 'react'
import {type StyleProp, View, type ViewStyle} from 'react-native'

type CatalogPreview = {
  title?: string
  subtitle?: string
  tags?: string[]
  synopsis?: string
  imageUrl?: string
  accent?: string
  entityType?: string
  entitlement?: string
  onPlay?: () => void
}

export type CatalogHoverPreview = {
  snapshot: null
  showFromRef: (anchor: unknown, preview: CatalogPreview) => void
  hide: () => void
  cancelHide: () => void
  dismiss: () => void
}

/**
 * One object for all callers, so effects that depend on it do not run again after each render.
 */
const noPreview: CatalogHoverPreview = {
  snapshot: null,
  showFromRef: () => {},
  hide: () => {},
  cancelHide: () => {},
  dismiss: () => {},
}

/** Touch screens and remotes have no hover. No screen uses it, nor the anchors below. */
export function useCatalogHoverPreview(): CatalogHoverPreview {
  return noPreview
}

type CatalogHoverAnchorProps = {
  style?: StyleProp<ViewStyle>
  children?: ReactNode
  onHoverStart?: () => void
  onHoverEnd?: () => void
}

/**
 * The hover callbacks are accepted but not called.
 */
export function CatalogHoverAnchor({style, children}: CatalogHoverAnchorProps) {
  return <View style={style}>{children}</View>
}

export function CatalogHoverPreviewLayer(_props: {preview?: CatalogHoverPreview}) {
  return null
}
