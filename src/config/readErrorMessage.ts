/** What a failure says to the user, else the given text. */
export function readErrorMessage(error: unknown, otherwise = ''): string {
  const message = error instanceof Error ? error.message : typeof error === 'string' ? error : ''
  return message.trim() || otherwise
}
