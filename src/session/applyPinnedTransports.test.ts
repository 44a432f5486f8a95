import type {CatalogChannel} from '../theme/catalogTypes'
import {applyPinnedTransports} from './applyPinnedTransports'
import type {PinnedPlaybackTransports} from './fetchDeveloperPlaybackTransports'

const entry = (name: string, streamUrl: string, streamType = 'live'): CatalogChannel => ({
  name,
  streamUrl,
  streamType,
})
const catalog = [
  entry('uno', 'http://h/live/u/p/1.m3u8?token=a'),
  entry('dos', 'http://h/u/p/2'),
  entry('film', 'http://h/movie/u/p/3.mp4', ''),
]
const pins = (change: Partial<PinnedPlaybackTransports>): PinnedPlaybackTransports => ({
  items: [],
  useValidatedCatalog: false,
  validatedKinds: [],
  ...change,
})
const listNames = (list: CatalogChannel[]) => list.map(({name}) => name)

test('what the operator hid or saw fail is gone, whatever else is said of it', () => {
  const items = [
    {streamKey: 'http://h/u/p/1', verdict: 'ok', transport: 'auto'},
    {streamUrl: 'HTTP://H/u/p/1', verdict: 'FAIL'},
    {streamKey: 'http://h/u/p/2.ts', transport: 'Hidden'},
  ]
  expect(listNames(applyPinnedTransports(catalog, pins({items})))).toEqual(['film'])
})

test('a pinned transport marks its entry, "auto" leaves it as it is', () => {
  const items = [
    {streamKey: 'http://h/u/p/2', transport: 'remux'},
    {streamKey: 'http://h/u/p/1', transport: 'auto'},
  ]
  const [one, two] = applyPinnedTransports(catalog, pins({items}))
  expect(one).toBe(catalog[0])
  expect(two.playbackTransport).toBe('remux')
})

test('only validated films show once there are any; other kinds stay', () => {
  const validated = {useValidatedCatalog: true, validatedKinds: ['MOVIE']}
  const items = [{streamKey: 'http://h/u/p/1'}]
  expect(listNames(applyPinnedTransports(catalog, pins({...validated, items})))).toEqual(['uno', 'dos'])
  expect(applyPinnedTransports(catalog, pins(validated))).toBe(catalog)
})
