/*
 * Checks the catalog in two layers. buildShellCatalog is a plain function that tidies entries,
 * falls back to bare names and leaves out what the company doesn't show. useShellCatalog lists the
 * open section's part of that, holds the search text and keeps the marks of channels that failed.
 * The helper open renders the hook and reads its latest result at each call, so a read after an
 * act or a rerender sees the new state.
 */
import {act, renderHook} from '@testing-library/react-native'
import {ALL_MODULES} from '../session/companyModules'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {openAppAlerts} from '../ui/appAlert'
import {buildShellCatalog} from './buildShellCatalog'
import {type ShellCatalogInput, useShellCatalog} from './useShellCatalog'

const entry = (name: string, more: Partial<CatalogChannel> = {}): CatalogChannel => ({
  name,
  streamUrl: `http://tv.example/hls/${name}.m3u8`,
  streamType: 'live',
  ...more,
})
const fill = (count: number) => Array.from({length: count}, (_, id) => entry(`Canal ${id}`))

test('a catalog of up to 800 entries is tidied, a longer one stays the very list it was', () => {
  const untidy = entry('#name: Uno', {streamUrl: 'http://tv.example/live/user/pass/7.ts'})
  // 799 and the untidy one make 800, the last length that is still tidied.
  const short = buildShellCatalog([...fill(799), untidy], null, ALL_MODULES)
  expect(short[799]).toEqual(entry('Uno', {streamUrl: 'http://tv.example/user/pass/7'}))

  const long = [...fill(800), untidy]
  // toBe compares identity: an equal copy of the 801 entries would fail.
  expect(buildShellCatalog(long, null, ALL_MODULES)).toBe(long)
  // 4, 1 and 796 make 801 again, but the entry without a name still has to go, so the list can't
  // stay the same one.
  const holed = [...fill(4), entry(''), ...fill(796)]
  expect(buildShellCatalog(holed, null, ALL_MODULES)).toEqual(holed.filter(({name}) => name))
})

test.each<[string, HomeTheme['channelsCatalog'], HomeTheme['channelsList'], string[]]>([
  ['names without a catalog', [], ['#name', '#name: Canal Sur '], ['Canal Sur']],
  [
    'an older entry that has its stream under "url"',
    [{name: ' Uno ', url: ' http://a/1 '} as never],
    null,
    [' Uno '],
  ],
  ['what the company shows', [entry('Faro', {streamType: 'movie'}), entry('Uno')], null, ['Uno']],
])('browses %s', (_, catalog, names, expected) => {
  // Films are switched off for every row, which is why Faro is missing from the last.
  const shown = buildShellCatalog(catalog, names, {...ALL_MODULES, permitirPeliculas: false})
  expect(shown.map(({name}) => name)).toEqual(expected)
})

describe('the open section', () => {
  beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))
  afterEach(() => jest.restoreAllMocks())

  test('has its channels from the first drawing on that brings a catalog', async () => {
    const seen: number[] = []
    const none: ShellCatalogInput = {
      homeTheme: {channelsCatalog: []},
      companyModules: ALL_MODULES,
      homeSection: 'live',
    }
    const {rerender} = await renderHook(
      (input: ShellCatalogInput) => void seen.push(useShellCatalog(input).displayChannels.length),
      {initialProps: none},
    )
    // Forgets the drawings without a catalog. A list filled only by a later effect would be seen
    // as 0 first and leave the set with 0 and 3.
    seen.length = 0
    await rerender({...none, homeTheme: {channelsCatalog: fill(3)}})
    expect(new Set(seen)).toEqual(new Set([3]))
  })

  const open = async (channelsCatalog: CatalogChannel[], homeSection: ShellCatalogInput['homeSection']) => {
    const props = {homeTheme: {channelsCatalog}, companyModules: ALL_MODULES, homeSection}
    const shell = await renderHook(useShellCatalog, {initialProps: props as ShellCatalogInput})
    const read = () => shell.result.current
    return {
      read,
      // The change goes over the opening props, not over the last change, so a section shown
      // earlier doesn't carry over.
      show: (change: Partial<ShellCatalogInput>) => shell.rerender({...props, ...change}),
      names: () => read().displayChannels.map(({name}) => name),
      failed: () =>
        read().displayChannels.flatMap(({name, platformIncompatible}) => (platformIncompatible ? name : [])),
      // The index counts in the list as it is displayed at that moment, not in the catalog.
      fail: (index: number) =>
        act(async () => void read().markPlatformIncompatible(read().displayChannels[index])),
    }
  }

  test('lists its channels or stations by name', async () => {
    const radio = entry('Onda', {streamType: 'radio'})
    const {read, show, names} = await open([entry('Canal 10'), radio, entry('canal 2')], 'live')
    // Digits compare as numbers and case is ignored; by plain character order 'Canal 10' would
    // come first.
    expect(names()).toEqual(['canal 2', 'Canal 10'])
    await act(async () => read().setChannelSearchQuery('dos'))
    expect(read().channelSearchQuery).toBe('dos')

    await show({homeSection: 'radio'})
    expect(names()).toEqual(['Onda'])
    // The search text belongs to the section it was typed in and is empty in the next.
    expect(read().channelSearchQuery).toBe('')
    await show({homeSection: 'movie'})
    expect(names()).toEqual([])
  })

  test('a failed channel is marked and told once, and the marks never lock the viewer out', async () => {
    const catalog = [entry('A'), entry('B'), entry('C')]
    const {read, show, fail, failed} = await open(catalog, 'live')
    // The alerts live outside the hook and may hold some from before, so only those after this
    // count are compared.
    const alertsBefore = openAppAlerts.get().length
    await fail(0)
    await fail(0)
    expect(failed()).toEqual(['A'])
    expect(openAppAlerts.get().slice(alertsBefore)).toMatchObject([
      {
        title: 'Canal no compatible',
        message: 'A no es compatible en ANDROID. Se omitirá automáticamente.',
      },
    ])
    // The mark sits on the displayed entry; the catalog's own object is left as it was.
    expect(catalog[0].platformIncompatible).toBeUndefined()

    await fail(1)
    expect(failed()).toEqual(['A', 'B'])
    // C is the last of three without a mark. Marking it too would leave nothing to play, so all
    // marks are dropped instead.
    await fail(2)
    expect(failed()).toEqual([])

    await fail(1)
    expect(read().isPlatformIncompatible(catalog[1])).toBe(true)
    // The entries are the same objects, but a new array counts as a new catalog, and the marks
    // start over.
    await show({homeTheme: {channelsCatalog: [...catalog]}})
    expect(failed()).toEqual([])
  })

  test('a nameless channel that fails marks no other', async () => {
    // Both share one name and differ only in their stream, so a mark kept by name would hit the
    // second as well.
    const nameless = (id: number) => entry('#name', {streamUrl: `http://tv.example/${id}`})
    const {fail, read} = await open([nameless(1), nameless(2), entry('A')], 'live')
    await fail(0)
    expect(read().displayChannels.map(channel => !!channel.platformIncompatible)).toEqual([
      true,
      false,
      false,
    ])
  })
})
