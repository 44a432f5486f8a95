/** The sign-in card's place in a window of that size. */
export function resolveMobileCard(width: number, height: number) {
  const isLandscape = width > height
  // The shorter side decides, so turning a tablet does not change its class.
  const isLarge = Math.min(width, height) >= 700
  const paddingHorizontal = isLarge ? 26 : isLandscape ? 18 : 28
  const widest = isLarge || isLandscape ? 620 : 360
  // An upright phone 390 wide gets 390 - 2 * 28 = 334, below its cap of 360.
  return {
    width: Math.min(widest, Math.max(isLarge ? 460 : 240, width - 2 * paddingHorizontal)),
    pagePadding: {
      paddingHorizontal,
      paddingTop: isLarge ? 22 : 10,
      paddingBottom: isLarge ? 18 : 14,
    },
  }
}
