/*
 * Checks which films stand beside an opened one, which cards the hero starts with, and how many
 * columns a genre's grid gets. `film` and `listFilms` build numbered names and stream addresses,
 * so an expected list can be read off the order of making.
 */
import type {TitleCard} from '../catalog/titleCards'
import type {CatalogChannel} from '../theme/catalogTypes'
import {resolveGenreGrid} from './CatalogGenreGridModal'
import {listHeroCards} from './listHeroCards'
import {showMovie} from './movieDetails'

const film = (name: string, groupTitle = 'Drama'): CatalogChannel => ({
  name,
  groupTitle,
  streamUrl: `http://h/movie/${name}.mp4`,
  streamType: 'movie',
})
const listFilms = (count: number, groupTitle?: string) =>
  Array.from({length: count}, (_, at) => film(`Cinta ${groupTitle ?? ''} ${at + 1}`, groupTitle))

test('a film opened among a few is shown with others of its genre, one among many with those', () => {
  const dramas = listFilms(50, 'Drama')
  // The last entry repeats the first film's name under another stream address, a double that
  // `showMovie` skips by name.
  const catalog = [...listFilms(10, 'Terror'), ...dramas, {...film('x'), name: 'Cinta Drama 1'}]
  const [first, second, third] = dramas
  const few = showMovie(first, [third, second, first], catalog).related
  expect(few).toHaveLength(36)
  expect(few.slice(0, 3)).toEqual([first, second, third])
  expect(few.every(({groupTitle}) => groupTitle === 'Drama')).toBe(true)
})

test('a film opened among those of other genres is shown with its own alone', () => {
  const [dramas, horrors] = [listFilms(50, 'Drama'), listFilms(50, 'Terror')]
  const catalog = [...horrors, ...dramas]
  const countRelated = (movie: CatalogChannel, listed: CatalogChannel[]) => {
    const {related} = showMovie(movie, listed, catalog)
    return ['Drama', 'Terror'].map(genre => related.filter(({groupTitle}) => groupTitle === genre).length)
  }
  expect(countRelated(dramas[0], catalog)).toEqual([36, 0])
  // Five dramas are enough and stay alone; three, in the next case, are under the minimum of four,
  // so the catalog fills them up to 36.
  expect(countRelated(dramas[0], [...horrors, ...dramas.slice(0, 5)])).toEqual([5, 0])
  expect(countRelated(dramas[0], [...horrors, ...dramas.slice(0, 3)])).toEqual([36, 0])
  // Without a genre nothing is filtered, and four listed films reach the minimum, so the mix
  // stays.
  expect(countRelated(film('Suelta', ''), [...horrors.slice(0, 2), ...dramas.slice(0, 2)])).toEqual([2, 2])
})

test('the hero begins with eight half-seen titles, and names none twice', () => {
  const card = (key: number, title: string): TitleCard => ({
    key: `${key}`,
    kind: 'movie',
    title,
    coverUrl: '',
  })
  const begun = Array.from({length: 9}, (_, at) => card(at, 'begun'))
  // Keys 5 to 7 stand in both lists and stay with the begun cards. The ninth begun card, key 8,
  // falls past the limit of eight, so that key comes from the most viewed. That makes 8 + 7 = 15
  // cards, cut to 12.
  const mostViewed = Array.from({length: 10}, (_, at) => card(at + 5, 'viewed'))
  const titles = listHeroCards(begun, mostViewed).map(({key, title}) => `${title} ${key}`)
  expect(titles).toHaveLength(12)
  expect(titles.slice(6, 9)).toEqual(['begun 6', 'begun 7', 'viewed 8'])
})

test.each([
  [390, true, 3],
  [719, false, 3],
  [720, false, 4],
  [1599, false, 7],
  [1600, false, 8],
])('a window %i wide shows a genre in its columns', (width, isCompact, columns) => {
  const grid = resolveGenreGrid({width, isCompact, isTVLike: false, tier: 'tablet'})
  expect(grid.columns).toBe(columns)
  // Cards and the gaps between them must fit: at 390, three cards and two gaps take at most 358.
  expect(grid.cardWidth * columns + grid.gap * (columns - 1)).toBeLessThanOrEqual(width - 32)
})
