/** The year in brackets, else the first number that can be one; empty without any. */
export function extractYearFromTitle(title?: string | null, oldest = 1930): string {
  const text = String(title ?? '')
  const numbers = text.match(/\b(?:19|20)\d{2}\b/g) ?? []
  return text.match(/\((\d{4})\)/)?.[1] ?? numbers.find(number => Number(number) >= oldest) ?? ''
}
