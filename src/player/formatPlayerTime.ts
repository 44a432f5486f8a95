/** 1:02:05 with hours, 7:03 without. */
export function formatPlayerTime(millis: number): string {
  // NaN or a negative position reads 0:00. Flooring keeps 59,900 ms at 0:59, so the clock never
  // runs ahead.
  const seconds = Math.max(0, Math.floor((Number(millis) || 0) / 1000))
  const hours = Math.floor(seconds / 3600)
  const minutes = Math.floor((seconds % 3600) / 60)
  const pad = (part: number) => String(part).padStart(2, '0')
  const tail = pad(seconds % 60)
  return hours ? `${hours}:${pad(minutes)}:${tail}` : `${minutes}:${tail}`
}
