/** How long ago something was stored. What a wrong clock stored "tomorrow" would never grow old otherwise. */
export function readAge(storedAt: number): number {
  // biome-ignore lint/plugin: here alone
  return Math.abs(Date.now() - storedAt)
}
