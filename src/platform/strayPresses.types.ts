/**
 * Browsers: who presses twice means what they see. The second press must not reach what the first one brought or
 * uncovered at its place. For the whole life of the app.
 */
export type StopStrayPresses = () => void
