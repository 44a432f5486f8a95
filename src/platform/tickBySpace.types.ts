/** Browsers: the space bar presses boxes and choices too, as it does everywhere else. Answers what ends this. */
export type TickBySpace = () => () => void
