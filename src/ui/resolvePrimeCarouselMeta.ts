import {foldText, foldWord} from '../config/foldText'
export type PrimeCarouselMeta = {
  icon: string
  /** Always a number sign and six digits, so that two digits of alpha can follow. */
  accent: string
}

type PrimeCarouselModule = 'movie' | 'series' | 'live' | 'radio' | 'home'

const everything: PrimeCarouselMeta = {icon: 'grid-outline', accent: '#e2e8f0'}
const continueWatching: PrimeCarouselMeta = {icon: 'play-circle-outline', accent: '#f8fafc'}
const topTen: PrimeCarouselMeta = {icon: 'trophy-outline', accent: '#f59e0b'}
const categories: PrimeCarouselMeta = {icon: 'albums-outline', accent: '#38bdf8'}

const metaByKey = new Map<string, PrimeCarouselMeta>([
  ['nacionales', {icon: 'flag-outline', accent: '#3b82f6'}],
  ['deportes', {icon: 'football-outline', accent: '#22c55e'}],
  ['general', {icon: 'tv-outline', accent: '#6366f1'}],
  ['__all__', everything],
  ['ver-todo', everything],
  ['ver todo', everything],
  ['continue-watching', continueWatching],
  ['continuar-viendo', continueWatching],
  ['continuar', continueWatching],
  ['__top10__', topTen],
  ['top10', topTen],
  ['top-10', topTen],
  ['__categories__', categories],
  ['categorias', categories],
  ['categories', categories],
])

// The first match wins. "\b" binds to its own alternative only, so "accion" must start a word but may go on.
const metaByGenre: [pattern: RegExp, icon: string, accent: string][] = [
  [/\baccion|action\b/i, 'flash-outline', '#ef4444'],
  [/\baventura|adventure\b/i, 'compass-outline', '#f97316'],
  [/\bdrama\b/i, 'heart-outline', '#a855f7'],
  [/\bcomedia|comedy\b/i, 'happy-outline', '#f59e0b'],
  [/\bterror|horror\b/i, 'skull-outline', '#7c3aed'],
  [/\bdocumental|docu\b/i, 'document-text-outline', '#0ea5e9'],
  [/\bfamil|infantil|kids|niñ|animaci[oó]n|animation\b/i, 'people-outline', '#22c55e'],
  [/\bdeport|sport|f[uú]tbol\b/i, 'football-outline', '#22c55e'],
  [/\bnacional|local|pa[ií]s|latino|espa[nñ]ol\b/i, 'flag-outline', '#3b82f6'],
  [/\bnovela|telenovela\b/i, 'heart-circle-outline', '#ec4899'],
  [/\banime\b/i, 'planet-outline', '#8b5cf6'],
  [/\bsci|ciencia|ficci[oó]n|fantasia|fantasy\b/i, 'rocket-outline', '#06b6d4'],
  [/\bthriller|suspenso|misterio|mystery\b/i, 'eye-outline', '#64748b'],
  [/\bcrimen|crime|polici\b/i, 'shield-outline', '#78716c'],
  [/\bromance|romant\b/i, 'rose-outline', '#fb7185'],
  [/\bguerra|war|b[eé]lico\b/i, 'ribbon-outline', '#a8a29e'],
  [/\bwestern|vaquero\b/i, 'sunny-outline', '#d97706'],
  [/\bclasic|classic|vintage\b/i, 'time-outline', '#c4b5fd'],
  [/\bindepend|indie\b/i, 'color-palette-outline', '#2dd4bf'],
  [/\bestreno|nuevo|new|recent\b/i, 'sparkles-outline', '#f472b6'],
  [/\bmusica|music|musical\b/i, 'musical-notes-outline', '#d946ef'],
  [/\bnoticias|news\b/i, 'newspaper-outline', '#0284c7'],
  [/\bentreten|variety|variedad\b/i, 'sparkles-outline', '#eab308'],
  [/\b4k|uhd|hdr\b/i, 'diamond-outline', '#38bdf8'],
]

const metaByModule: Record<PrimeCarouselModule, PrimeCarouselMeta> = {
  movie: {icon: 'film-outline', accent: '#6366f1'},
  series: {icon: 'tv-outline', accent: '#8b5cf6'},
  live: {icon: 'desktop-outline', accent: '#3b82f6'},
  radio: {icon: 'radio-outline', accent: '#14b8a6'},
  home: {icon: 'layers-outline', accent: '#64748b'},
}

/** The look of a rail's header: from its key, then from a genre's words, then from its module. */
export function resolvePrimeCarouselMeta(
  key?: string | null,
  label?: string | null,
  moduleType: string = 'movie',
): PrimeCarouselMeta {
  const foldedKey = foldText(foldWord(key))
  if (foldedKey === '__all__' || /\bver\s*todo/.test(foldText(label ?? ''))) return everything

  const known = metaByKey.get(foldedKey)
  if (known) return known

  const words = `${foldedKey} ${label ?? ''}`.trim()
  const genre = metaByGenre.find(([pattern]) => pattern.test(words))
  if (genre) return {icon: genre[1], accent: genre[2]}

  return Object.hasOwn(metaByModule, moduleType)
    ? metaByModule[moduleType as PrimeCarouselModule]
    : metaByModule.home
}
