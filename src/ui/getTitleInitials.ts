/** Two letters that stand for a channel without a logo; words made only of digits say little about it. */
export function getTitleInitials(title: string): string {
  const words = title
    .replace(/[^\p{L}\p{N}\s]/gu, ' ')
    .trim()
    .split(/\s+/)
    .filter(word => word && !/^\p{N}+$/u.test(word))
  const initials = words.slice(0, 2).map(word => [...word][0])
  return initials.join('').slice(0, 2).toUpperCase() || 'TV'
}
