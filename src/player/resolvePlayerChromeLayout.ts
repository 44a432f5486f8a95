/*
 * Turns a window's size, tier and mode into the measures of the player's controls. A few flags
 * about the window's shape are worked out first, and each measure is then picked from them.
 * Buttons and icons go through the UI scale, while paddings, radius and bar height do not. The
 * television shrink is a separate step, which callers apply to a size themselves.
 */
import {getResponsiveTier, type ResponsiveTier, scaled} from '../ui/getResponsiveMetrics'

export const TV_PLAYER_UI_SCALE = 0.8

type PlayerChromeInput = {
  width?: number
  height?: number
  tier?: ResponsiveTier
  uiScale?: number
  cinemaMode?: boolean
  tvPlayerMode?: boolean
  isImmersiveFullscreen?: boolean
  insets?: Partial<Record<'top' | 'bottom' | 'left' | 'right', number>> | null
}

/** Sizes of the player's controls for a window. */
export type PlayerChromeLayout = ReturnType<typeof resolvePlayerChromeLayout>

export function resolvePlayerChromeLayout(input: PlayerChromeInput = {}) {
  const {cinemaMode = false, tvPlayerMode = false, isImmersiveFullscreen = false, insets} = input
  // A missing, zero or NaN size falls back to 360 × 640, so an unmeasured window is laid out as a
  // narrow upright phone. A negative one becomes 1.
  const width = Math.max(1, Number(input.width) || 360)
  const height = Math.max(1, Number(input.height) || 640)
  const tier = input.tier ?? getResponsiveTier(width)
  const size = (units: number) => scaled(units, input.uiScale ?? 1)

  const isLandscape = width > height
  // A width under 768 is mobile even if the caller passes another tier.
  const isMobile = tier === 'mobile' || width < 768
  const isNarrow = width < 400
  const isTiny = width < 340
  const isUpright = isMobile && !isLandscape
  const miniDock = cinemaMode && isUpright && !isImmersiveFullscreen && !tvPlayerMode
  // A narrow window stays cramped even when the picture fills it; for wider mobile ones fullscreen
  // lifts the rule.
  const isCramped = isNarrow || (isMobile && (!isLandscape || height < 430) && !isImmersiveFullscreen)

  const insetLeft = insets?.left ?? 0
  // Both sides take the larger inset, which keeps the dock symmetric: with 44 on the left and 0 on
  // the right, side is 44 and dockPadH is 54.
  const side = Math.max(insetLeft, insets?.right ?? 0, isNarrow ? 10 : 12)

  return {
    isMobile,
    isNarrow,
    isLandscape,
    /** The control groups stand one above the other. */
    stackControls: !tvPlayerMode && !cinemaMode && isCramped,
    /** One row: live channels on a phone held upright. */
    miniDock,
    showFullControls: true,
    isCompactDock: isUpright,
    btnSize: size(getButtonSize()),
    headerBtnSize: size(isTiny ? 40 : isNarrow ? 42 : isMobile ? 46 : 44),
    headerIconSize: size(isTiny ? 18 : isNarrow ? 19 : 20),
    iconSm: size(isNarrow ? 17 : 19),
    iconPlay: size(isNarrow ? 19 : 22),
    dockPadH: side + (miniDock || isNarrow ? 6 : 10),
    dockPadV: miniDock ? 8 : isNarrow ? 10 : 12,
    dockRadius: miniDock ? 0 : isNarrow ? 12 : 16,
    transportGap: isNarrow ? 0 : 2,
    progressH: isMobile ? 7 : 5,
    insetBottom: Math.max(insets?.bottom ?? 0, isMobile ? 12 : 6),
    hideHeaderCategory: isTiny,
    hideHeaderBackLabel: isNarrow,
    cinemaHeaderPadH: isNarrow ? Math.max(6, insetLeft + 4) : Math.max(10, insetLeft + 8),
  }

  // The first match wins, so the mode goes before the width: at 390 wide the mini dock gets 46 and
  // the stacked one 44, while a television gets 30 at any width.
  function getButtonSize() {
    if (miniDock) return isTiny ? 44 : isNarrow ? 46 : 48
    if (tvPlayerMode) return 30
    if (isTiny) return 42
    if (isNarrow) return 44
    if (isMobile) return 48
    return tier === 'tablet' ? 42 : 44
  }
}

type Scaler = {scaled?: (size: number) => number}

/** The remote's controls are seen from afar but never touched, so they are smaller. */
export function scaleTvPlayerSize(value: number, shell?: Scaler | null): number {
  const size = Number(value)
  // A value that is no finite number is handed back unchanged.
  if (!Number.isFinite(size)) return value
  // Rounded before the shell scales it: 19 gives 15.2 and so 15. The shell's own result is not
  // rounded again here.
  const small = Math.round(size * TV_PLAYER_UI_SCALE)
  return shell?.scaled ? shell.scaled(small) : small
}
