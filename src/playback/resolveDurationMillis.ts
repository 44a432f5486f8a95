/** The catalog's length wins over a player that has seen only a part of the file. */
export function resolveDurationMillis(playerSec: number, previousMs: number, knownMs: number): number {
  const told = playerSec * 1000
  if (!Number.isFinite(told) || told <= 0) return knownMs || previousMs
  if (knownMs > 0 && (told < knownMs * 0.95 || told > knownMs * 1.05)) return knownMs
  return Math.max(previousMs, told)
}
