/*
 * Checks what a small catalog looks like once the operator's pins are applied. The first tests
 * hide and mark single entries, with pins written in other forms than the catalog's addresses, so
 * that the matching of keys is tested too. The table at the end mixes films, channels and a radio
 * station to show when streams without validation drop out.
 */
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
  // The first two pins meet on the key of "uno", though its address adds a live folder, an
  // extension and a token. The failure wins over the "ok", and upper case makes no difference.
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
  // Compared by identity: an entry without a mark is passed on, not copied.
  expect(one).toBe(catalog[0])
  expect(applyPinnedTransports(catalog, pins({}))).toBe(catalog)
  expect(two.playbackTransport).toBe('remux')
})

/**
 * Radio is not among these kinds, so the station shows in each row.
 */
const validated = {useValidatedCatalog: true, validatedKinds: ['MOVIE', 'live']}
const films = ['uno', 'dos'].map(name => entry(name, `http://h/movie/u/p/${name}.mp4`, 'movie'))
const channels = ['tres', 'cuatro'].map(name => entry(name, `http://h/live/u/p/${name}.m3u8`))
const station = entry('radio', 'http://h/radio/u/p/5', 'radio')
const ok = ({streamUrl}: CatalogChannel) => ({streamKey: streamUrl})
const fail = (channel: CatalogChannel) => ({...ok(channel), verdict: 'fail'})

// In the second row one pin matches "uno", so "dos" goes; the other matches no channel, so live is
// not narrowed and both channels stay.
test.each([
  [
    'only validated streams show of the kinds that were validated',
    [ok(films[0]), ok(channels[1])],
    'uno cuatro radio',
  ],
  [
    'channels that have other addresses by now all show',
    [ok(films[0]), {streamKey: 'http://before/1'}],
    'uno tres cuatro radio',
  ],
  [
    'films that have other addresses by now all show too',
    [fail(channels[0]), ok(channels[1])],
    'uno dos cuatro radio',
  ],
  [
    'a stream seen to fail is none that was validated',
    [ok(films[0]), fail(films[0])],
    'dos tres cuatro radio',
  ],
  ['without a verdict nothing goes', [], 'uno dos tres cuatro radio'],
])('%s', (_, items, expected) => {
  const shown = applyPinnedTransports([...films, ...channels, station], pins({...validated, items}))
  expect(listNames(shown).join(' ')).toBe(expected)
})
