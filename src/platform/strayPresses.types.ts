/**
 * Browsers: who presses twice means what they see. If the first press closes it, the second one must not reach what
 * lay beneath. Lasts until it is stopped.
 */
export type StopStrayPresses = () => () => void

/** Browsers: the second click of a double one would mark a word of the page that the first one opened. */
export type StopStrayMarks = () => () => void
