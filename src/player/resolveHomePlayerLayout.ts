/*
 * Chooses one placement for the player and its channel list from the window's size and a few
 * flags. Cinema mode is settled first because the television check takes it as input, and the
 * phone cases in turn depend on that check.
 */
import {resolveNativeCinemaMode, resolveTvPlayerChromeEnabled} from '../ui/tvModes'
import type {ShellLayout} from '../ui/useShellLayout'

type HomePlayerWindow = {
  shell: ShellLayout
  tvRemote: boolean
  showChannelsPanel: boolean
  channelsEnabled: boolean
  isFullscreen: boolean
}

/** Where `PlayerView`, which no screen shows, and the channel list beside it go. */
export function resolveHomePlayerLayout({
  shell,
  tvRemote,
  showChannelsPanel,
  channelsEnabled,
  isFullscreen,
}: HomePlayerWindow) {
  const {width, height} = shell
  // A square window counts as landscape.
  const isLandscape = width >= height
  // Goes by the shorter side, so turning a device does not change it.
  const isLow = Math.min(width, height) < 768
  const isWide = width >= 768
  const isCinema = channelsEnabled && !shell.isCompact && (isFullscreen || (isLandscape && isLow))
  // Wider than isCinema: the native rule can switch it on as well, while the placement and the
  // drawer ask isCinema alone.
  const cinemaMode = isCinema || resolveNativeCinemaMode(shell)
  const tvMode = resolveTvPlayerChromeEnabled({tvRemote, shell, cinemaMode})
  const isMobile = !tvMode && shell.tier === 'mobile'
  const isPhoneFullscreen = isFullscreen && isMobile
  const isTabletRow = isWide && !shell.isTVLike && showChannelsPanel && isLandscape

  // The order matters where several cases hold. An upright phone in fullscreen with the panel on
  // would otherwise be a column, and 844 × 390 fits both cinema and tabletRow.
  const placement = isPhoneFullscreen
    ? 'fullscreen'
    : shell.isCompact && showChannelsPanel
      ? 'column'
      : isCinema
        ? 'cinema'
        : isTabletRow
          ? 'tabletRow'
          : 'mainRow'
  return {
    placement,
    tvMode,
    cinemaMode,
    isWide,
    isMobile,
    isPhoneFullscreen,
    isPhoneUpright: isMobile && !isLandscape,
    hasDrawer: showChannelsPanel && isLandscape && isLow && isCinema,
  } as const
}

export type HomePlayerLayout = ReturnType<typeof resolveHomePlayerLayout>
