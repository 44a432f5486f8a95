import {isBrowser} from '../platform/device'
import type {PlayerSafeInsets} from '../playback/usePlayerSafeInsets'
import {PLAYER_CONTROLS_AUTO_HIDE_MS} from '../ui/usePlayerControlsChrome'
import type {ShellLayout} from '../ui/useShellLayout'
import {resolvePlayerChromeLayout} from './resolvePlayerChromeLayout'

type PaneWindow = {
  shell: ShellLayout
  tvRemote: boolean
  isLive: boolean
  isFullscreen: boolean
  safeInsets: PlayerSafeInsets
}

/** How the pane is watched, and what that means for its controls. */
export function resolvePaneLayout({shell, tvRemote, isLive, isFullscreen, safeInsets}: PaneWindow) {
  const tvMode = tvRemote || shell.isTVLike
  const isPhone = !tvMode && shell.tier === 'mobile'
  const isSideways = !tvMode && (shell.isLandscape || isFullscreen)
  // A desk's window is wide as well, but has room for the dock.
  const isHandheld = !isBrowser || shell.shortest < 500
  const layout = resolvePlayerChromeLayout({
    width: shell.width,
    height: shell.height,
    tier: shell.tier,
    uiScale: shell.uiScale,
    cinemaMode: true,
    tvPlayerMode: tvMode,
    isImmersiveFullscreen: isFullscreen,
    insets: safeInsets,
  })
  const isMini = isLive && layout.miniDock
  return {
    tvMode,
    isPhone,
    isPhoneUpright: isPhone && !isSideways,
    /** A film on a phone held sideways has controls of its own. */
    hasLandscapeOverlay: !isLive && isSideways && isHandheld,
    layout,
    /** One row of controls. */
    isMini,
    insets: {
      top: Math.max(safeInsets.top, isPhone ? 10 : 4),
      left: Math.max(safeInsets.left, isPhone ? 10 : 0),
      right: Math.max(safeInsets.right, isPhone ? 10 : 0),
      bottom: getBottomInset(),
    },
    autoHideMs: getAutoHideMs(),
  }

  function getBottomInset() {
    if (!tvMode && layout.isCompactDock) return Math.max(28, safeInsets.bottom + 22, layout.insetBottom + 12)
    return Math.max(isSideways ? (isPhone ? 10 : 6) : layout.insetBottom, safeInsets.bottom)
  }

  /** A title is watched closely on every device; a phone's live picture has little room for controls. */
  function getAutoHideMs() {
    if (!isLive) return 12_000
    if (tvMode) return 10_000
    return isMini ? 4000 : PLAYER_CONTROLS_AUTO_HIDE_MS
  }
}
