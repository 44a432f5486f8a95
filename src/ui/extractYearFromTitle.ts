/** The year in brackets, else the first number that can be one; empty without any. */
export function extractYearFromTitle(title?: string | null): string {
  const text = String(title ?? '')
  return text.match(/\((\d{4})\)/)?.[1] ?? text.match(/\b(19[3-9]\d|20\d{2})\b/)?.[1] ?? ''
}
