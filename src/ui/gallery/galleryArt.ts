/**
 * Makes the gallery's sample titles, covers and logos from a plain number, so the same number
 * gives the same result each time. The number picks words and colours by remainder, which lets
 * callers count as far as they like from 0 upwards. Pictures are SVG text packed into data
 * addresses. `listTitles` joins names with covers that were drawn beforehand.
 */
export type GalleryTitle = {key: string; title: string; coverUrl: string; progressRatio?: number}

/**
 * Each row is read by position as dark, middle and light, so the order within a row matters.
 */
const tones = [
  ['#0f2027', '#2c7a7b', '#f6ad55'],
  ['#1a1033', '#6b46c1', '#f687b3'],
  ['#1f1108', '#b7410e', '#fbd38d'],
  ['#07172e', '#2b6cb0', '#90cdf4'],
  ['#0d1f12', '#2f855a', '#faf089'],
  ['#230c14', '#b83280', '#fed7e2'],
  ['#101418', '#4a5568', '#e2e8f0'],
  ['#2a1a05', '#d69e2e', '#fffaf0'],
]
const firstWords = [
  'La última',
  'El faro de',
  'Noche en',
  'Camino a',
  'Los hijos de',
  'Bajo la',
  'Nueve días en',
]
const lastWords = [
  'marea',
  'Aurora',
  'Puerto Niebla',
  'la frontera',
  'lluvia',
  'Santa Elena',
  'montaña',
  'Norte',
]

export const genres = [
  'Acción',
  'Drama',
  'Comedia',
  'Terror',
  'Documentales',
  'Infantil',
  'Ciencia ficción',
  'Romance',
  'Música',
  'Noticias',
]

/**
 * With 7 first and 8 last words the pairs repeat only after 56 numbers. Number 9 takes first word
 * 2 and last word 1: "Noche en Aurora".
 */
export function nameTitle(number: number): string {
  return `${firstWords[number % firstWords.length]} ${lastWords[number % lastWords.length]}`
}

/** A drawn cover, so that the gallery needs no network. */
export function drawCover(number: number, width = 300, height = 450): string {
  const [dark, middle, light] = tones[number % tones.length]
  // Keeps the sun's centre at least 60 from either side, which needs a width above 120. Cover 3 at
  // width 300 gives 60 + 201 % 180 = 81.
  const sunX = 60 + ((number * 67) % (width - 120))
  const sunY = height * 0.36
  // A closed shape: a wave from the left edge to the right, then down and back along the bottom. A
  // larger lift lies lower, since y grows downwards: 0.66 of 450 starts at 297.
  const hill = (lift: number) =>
    `M0 ${height * lift} Q${width * 0.3} ${height * (lift - 0.16)} ${width * 0.55} ${height * lift} T${width} ${
      height * (lift - 0.05)
    } V${height} H0Z`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"><defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="${dark}"/><stop offset="1" stop-color="${middle}"/></linearGradient></defs><rect width="100%" height="100%" fill="url(#s)"/><circle cx="${sunX}" cy="${sunY}" r="${height / 9}" fill="${light}" opacity=".9"/><path d="${hill(0.66)}" fill="${dark}" opacity=".55"/><path d="${hill(0.82)}" fill="${dark}"/></svg>`
  // The colours contain "#", which would end the address and start a fragment if it were not
  // escaped.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/**
 * The channel number stays within 2 and 90, so it has two digits at most: 88 gives "TV90" and 89
 * starts over at "TV2".
 */
export function drawLogo(number: number): string {
  const [, middle, light] = tones[number % tones.length]
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 100" width="200" height="100"><circle cx="50" cy="50" r="34" fill="${middle}"/><path d="M40 32 L68 50 L40 68Z" fill="${light}"/><text x="96" y="62" font-family="sans-serif" font-weight="800" font-size="36" fill="${light}">TV${
    (number % 89) + 2
  }</text></svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/**
 * Drawn once and shared by all the lists, so thousands of cards hold only 40 different strings.
 */
const covers = Array.from({length: 40}, (_, number) => drawCover(number))

/**
 * Keys come from the absolute number, so lists whose ranges overlap repeat keys: `listTitles(50,
 * 7)` starts at "7". Its item 33 is number 40 and wraps round to cover 0.
 */
export function listTitles(count: number, start = 0): GalleryTitle[] {
  return Array.from({length: count}, (_, index) => ({
    key: String(start + index),
    title: nameTitle(start + index),
    coverUrl: covers[(start + index) % covers.length],
  }))
}
