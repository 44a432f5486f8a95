/*
 * Turns the shell's measurements, the safe-area insets and the theme into the paddings and
 * navigation placement of the home.
 */
import type {EdgeInsets} from 'react-native-safe-area-context'
import {isBrowser} from '../platform/device'
import type {HomeTheme} from '../theme/homeTheme'
import {resolveNavigationPlacement} from '../theme/navigationMode'
import {resolveTvRemoteFromShell} from '../ui/tvModes'
import type {ShellLayout} from '../ui/useShellLayout'

/** How the home lies in its window. */
export type ShellFrame = ReturnType<typeof resolveShellFrame>

export function resolveShellFrame(shell: ShellLayout, insets: EdgeInsets, homeTheme: HomeTheme) {
  const isFullBleed = shell.nativeTvFullBleed
  const tvRemote = resolveTvRemoteFromShell(shell)
  const topPadding = isFullBleed ? 0 : Math.max(8, insets.top)
  const placement = resolveNavigationPlacement(homeTheme)
  // With a top inset of 24 outside TV, the top bar gets 24 + 16 = 40 on a device and 24 in a
  // browser. A full-bleed TV-like shell starts from 0 and gets 6.
  return {
    tvRemote,
    topPadding,
    bottomPadding: isFullBleed ? 0 : insets.bottom,
    tvSafeInset: !isFullBleed && tvRemote ? shell.scaled(28) : 0,
    mobileLandscapeCompact: shell.isLandscape && !isFullBleed,
    topBarTopPadding: shell.isTVLike ? Math.max(4, topPadding + 6) : topPadding + (isBrowser ? 0 : 16),
    placement,
  }
}
