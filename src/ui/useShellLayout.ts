import {useEffect} from 'react'
import {useWindowDimensions, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import {applyWebResponsiveDocument} from './applyWebResponsiveDocument'
import {type FormFactor, getFormFactor} from './getFormFactor'
import {
  getResponsiveMetrics,
  getResponsiveTier,
  type ResponsiveMetrics,
  type ResponsiveTier,
  scaled,
} from './getResponsiveMetrics'
import {space} from './tokens'

export type ShellLayout = {
  width: number
  height: number
  shortest: number
  longest: number
  kind: FormFactor['kind']
  tier: ResponsiveTier
  metrics: ResponsiveMetrics
  uiScale: number
  isTVLike: boolean
  isLandscape: boolean
  isCompact: boolean
  /** No horizontal padding and no safe-area insets: the layout runs to the television's edges. */
  nativeTvFullBleed: boolean
  /** A share from 0 to 1 of the window's width. */
  channelWidthPct: number
  channelMax: number
  channelMin: number
  scaled: (size: number) => number
  mainRow: ViewStyle
  topBar: ViewStyle
}

export function useShellLayout(compactBreakpoint = 768): ShellLayout {
  const {width, height} = useWindowDimensions()
  const shell = getShellLayout(width, height, compactBreakpoint)
  useEffect(() => applyWebResponsiveDocument(shell.tier), [shell.tier])
  return shell
}

export function getShellLayout(width: number, height: number, compactBreakpoint = 768): ShellLayout {
  const {kind, uiScale, shortest, longest, isTVLike} = getFormFactor(width, height)
  const tier = isTVLike ? 'tv' : getWindowTier(width)
  const metrics = getResponsiveMetrics(width, tier, uiScale)
  const isLandscape = width > height
  const isCompact = !isTVLike && !isLandscape && width < compactBreakpoint
  const isMobile = tier === 'mobile'
  const scaleSize = (size: number) => scaled(size, uiScale)
  const paddingHorizontal = isTVLike ? 0 : metrics.padH
  const barMin = tier === 'tv' ? 52 : isMobile ? 40 : 38
  const barMax = isTVLike ? 80 : isMobile ? 52 : 48

  return {
    width,
    height,
    shortest,
    longest,
    kind,
    tier,
    metrics,
    uiScale,
    isTVLike,
    isLandscape,
    isCompact,
    nativeTvFullBleed: isTVLike,
    channelWidthPct: isTVLike ? 0.17 : isMobile ? 1 : 0.19,
    channelMax: isTVLike ? 440 : isMobile ? width : 300,
    channelMin: isTVLike ? 220 : 188,
    scaled: scaleSize,
    mainRow: {
      flex: 1,
      width: '100%',
      minHeight: 0,
      flexDirection: isCompact ? 'column' : 'row',
      alignItems: 'stretch',
      justifyContent: 'flex-start',
      paddingHorizontal,
      paddingBottom: scaleSize(space.sm),
      gap: scaleSize(space.sm),
    },
    topBar: {
      width: '100%',
      alignSelf: 'stretch',
      marginBottom: scaleSize(space.sm),
      paddingHorizontal,
      minHeight: scaleSize(barMin),
      maxHeight: scaleSize(barMax),
    },
  }
}

/** A wide browser window is a desktop's, and the tier "tv" would give it a television's tiles. */
function getWindowTier(width: number): ResponsiveTier {
  const tier = getResponsiveTier(width)
  return isBrowser && tier === 'tv' ? 'desktop' : tier
}

/** Full-screen roots build on it. A new record each time, because callers extend it. */
export function getShellRootStyle(): ViewStyle {
  return {
    flex: 1,
    width: '100%',
    maxWidth: '100%',
    alignSelf: 'stretch',
    height: '100%',
    minHeight: '100%',
  }
}
