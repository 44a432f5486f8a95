/** Seconds until a broken stream is opened again, from what was typed. */
export function readReconnectDelay(typed: string): number {
  const seconds = Number.parseInt(typed, 10)
  return Number.isNaN(seconds) ? 30 : Math.min(300, Math.max(1, seconds))
}
