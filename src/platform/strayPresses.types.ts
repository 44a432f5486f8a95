/**
 * Browsers: who presses twice means what they see. If the first press closes it, the second one must not reach what
 * lay beneath. Lasts until it is stopped.
 */
export type StopStrayPresses = () => () => void
