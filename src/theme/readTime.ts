/** Milliseconds of a backend's time: a date text, or milliseconds as text. NaN where it can't be read. */
export function readTime(value: string | number | null | undefined): number {
  const millis = Number(value)
  return millis > 1e11 ? millis : Date.parse(String(value ?? ''))
}
