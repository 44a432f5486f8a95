/**
 * Browsers: a control among `rows` that by itself has come to where another one stood takes no press for a moment: who
 * presses there means the other one. Answers what ends this.
 */
export type RestMovedControls = (rows: unknown) => () => void
