/**
 * Browsers before Chromium 90 don't cut a text with `overflow: clip`, those before 88 know no `aspectRatio`, before 87 no
 * `inset`, before 84 no `gap` in a row or column: televisions up to 2022. To be called before the first style is made.
 */
export type FillOldStyles = () => void
