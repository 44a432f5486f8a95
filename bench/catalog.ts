// The catalog engine on big lists, beside packages that only read a list: npm run bench catalog
import iptvPlaylistParser from 'iptv-playlist-parser'
import {M3uParser} from 'm3u-parser-generator'
import {getCatalogContentIndex, listSeriesCardsInGenreUnlimited} from '../src/catalog/catalogContentIndex'
import {groupLiveChannelsByCategory} from '../src/catalog/groupLiveChannelsByCategory'
import {resolveCatalogEntryKind} from '../src/catalog/inferContentCategory'
import {parsePersonalM3uCatalog} from '../src/catalog/parsePersonalM3uCatalog'
import {searchGlobalCatalog} from '../src/catalog/searchGlobalCatalog'
import {sortChannelsByName} from '../src/catalog/sortChannelsByName'
import {makePlaylist} from './makePlaylist'

const SIZES = [50_000, 200_000]
const ROUNDS = 15

type Tasks = Record<string, () => unknown>
type Times = Record<string, number>

/**
 * Measures synchronous work only: a promise that the task returns is not waited for.
 */
function time(run: () => unknown): number {
  const start = performance.now()
  run()
  return performance.now() - start
}

/**
 * All tasks in turn, round by round, so that a busy machine slows them all. Each one's middle round counts: the fastest
 * of a short task is one that left its share of the memory's cleaning to the next.
 */
function measure(makeTasks: () => Tasks): Times {
  const rounds: Record<string, number[]> = {}
  for (let round = 0; round < ROUNDS; round++) {
    // The tasks are made anew for each round and outside the timing, so whatever a maker prepares,
    // such as parsing a catalog, is not counted.
    for (const [name, run] of Object.entries(makeTasks())) {
      rounds[name] ??= []
      rounds[name].push(time(run))
    }
  }
  return Object.fromEntries(Object.entries(rounds).map(([name, times]) => [name, middle(times)]))
}

/**
 * Sorts the given array in place. With 15 rounds the index is 15 >> 1 = 7, with seven times on
 * either side; an even count would give the upper of the two middle ones.
 */
const middle = (times: number[]) => times.sort((first, second) => first - second)[times.length >> 1]

function print(times: Times) {
  for (const [name, ms] of Object.entries(times))
    console.log(`${name.padEnd(40)}${ms.toFixed(1).padStart(8)} ms`)
}

function readList(entryCount: number): number {
  const text = makePlaylist(entryCount)
  const times = measure(() => ({
    'read and classified': () => parsePersonalM3uCatalog(text),
    'm3u-parser-generator, read only': () => new M3uParser().parse(text),
    'iptv-playlist-parser, read only': () => iptvPlaylistParser.parse(text),
  }))
  // Relies on the order of the tasks above: the own parser has to stay first. With 120 ms against
  // 300 and 400 the ratio is 120 / 300 = 0.40, which meets the goal.
  const [own, ...peers] = Object.values(times)
  console.log(`\nReading a list of ${entryCount} entries`)
  print(times)
  console.log(`ratio to the faster package: ${(own / Math.min(...peers)).toFixed(2)} (goal: at most 0.5)`)
  return own
}

const QUERIES = ['lu', 'lun', 'luna', 'luna c', 's', 'se', 'ser', 'serie', 'series t', 'zzz', 'id49999']

/** Each round reads the list anew: what is derived from a catalog stays with its entries. */
function openCatalog(entryCount: number): number {
  const text = makePlaylist(entryCount)
  // Times by query, gathered across the rounds. They are kept apart because `measure` knows one
  // time per task, while the goal is about a single key stroke.
  const search: Record<string, number[]> = {}
  // Within a round the tasks share one catalog and run in the order written, so a later one can
  // profit from what an earlier one derived. Moving a task can therefore shift time between the
  // lines.
  const times = measure(() => {
    const catalog = parsePersonalM3uCatalog(text)
    const live = catalog.filter(entry => resolveCatalogEntryKind(entry) === 'live')
    return {
      'content index': () => getCatalogContentIndex(catalog),
      'series cards, sorted': () => listSeriesCardsInGenreUnlimited(catalog, '__ALL__'),
      'live channels, sorted': () => sortChannelsByName(live),
      'live categories': () => groupLiveChannelsByCategory(live),
      'first search answer': () => searchGlobalCatalog(catalog, 'l', null, {limit: 240}),
      'whole catalog, sorted (no screen does)': () => sortChannelsByName(catalog),
      'further key strokes': () => {
        for (const query of QUERIES) {
          const ms = time(() => searchGlobalCatalog(catalog, query, null, {limit: 240}))
          search[query] ??= []
          search[query].push(ms)
        }
      },
    }
  })
  // Takes out two times that do not belong to opening: the key strokes, reported by their slowest
  // query instead, and the sorting of everything, printed on its own below.
  const {'further key strokes': _, 'whole catalog, sorted (no screen does)': wholeCatalog, ...screens} = times
  // A sum of middle rounds, so the rounds behind its parts may differ. It is also what the growth
  // is worked out from.
  const together = Object.values(screens).reduce((sum, ms) => sum + ms)
  console.log(`\nOpening a catalog of ${entryCount} entries, nothing derived yet`)
  print({
    ...screens,
    'all together': together,
    'slowest further key stroke': Math.max(...Object.values(search).map(middle)),
  })
  print({'whole catalog, sorted (no screen does)': wholeCatalog})
  return together
}

const reading = SIZES.map(readList)
const opening = SIZES.map(openCatalog)
/**
 * Depends on SIZES going from small to large. The entries grow fourfold, so 100 ms and 400 ms give
 * 4.0, which is linear growth; the goal of 5 leaves a little room above that.
 */
const [readingGrowth, openingGrowth] = [reading, opening].map(([few, many]) => (many / few).toFixed(1))
console.log('\nGoals for 50000 entries: 150 ms together, 5 ms for a further key stroke')
console.log(`Growth to 200000 entries: reading ${readingGrowth}, opening ${openingGrowth} (goal: at most 5)`)
