/**
 * What is open in the page, the latest on top. In a browser the back button closes it step by step, and leaves the page
 * when nothing is open. A device has its own back action, so there it all does nothing.
 */
export type BackSteps = {
  startBackSteps: () => () => void
  /** Answers what ends the step once its layer is gone, whoever closed it. */
  addBackStep: (close: () => void) => () => void
  /** Another address of the page. On its own way back the browser would leave that again. */
  pushAddress: (path: string) => void
  /** Past all that the page has put into the browser's history. */
  leavePage: () => void
}
