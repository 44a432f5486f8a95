/** Two letters for a round picture of somebody without one. */
export function getInitials(name: string): string {
  const words = name.trim().split(/\s+/)
  const letters = words.length > 1 ? words.slice(0, 2).map(([letter]) => letter) : [...words[0]].slice(0, 2)
  return letters.join('').toUpperCase() || 'P'
}
