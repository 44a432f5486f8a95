/** Whether two keys name one company: the same slug before "__", or a common first word of 5 letters or more. */
export function companyKeyRefsEquivalent(a: unknown, b: unknown): boolean {
  const [one, other] = [a, b].map(key => String(key ?? '').trim())
  if (!one || !other) return one === other
  if (one.split('__')[0] === other.split('__')[0]) return true

  const [head, otherHead] = [one, other].map(key =>
    key.includes('_') ? key.split('_')[0].toLowerCase() : '',
  )
  return head.length >= 5 && head === otherHead
}
