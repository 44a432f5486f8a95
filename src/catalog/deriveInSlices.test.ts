import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {getCatalogContentIndex, hasCatalogContentIndex, warmCatalogContentIndex} from './catalogContentIndex'
import {prepareSearch} from './catalogSearchText'
import {ENTRIES_IN_SLICE} from './deriveInSlices'
import {searchGlobalCatalog} from './searchGlobalCatalog'

const makeCatalog = (): CatalogChannel[] =>
  Array.from({length: 5 * ENTRIES_IN_SLICE}, (_, at) => ({
    name: `Río ${at} S01E01`,
    streamUrl: `http://a/series/u/p/${at}.mkv`,
  }))

test.each([
  ['its genres', warmCatalogContentIndex],
  ['its search', prepareSearch],
])('a television hears its remote while a large catalog gets %s ready', async (_, prepare) => {
  let now = 0
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => (now += 20))
  let presses = 0
  const remote = setInterval(() => presses++, 0)
  await prepare(makeCatalog(), giveLoopTurn)
  clearInterval(remote)
  clock.mockRestore()
  expect(presses).toBeGreaterThan(2)
})

test('who opens a catalog before it is ready has all of it at once', async () => {
  const catalog = makeCatalog()
  const warming = warmCatalogContentIndex(catalog, giveLoopTurn)
  expect(hasCatalogContentIndex(catalog)).toBe(false)
  const index = getCatalogContentIndex(catalog)
  expect(index.seriesGenres).toMatchObject([{count: catalog.length}])
  await warming
  expect(getCatalogContentIndex(catalog)).toBe(index)

  void prepareSearch(catalog, giveLoopTurn)
  expect(searchGlobalCatalog(catalog, 'rio 1999')).toMatchObject([{title: 'Río 1999'}])
})

test('a catalog that failed once is begun anew', async () => {
  const catalog = makeCatalog()
  const [first] = catalog
  catalog[0] = {...first, name: 5 as unknown as string}
  await warmCatalogContentIndex(catalog, giveLoopTurn)
  expect(() => getCatalogContentIndex(catalog)).toThrow()
  catalog[0] = first
  expect(getCatalogContentIndex(catalog).seriesAll).toHaveLength(catalog.length)
})
