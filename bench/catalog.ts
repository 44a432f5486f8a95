// The catalog engine on big lists, beside packages that only read a list: npm run bench
import iptvPlaylistParser from 'iptv-playlist-parser'
import {M3uParser} from 'm3u-parser-generator'
import {getCatalogContentIndex, listSeriesCardsInGenreUnlimited} from '../src/catalog/catalogContentIndex'
import {groupLiveChannelsByCategory} from '../src/catalog/groupLiveChannelsByCategory'
import {resolveCatalogEntryKind} from '../src/catalog/inferContentCategory'
import {parsePersonalM3uCatalog} from '../src/catalog/parsePersonalM3uCatalog'
import {searchGlobalCatalog} from '../src/catalog/searchGlobalCatalog'
import {sortChannelsByName} from '../src/catalog/sortChannelsByName'
import {makePlaylist} from './makePlaylist'

const ROUNDS = 7

/** The median of some rounds, after one that warms up. */
function measure(run: () => unknown, rounds = ROUNDS): number {
  run()
  const times = Array.from({length: rounds}, () => time(run))
  return times.sort((first, second) => first - second)[Math.floor(rounds / 2)]
}

function time(run: () => unknown): number {
  const start = performance.now()
  run()
  return performance.now() - start
}

const show = (label: string, ms: number, note = '') =>
  console.log(`${label.padEnd(44)}${ms.toFixed(1).padStart(9)} ms  ${note}`)

function compareReaders(entryCount: number): number {
  const text = makePlaylist(entryCount)
  const own = measure(() => parsePersonalM3uCatalog(text))
  const peers = {
    'm3u-parser-generator': measure(() => new M3uParser({ignoreErrors: true}).parse(text)),
    'iptv-playlist-parser': measure(() => iptvPlaylistParser.parse(text)),
  }
  console.log(`\nA list of ${entryCount} entries`)
  show('read and classified', own)
  for (const [name, ms] of Object.entries(peers)) show(`${name}, read only`, ms)
  console.log(
    `ratio to the faster one: ${(own / Math.min(...Object.values(peers))).toFixed(2)} (goal: at most 0.5)`,
  )
  return own
}

/** Parsed anew for each round: what is derived from an entry stays with it. */
function openCatalog(text: string): {cold: number; keyStroke: number; parts: Record<string, number>} {
  const catalog = parsePersonalM3uCatalog(text)
  const live = catalog.filter(entry => resolveCatalogEntryKind(entry) === 'live')
  const parts = {
    'content index': time(() => getCatalogContentIndex(catalog)),
    'series cards': time(() => listSeriesCardsInGenreUnlimited(catalog, '__ALL__')),
    'sorted live channels': time(() => sortChannelsByName(live)),
    'sorted catalog': time(() => sortChannelsByName(catalog)),
    'live categories': time(() => groupLiveChannelsByCategory(live)),
    'first search answer': time(() => searchGlobalCatalog(catalog, 'l', null, {limit: 240})),
  }
  const typed = ['lu', 'lun', 'luna', 'luna c', 's', 'se', 'ser', 'serie', 'series t', 'zzz', 'id49999']
  return {
    cold: Object.values(parts).reduce((sum, ms) => sum + ms),
    keyStroke: Math.max(
      ...typed.map(query => time(() => searchGlobalCatalog(catalog, query, null, {limit: 240}))),
    ),
    parts,
  }
}

function reportOpening(entryCount: number): number {
  const text = makePlaylist(entryCount)
  const rounds = Array.from({length: ROUNDS}, () => openCatalog(text))
  console.log(`\nOpening a catalog of ${entryCount} entries; the first round is the coldest`)
  for (const [name, ms] of Object.entries(rounds[0].parts)) show(name, ms)
  show('all together, first round', rounds[0].cold, entryCount === 50000 ? 'goal: at most 150' : '')
  const median = rounds.map(round => round.cold).sort((first, second) => first - second)[
    Math.floor(ROUNDS / 2)
  ]
  show('all together, median', median)
  show(
    'slowest further key stroke, first round',
    rounds[0].keyStroke,
    entryCount === 50000 ? 'goal: at most 5' : '',
  )
  return median
}

const opening = reportOpening(50000)
const openingMore = reportOpening(200000)
const reading = compareReaders(50000)
const readingMore = compareReaders(200000)
console.log(`\nGrowth from 50000 to 200000 entries (goal: at most 5)`)
console.log(`reading ${(readingMore / reading).toFixed(1)}, opening ${(openingMore / opening).toFixed(1)}`)
