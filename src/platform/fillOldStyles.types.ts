/**
 * Browsers before Chromium 87 don't know `inset`, those before 84 no `gap` in a row or column: televisions up to 2022.
 * To be called before the first style is made.
 */
export type FillOldStyles = () => void
