/** Its message is Spanish and fit to be shown. */
export class GraphqlError extends Error {
  override name = 'GraphqlError'
  /** The server's own words, in which callers find the reason that the shown text hides. */
  graphqlMessage?: string
  /** A change was sent and no answer came: nobody knows whether it was done. */
  mayBeDone?: boolean
}
