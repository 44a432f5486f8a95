import type {CatalogChannel} from '../theme/catalogTypes'
import {
  addLiveCategory,
  isChannelInCategory,
  removeLiveCategory,
  renameLiveCategory,
  setChannelInCategory,
} from './editLiveCategories'
import {groupLiveChannelsByCategory} from './groupLiveChannelsByCategory'
import {
  clearedLiveCategoriesConfig,
  collectPlaylistCategoryGroups,
  emptyLiveCategoriesConfig,
  normalizeLiveCategoriesConfig,
  parseLiveCategoriesJson,
  resolvePanelLiveCategoriesConfig,
  serializeLiveCategoriesJson,
} from './liveCategories'

const make = (name: string, groupTitle = '', streamUrl = `http://a/${name}`): CatalogChannel => ({
  name,
  groupTitle,
  streamUrl,
})
const show = (channels: CatalogChannel[], json?: string | null) =>
  groupLiveChannelsByCategory(channels, json).map(row => [
    row.label,
    ...row.channels.map(channel => channel.name),
  ])

test('makes one category of each group title', () => {
  const channels = [
    make('a', 'Новости'),
    make('b', 'Новости'),
    make('c', 'Спорт'),
    make('d', 'Новости HD'),
    make('e', 'Спорт HD'),
    make('f', 'todos los canales'),
    make('g', 'Deportes'),
    make('h', 'deportes '),
    make('i', '⚽'),
    make('j', 'Sin URL', ' '),
  ]
  const groups = collectPlaylistCategoryGroups(channels)
  expect(groups.map(({name, channelCount}) => [name, channelCount])).toEqual(
    expect.arrayContaining([
      ['Новости', 2],
      ['Спорт', 1],
      ['Новости HD', 1],
      ['Спорт HD', 1],
      ['Todos Los Canales', 1],
      ['Deportes', 2],
      ['⚽', 1],
    ]),
  )
  expect(groups).toHaveLength(7)
  expect(new Set([...groups.map(group => group.id), 'todos-los-canales']).size).toBe(8)
})

test('finds stored channels whose URL the client has shortened since', () => {
  const channelKeys = [
    'http://tv.example/live/u/p/7.m3u8?token=old',
    'http://tv.example/u/p/8',
    'http://gone/1',
  ]
  const json = JSON.stringify({
    categories: [
      {id: 'cine', name: 'Cine', channelKeys},
      {id: 'x', name: 'X', channelKeys: []},
    ],
  })
  const channels = [
    make('8', '', 'http://TV.example/live/U/P/8.ts'),
    make('7', '', 'http://tv.example/u/p/7'),
    make('9', '', 'http://tv.example/u/p/9'),
  ]
  expect(show(channels, json)).toEqual([
    ['Todos los canales', '8', '7', '9'],
    ['Cine', '8', '7'],
  ])
  const config = parseLiveCategoriesJson(json)!
  expect(isChannelInCategory(config, 'cine', 'http://tv.example/u/p/7')).toBe(true)
  expect(
    setChannelInCategory(config, 'cine', 'http://tv.example/u/p/8.ts', true).categories[1].channelKeys,
  ).toEqual(channelKeys)
  expect(
    setChannelInCategory(config, 'cine', 'http://tv.example/u/p/7', false).categories[1].channelKeys,
  ).toEqual(channelKeys.slice(1))
})

test('falls back to the group titles, then to one sorted row', () => {
  const grouped = [make('b', 'Cine'), make('a', 'Cine')]
  expect(show(grouped, '{broken')).toEqual([
    ['Todos los canales', 'b', 'a'],
    ['Cine', 'b', 'a'],
  ])
  expect(show(grouped, serializeLiveCategoriesJson(clearedLiveCategoriesConfig(true)))).toEqual([
    ['Todos los canales', 'b', 'a'],
  ])
  expect(show([make('b'), make('a')])).toEqual([['Todos los canales', 'a', 'b']])
  expect(show([], '{"categories":[]}')).toEqual([])
})

test('puts a stored config in order', () => {
  const channelKeys = [' http://a ', 'http://a', '', 7]
  const {categories, ...flags} = normalizeLiveCategoriesConfig({
    version: 4,
    userConfigured: 'yes',
    categories: [
      null,
      {name: 'N'.repeat(100), channelKeys},
      {id: 'todos-los-canales', name: 'Todo', channelKeys},
    ],
  })
  expect(flags).toEqual({version: 1, playlistHasCategories: false, userConfigured: false})
  expect(categories).toEqual([
    {id: 'cat-0', name: 'N'.repeat(80), system: false, channelKeys: ['http://a', '7']},
    {id: 'todos-los-canales', name: 'Todo', system: true},
  ])
  expect(serializeLiveCategoriesJson(emptyLiveCategoriesConfig())).toBeNull()
})

test('edits a copy', () => {
  const empty = emptyLiveCategoriesConfig()
  const add = (...names: string[]) => names.reduce(addLiveCategory, empty)
  const ids = add('Cine', 'cine', 'Todos los canales', '¡!', 'Nueva categoría').categories.map(
    category => category.id,
  )
  expect(ids).toEqual([
    'todos-los-canales',
    'cine',
    'cine-2',
    'todos-los-canales-2',
    expect.stringMatching(/^cat-\w+$/),
    expect.stringMatching(/^cat-/),
  ])
  expect(renameLiveCategory(add('Cine'), 'cine', ' ').categories[1].name).toBe('Cine')
  expect(renameLiveCategory(add('Cine'), 'cine', 'Films').categories[1].name).toBe('Films')
  expect(removeLiveCategory(empty, 'todos-los-canales')).toEqual(empty)
  expect(removeLiveCategory(add('Cine'), 'cine')).toEqual(clearedLiveCategoriesConfig())
  expect(empty).toEqual(emptyLiveCategoriesConfig())
})

test.each([
  ['saved', addLiveCategory(emptyLiveCategoriesConfig(), 'Cine'), 'Deportes'],
  ['cleared', JSON.stringify(clearedLiveCategoriesConfig()), 'Deportes'],
  ['playlist', '', 'Deportes'],
  ['empty', null, ''],
])('the panel starts from: %s', (source, stored, group) => {
  expect(resolvePanelLiveCategoriesConfig(stored, [make('a', group)]).source).toBe(source)
})
