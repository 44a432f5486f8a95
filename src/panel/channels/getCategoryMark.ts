/** One sign that stands for a category. An emoji has two halves, and a flag two letters. */
export const getCategoryMark = (name: string): string =>
  /^(\p{RI}{2}|.)/u.exec(name.trim())?.[0].toUpperCase() ?? 'C'
