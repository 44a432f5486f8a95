/** The places of the logo and the card on a television, and in any wide window. */
export function resolveTvLoginFrame(width: number, height: number, isTv: boolean) {
  const isTwoColumns = isTv || (width > height && width >= 820)
  const logoScreenWidth = Math.round(
    Math.min(420, Math.max(220, Math.min(0.34 * width, (0.62 * (height || 720) * 16) / 9))),
  )
  return {
    isTwoColumns,
    logoScreenWidth,
    /** The set has a frame around its screen. */
    brandWidth: logoScreenWidth + 20,
    isCompact: isTwoColumns || height < 760,
    formWidth: Math.min(540, Math.max(360, Math.round(0.42 * width))),
  }
}

/** Two columns shrink to the window's height, as far as they can still be read. */
export function resolveRowScale(rowHeight: number, windowHeight: number): number {
  const available = Math.max(windowHeight - 28, 360)
  return Math.min(1, Math.max(0.8, available / (rowHeight || 520)))
}
