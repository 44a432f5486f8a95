/*
 * Makes the pull gesture's control for a scrolling view, or undefined where nobody could pull. The
 * maker asks the check on platform and layout first, then builds the control from the theme's
 * colors.
 */
import {RefreshControl} from 'react-native'
import {isBrowser, isTvDevice} from '../platform/device'
import type {HomeTheme} from '../theme/homeTheme'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {resolvePrimaryColor, resolveVisibleAccent} from '../theme/themeColors'
import {hasTvRails} from './primeCarouselMetrics'
import type {ShellLayout} from './useShellLayout'

type PullRefreshSettings = {
  refreshing?: boolean
  onRefresh?: () => void
  homeTheme?: HomeTheme | null
  shell?: ShellLayout | null
}

/** Android's spinner turns on one. */
const DISC = '#111827'

/** A browser has no such gesture, and a remote no finger: there a button refreshes. */
export function canUsePullToRefresh(shell?: Pick<ShellLayout, 'isTVLike' | 'tier'> | null): boolean {
  // The layout counts as well as the device, so a preview of a television's rails on a phone has
  // no gesture either.
  return !isBrowser && !isTvDevice() && !hasTvRails(shell)
}

export function makePullRefreshControl({refreshing, onRefresh, homeTheme, shell}: PullRefreshSettings) {
  // Without a handler the spinner would have nothing to start, so a missing onRefresh gives
  // undefined too.
  if (!canUsePullToRefresh(shell) || typeof onRefresh !== 'function') return undefined
  return (
    <RefreshControl
      refreshing={!!refreshing}
      onRefresh={onRefresh}
      tintColor={resolveVisibleAccent(homeTheme)}
      colors={[pickReadableAccentOn(DISC, resolvePrimaryColor(homeTheme))]}
      progressBackgroundColor={DISC}
      progressViewOffset={8}
    />
  )
}
