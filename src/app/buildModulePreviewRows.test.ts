import type {CatalogChannel} from '../theme/catalogTypes'
import {buildModulePreviewRows} from './buildModulePreviewRows'

const make = (count: number, streamType: string, path: string): CatalogChannel[] =>
  Array.from({length: count}, (_, index) => ({
    name: `${streamType} ${index + 1}`,
    streamType,
    streamUrl: `http://tv.example/${path}/u/p/${index + 1}`,
  }))

test('3,000 channels at the head of the list hide no film and no series', () => {
  const catalog = [
    ...make(3000, 'live', 'live'),
    ...make(20, 'movie', 'movie'),
    ...make(2, 'series', 'series'),
  ]
  const rows = buildModulePreviewRows(catalog)
  expect([rows.topViewed.length, rows.topMovies.length]).toEqual([10, 10])
  expect(rows.topMovies[0].title).toBe('movie 1')
  expect(rows.topSeries.length).toBeGreaterThan(0)
})

test('a short list’s channels stand in their row once, also with a category each', () => {
  const catalog = make(6, 'live', 'live').map(channel => ({...channel, groupTitle: `${channel.name} y más`}))
  const titles = buildModulePreviewRows(catalog).topViewed.map(({title}) => title)
  expect(titles).toEqual(catalog.map(({name}) => name))
})
