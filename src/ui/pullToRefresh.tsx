import {RefreshControl} from 'react-native'
import {isBrowser, isTvDevice} from '../platform/device'
import type {HomeTheme} from '../theme/homeTheme'
import {resolvePrimaryColor} from '../theme/themeColors'
import {hasTvRails} from './primeCarouselMetrics'
import type {ShellLayout} from './useShellLayout'

type PullRefreshSettings = {
  refreshing?: boolean
  onRefresh?: () => void
  homeTheme?: HomeTheme | null
  shell?: ShellLayout | null
}

/** A browser has no such gesture, and a remote no finger: there a button refreshes. */
export function canUsePullToRefresh(shell?: Pick<ShellLayout, 'isTVLike' | 'tier'> | null): boolean {
  return !isBrowser && !isTvDevice() && !hasTvRails(shell)
}

export function makePullRefreshControl({refreshing, onRefresh, homeTheme, shell}: PullRefreshSettings) {
  if (!canUsePullToRefresh(shell) || typeof onRefresh !== 'function') return undefined
  const color = resolvePrimaryColor(homeTheme)
  return (
    <RefreshControl
      refreshing={!!refreshing}
      onRefresh={onRefresh}
      tintColor={color}
      colors={[color]}
      progressBackgroundColor="#111827"
      progressViewOffset={8}
    />
  )
}
