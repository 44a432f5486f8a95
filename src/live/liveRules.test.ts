/*
 * Pins how Live TV lists, finds, ranks and lays out channels, by calling the plain functions
 * without rendering a screen. Entries come from `channel`, a live one by default, and each case
 * overrides only the members it is about. Several cases compare by identity, so the same objects
 * have to be passed in and expected back.
 */
import type {CatalogChannel} from '../theme/catalogTypes'
import {getShellLayout} from '../ui/useShellLayout'
import {buildTopViewedLiveRows} from './buildTopViewedLiveRows'
import {
  buildChannelIndexMap,
  resolveChannelCatalogIndex,
  resolveChannelFullCatalogIndex,
} from './channelIndexMap'
import {pickChannelFromFilteredList, playChannelFromFilteredList} from './filteredChannelPick'
import {getSortedLiveChannels, resolveSortedLiveIndex} from './getSortedLiveChannels'
import {resolveCategoryGrid} from './LiveCategoryGridModal'
import {resolveLiveGrid} from './liveGridLayout'
import {resolveChannelsPanelSize} from './resolveChannelsPanelSize'
import {findNextInRing, listHeroChannels} from './useLiveHero'

// Jest lifts this call above the imports, so the modules imported above already get the fake
// video.
jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

/**
 * The address is made from the argument, not from `more`: `channel('Uno', {name: 'Canal Uno'})`
 * keeps the stream of "Uno", which the lookups by stream rely on.
 */
const channel = (name: string, more: Partial<CatalogChannel> = {}): CatalogChannel => ({
  name,
  streamUrl: `http://tv.example/${name}.m3u8`,
  streamType: 'live',
  ...more,
})

// The last value says whether the entry is listed. The address can overrule the kind: `/movie/`
// takes an entry marked live off the list, while an address that lacks "live" leaves one on it.
test.each<[string, Partial<CatalogChannel>, boolean]>([
  ['a channel of films', {groupTitle: 'Cine'}, true],
  [
    'a channel for children whose address lost its "live"',
    {groupTitle: 'Infantil', streamUrl: 'http://a/u/p/7'},
    true,
  ],
  ['a channel with a year in its name', {name: 'Éxitos 2019', groupTitle: 'Documentales'}, true],
  ['a kind in capitals', {streamType: ' LIVE '}, true],
  ['a film stored as live', {streamUrl: 'http://a/movie/u/p/7.mkv'}, false],
  ['a film without a kind', {name: 'Faro (2019)', streamType: undefined, groupTitle: 'Películas'}, false],
  ['a station', {streamType: 'radio'}, false],
])('Live TV and %s', (_, more, isListed) => {
  expect(getSortedLiveChannels([channel('Uno', more)])).toHaveLength(isListed ? 1 : 0)
})

test('channels stand by name, numbers by value, equal names as they came', () => {
  // The two spellings of "cine uno" count as equal, so their order here must survive the sort.
  // "Canal 10" comes before "Canal 2" to show that digits are compared as numbers.
  const names = ['Ñu', 'Canal 10', 'cine uno', 'Zeta', 'Canal 2', 'Cine Uno', 'Á TV', 'Nova', '13 TV']
  const catalog = names.map(name => channel(name))
  const sorted = getSortedLiveChannels(catalog)
  expect(sorted.map(({name}) => name)).toEqual([
    '13 TV',
    'Á TV',
    'Canal 2',
    'Canal 10',
    'cine uno',
    'Cine Uno',
    'Nova',
    'Ñu',
    'Zeta',
  ])
  // `toBe` asks for the same array and not just an equal one, so it fails if the catalog is sorted
  // anew on each call.
  expect(getSortedLiveChannels(catalog)).toBe(sorted)

  // The name "x" is unknown, so only the stream can match, despite blanks around it and capitals
  // in its scheme and host. 6 is the place in the sorted list; in the catalog "Nova" is at 7.
  expect(resolveSortedLiveIndex(catalog, {...channel('x'), streamUrl: ' HTTP://TV.example/Nova.m3u8 '})).toBe(
    6,
  )
  // Its position in another list would start an unrelated channel.
  expect(resolveSortedLiveIndex(catalog, channel('Canal 3'))).toBe(-1)
})

describe('a channel is found again', () => {
  // Without a stream address the twins can be told apart only as objects.
  const twins = [channel('Noticias', {streamUrl: ''}), channel('Noticias', {streamUrl: ''})]
  const list = [channel('Uno'), channel('Dos'), ...twins]
  const positions = buildChannelIndexMap(list)

  test.each<[string, CatalogChannel | null, number, number]>([
    ['by its stream, under another name', channel('Uno', {name: 'Canal Uno'}), 0, 0],
    ['by the only name, with another stream', channel('Dos', {streamUrl: 'http://b/2'}), 1, 1],
    ['as the very entry, when names are shared', twins[1], 2, 3],
    ['not by a name that others share', {...twins[1]}, 2, -1],
    ['not at all', channel('Tres'), -1, -1],
    ['not without a channel', null, -1, -1],
  ])('%s', (_, wanted, mapped, scanned) => {
    // The map holds the first position of a name, so the second twin and its copy both give 2. The
    // scan finds the twin itself at 3, and for the copy, which is no member of the list, it
    // refuses the shared name.
    expect(resolveChannelCatalogIndex(list, wanted, positions)).toBe(mapped)
    expect(resolveChannelFullCatalogIndex(list, wanted)).toBe(scanned)
  })
})

test('a pick in a search selects the channel of the whole list', () => {
  const catalog = ['Uno', 'Dos', 'Tres'].map(name => channel(name))
  // All callbacks write to this one array, so their order relative to each other is checked too.
  const calls: string[] = []
  const pick = {
    catalog,
    filteredList: [catalog[2]],
    filteredIndex: 0,
    setListSelIndex: (index: number) => void calls.push(`list ${index}`),
    setPreviewSelIndex: (index: number) => void calls.push(`preview ${index}`),
  }
  // An active search moves the selection but not the preview, hence a single call. Playing moves
  // the preview as well and adds three.
  expect(pickChannelFromFilteredList({...pick, searchQuery: 'tres'})).toBe(2)
  expect(playChannelFromFilteredList({...pick, onPlay: index => void calls.push(`play ${index}`)})).toBe(2)
  expect(calls).toEqual(['list 2', 'list 2', 'preview 2', 'play 2'])
  expect(pickChannelFromFilteredList({...pick, filteredList: [channel('Cuatro')]})).toBe(-1)
  // Without a filtered list the index is taken as one of the catalog, and -1 is turned down.
  expect(pickChannelFromFilteredList({...pick, filteredList: null, filteredIndex: -1})).toBe(-1)
  // Still 4: the two failed picks called nothing.
  expect(calls).toHaveLength(4)
})

test('the most viewed keep the order of their statistics, each channel once', () => {
  // The station called "Cine" comes first on purpose: it isn't live, so the name must lead to
  // index 2.
  const catalog = [
    channel('Cine', {streamType: 'radio'}),
    channel('Deportes', {tvgLogo: 'http://a/d.png'}),
    channel('Cine'),
  ]
  // "DEPORTES" repeats the first statistic and "Canal X" has no channel, so "Cine" gets rank 2
  // though it is fourth. Plays of 7.9 become 7, and -1 becomes 0.
  const stats = ['deportes ', 'Canal X', 'DEPORTES', 'Cine'].map((nombreCanal, at) => ({
    nombreCanal,
    totalReproducciones: at === 0 ? 7.9 : -1,
  }))
  expect(buildTopViewedLiveRows({stats, catalog})).toEqual([
    {title: 'Deportes', logo: 'http://a/d.png', channel: catalog[1], index: 1, rank: 1, plays: 7},
    {title: 'Cine', logo: '', channel: catalog[2], index: 2, rank: 2, plays: 0},
  ])
  expect(buildTopViewedLiveRows({stats, catalog, limit: 1})).toHaveLength(1)
})

test('the hero goes round its first 24 channels, the most viewed first', () => {
  const channels = Array.from({length: 30}, (_, id) => channel(`Canal ${id}`))
  const ring = listHeroChannels(channels, [])
  expect(ring).toEqual(channels.slice(0, 24))
  expect(findNextInRing(ring, channels[23], 1)).toBe(channels[0])
  expect(findNextInRing(ring, channels[0], -1)).toBe(channels[23])
  // `channels[29]` is outside the ring and counts as its first member, so a step forward gives the
  // second.
  expect(findNextInRing(ring, channels[29], 1)).toBe(channels[1])
  expect(findNextInRing([], null, 1)).toBeUndefined()
  // A most viewed channel leads the ring even from beyond the first 24.
  expect(listHeroChannels(channels, [channels[29]]).slice(0, 2)).toEqual([channels[29], channels[0]])
})

// For the tablet, 800 * 0.022 rounds to a gap of 18 and 800 * 0.28 is a minimum of 224. 818 / 242
// gives 3 columns, and (788 - 36) / 3 gives 250. The narrow list has room for one column but gets
// the least of two, so its tiles shrink to 64.
test.each([
  ['a phone', 390, 844, 390, {gap: 10, columns: 3, tileWidth: 119}],
  ['a small phone', 320, 640, 320, {gap: 10, columns: 3, tileWidth: 96}],
  ['a tablet', 800, 1280, 800, {gap: 18, columns: 3, tileWidth: 250}],
  ['a narrow list', 390, 844, 150, {gap: 10, columns: 2, tileWidth: 64}],
])('the stations of %s', (_, width, height, listWidth, grid) => {
  expect(resolveLiveGrid({width, height}, listWidth)).toEqual(grid)
})

// 491 and 492 are the two sides of the step from two columns to three.
test.each([
  [491, 2],
  [492, 3],
  [947, 5],
  [1920, 6],
])('a category page %i wide has %i columns', (width, columns) => {
  expect(resolveCategoryGrid(width).columns).toBe(columns)
})

// The phone takes the full width whatever share the company sets, and a company's 90 percent still
// ends at 640.
test.each([
  ['a phone', 390, 844, {channelsPanelWidthPct: 20}, {channelColWidth: '100%', channelsListMaxHeight: 229}],
  ['the layout decides', 1440, 900, {}, {channelColWidth: 245, channelsListMaxHeight: 648}],
  [
    'the company decides',
    1440,
    900,
    {channelsPanelWidthPct: 90, channelsPanelMaxPx: 9000},
    {channelColWidth: 640},
  ],
])('the channel list beside the player: %s', (_, width, height, theme, size) => {
  // `toMatchObject` lets a row leave out members, as the last one does with the height.
  expect(resolveChannelsPanelSize(getShellLayout(width, height), theme)).toMatchObject(size)
})
