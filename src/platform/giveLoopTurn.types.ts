/** Lets input, timers and drawing run, and goes on as soon as the event loop is free again. */
export type GiveLoopTurn = () => Promise<void>
