/** Ends the app. A browser closes only what it opened itself, so there the page before this one comes back. */
export type LeaveApp = () => void
