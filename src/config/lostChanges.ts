/** What whoever pressed has to know: a second press could do it twice. */
export const LOST_CHANGE =
  'No llegó la respuesta del servidor. Puede que el cambio ya esté hecho: compruébelo antes de repetirlo.'

/** Whether a change may be done although it failed. Neither a refusal nor a fault of the page is that. */
export const isLostChange = (error: unknown) => error instanceof Error && error.message === LOST_CHANGE

const listeners = new Set<() => void>()

/** Calls back when a change was sent and no answer came: it may have been done. Answers the function that ends it. */
export function onLostChange(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** The failure of a change whose answer didn't come. */
export function loseChange(cause?: unknown): Error {
  for (const listener of listeners) listener()
  return new Error(LOST_CHANGE, {cause})
}
