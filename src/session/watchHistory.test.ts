import {act, renderHook} from '@testing-library/react-native'
import {setForeground} from '../platform/appState.fake'
import {keyValueStore, stored} from '../platform/stores.fake'
import type {PlaybackPosition} from '../playback/playbackController.types'
import type {CatalogChannel} from '../theme/catalogTypes'
import {answerAppAlert, openAppAlerts} from '../ui/appAlert'
import {ALL_MODULES} from './companyModules'
import {loadContinueWatching, matchContinueWatchingToCatalog, parseContinueWatching} from './continueWatching'
import {type ContinueWatchingInput, useContinueWatching} from './useContinueWatching'
import {usePlaybackResume} from './usePlaybackResume'
import {useTitleStart} from './useTitleStart'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))

const listKey = 'tovix_continue_watching_v1'
const resumeKey = 'tovix_tv_playback_resume_v1'
const minute = 60_000

const film = (name: string): CatalogChannel => ({
  name,
  streamUrl: `http://h/cine/${name}.mp4`,
  streamType: 'movie',
})
const [marea, faro] = [film('marea'), film('faro')]
const catalog = [marea, faro]

beforeEach(() => {
  jest.useFakeTimers()
  stored.clear()
})
afterEach(() => jest.useRealTimers())

type ClientInput = Omit<ContinueWatchingInput, 'titleStart'> & Parameters<typeof useTitleStart>[0]

function useClient(props: ClientInput) {
  const titleStart = useTitleStart(props)
  const watching = useContinueWatching({...props, titleStart})
  usePlaybackResume({
    ...props,
    isHomeOpen: true,
    livePlaybackIndex: -1,
    listSelIndex: 0,
    restoreLiveCursor: () => {},
    restoreTitle: watching.playAtSavedPlace,
  })
  const {startPositionMillis, storedDurationMillis} = titleStart
  return {...watching, startPositionMillis, storedDurationMillis}
}

/** A client whose viewer and player act by hand; unmounting it and opening another is a restart of the app. */
async function openClient(firstViewer = '', startCatalog = catalog) {
  let viewer = firstViewer
  let shownCatalog = startCatalog
  let position: PlaybackPosition = {streamUrl: '', positionMillis: 0, durationMillis: 0, hasFrame: false}
  const listeners = new Set<() => void>()
  const positionStore = {
    getSnapshot: () => position,
    subscribe: (listener: () => void) => {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
  const opened = {kind: '', channel: null as CatalogChannel | null}
  let mayPlay = true
  const input = (): ClientInput => ({
    viewer,
    catalog: shownCatalog,
    companyModules: ALL_MODULES,
    homeSection: opened.kind,
    mayPlay,
    selectedMovieChannel: opened.kind === 'movie' ? opened.channel : null,
    selectedSeriesChannel: opened.kind === 'series' ? opened.channel : null,
    positionStore,
    openTitle: (kind, channel) => Object.assign(opened, {kind, channel}),
  })
  const client = await renderHook(useClient, {initialProps: input()})
  await client.rerender(input())
  return {
    client,
    opened,
    open: async (kind: string, channel: CatalogChannel | null) => {
      Object.assign(opened, {kind, channel})
      await client.rerender(input())
    },
    setCatalog: async (next: CatalogChannel[]) => {
      shownCatalog = next
      await client.rerender(input())
    },
    signIn: async (next: string) => {
      viewer = next
      Object.assign(opened, {kind: '', channel: null})
      await client.rerender(input())
    },
    setMayPlay: async (next: boolean) => {
      mayPlay = next
      await client.rerender(input())
    },
    act: async (press: () => void) => {
      await act(async () => press())
      await client.rerender(input())
    },
    play: (streamUrl: string, positionMillis: number, hasFrame = true) =>
      act(async () => {
        position = {streamUrl, positionMillis, durationMillis: 100 * minute, hasFrame}
        for (const listener of listeners) listener()
      }),
  }
}

const listSaved = () => loadContinueWatching().map(item => [item.name, item.positionMillis / minute])

test('a film is kept at its minute, and a change of film brings the old one no new place', async () => {
  const {client, open, play} = await openClient()
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await open('movie', faro)
  await play(marea.streamUrl, 31 * minute)
  await play(faro.streamUrl, 31 * minute, false)
  expect(listSaved()).toEqual([['marea', 30]])
  await play(faro.streamUrl, 40 * minute)
  expect(listSaved()).toEqual([
    ['faro', 40],
    ['marea', 30],
  ])
  await play(faro.streamUrl, 93 * minute)
  expect(listSaved()).toEqual([['marea', 30]])
  await client.unmount()
})

test('the list is written now and then, and when the app is left', async () => {
  const {client, open, play} = await openClient()
  await open('movie', marea)
  const write = jest.spyOn(keyValueStore, 'set')
  const countWrites = () => write.mock.calls.filter(([key]) => key === listKey).length
  for (let second = 0; second < 20; second += 0.5) {
    await play(marea.streamUrl, 30 * minute + second * 1000)
    jest.advanceTimersByTime(500)
  }
  expect(countWrites()).toBeLessThanOrEqual(5)
  await play(marea.streamUrl, 50 * minute)
  await act(async () => setForeground(false))
  expect(parseContinueWatching(keyValueStore.get(listKey))[0].positionMillis).toBe(50 * minute)
  await client.unmount()
})

test('a film begun in 1970, before a box has learnt the time, is kept with twenty others', async () => {
  const items = Array.from({length: 20}, (_, index) => ({
    streamKey: `http://h/cine/${index}.mp4`,
    kind: 'movie',
    positionMillis: 30 * minute,
    durationMillis: 100 * minute,
    updatedAt: Date.now() - index * minute,
  }))
  stored.set(listKey, JSON.stringify({v: 1, items}))
  jest.setSystemTime(5 * minute)
  const {client, open, play} = await openClient()
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await play(marea.streamUrl, 31 * minute)
  await client.unmount()
  const kept = parseContinueWatching(keyValueStore.get(listKey))
  expect(kept).toHaveLength(20)
  expect(kept[0]).toMatchObject({streamKey: marea.streamUrl, positionMillis: 31 * minute})
})

test('two tabs keep their films, each at its last minute', async () => {
  const otherTab = (...films: [CatalogChannel, number][]) => {
    const items = films.map(([{name, streamUrl}, at]) => ({
      streamKey: streamUrl,
      kind: 'movie',
      name,
      positionMillis: at * minute,
      durationMillis: 100 * minute,
      updatedAt: Date.now(),
    }))
    stored.set(listKey, JSON.stringify({v: 1, items}))
  }
  const listStored = () =>
    parseContinueWatching(keyValueStore.get(listKey))
      .map(({name, positionMillis}) => `${name} ${positionMillis / minute}`)
      .sort()
  const dune = film('duna')

  const {client, open, play} = await openClient()
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await open('movie', dune)
  otherTab([marea, 50], [faro, 40])
  await play(dune.streamUrl, 20 * minute)
  await open('', null)
  expect(listStored()).toEqual(['duna 20', 'faro 40', 'marea 50'])

  // What this tab has seen to its end stays away, and it shows what the other one left meanwhile.
  await open('movie', dune)
  await play(dune.streamUrl, 95 * minute)
  otherTab([dune, 20], [faro, 60])
  await act(async () => setForeground(true))
  expect(listSaved()).toEqual([['faro', 60]])
  await client.unmount()
  expect(listStored()).toEqual(['faro 60'])
})

test('after a restart the film goes on from its place', async () => {
  const before = await openClient()
  await before.open('movie', marea)
  await before.play(marea.streamUrl, 30 * minute)
  await before.client.unmount()

  const {client, opened, open} = await openClient()
  expect(opened).toEqual({kind: 'movie', channel: marea})
  expect(client.result.current).toMatchObject({
    startPositionMillis: 30 * minute,
    storedDurationMillis: 100 * minute,
  })
  await open('movie', faro)
  expect(client.result.current).toMatchObject({startPositionMillis: 0, storedDurationMillis: 0})
  await open('movie', marea)
  expect(client.result.current.startPositionMillis).toBe(0)
  await client.unmount()
})

test.each([
  ['in its last minutes goes on from there, though no list offers it', 95, marea],
  ['at its end doesn’t begin anew by itself', 100, null],
])('a film that the app was left with %s', async (_, atMinute, channel) => {
  const before = await openClient()
  await before.open('movie', marea)
  await before.play(marea.streamUrl, atMinute * minute)
  expect(before.client.result.current.movieItems).toEqual([])
  await before.client.unmount()

  const {client, opened} = await openClient()
  expect(opened.channel).toBe(channel)
  expect(client.result.current.startPositionMillis).toBe(channel ? atMinute * minute : 0)
  await client.unmount()
})

test('after a restart an episode that the catalog doesn’t list goes on, too', async () => {
  const episode = (number: number): CatalogChannel => ({
    name: `Puerto Gris S01E0${number}`,
    streamUrl: `http://h/series/ana/1/10${number}.mp4`,
    streamType: 'series',
  })
  const before = await openClient('', [episode(1)])
  await before.open('series', episode(5))
  await before.play(episode(5).streamUrl, 30 * minute)
  await before.client.unmount()

  const {client, opened} = await openClient('', [episode(1)])
  expect(opened).toMatchObject({kind: 'series', channel: episode(5)})
  expect(client.result.current.startPositionMillis).toBe(30 * minute)
  await client.unmount()
})

test('a film that a full-screen message interrupted goes on from its place', async () => {
  const {client, open, play, setMayPlay} = await openClient()
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await setMayPlay(false)
  await play('', 0, false)
  await setMayPlay(true)
  expect(client.result.current.startPositionMillis).toBe(30 * minute)
  await client.unmount()
})

test.each([
  ['of eight days ago is forgotten', 8, Date.now(), null],
  ['of yesterday is found by a box that begins in 1970', 1, 5000, marea],
])('a place %s', async (_, daysAgo, openedAt, expected) => {
  const record = {
    v: 1,
    at: Date.now() - daysAgo * 24 * 60 * minute,
    homeSection: 'movie',
    movieKey: marea.streamUrl,
  }
  stored.set(resumeKey, JSON.stringify(record))
  jest.setSystemTime(openedAt)
  const {client, opened} = await openClient()
  expect(opened.channel).toEqual(expected)
  await client.unmount()
})

test('what is half seen goes on from its place in any list: an episode at once, a film on request', async () => {
  const {client, opened, open, play, act: press} = await openClient()
  await open('series', faro)
  await play(faro.streamUrl, 20 * minute)
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await open('', null)
  await press(() => client.result.current.playTitle('series', faro))
  expect(opened.channel).toBe(faro)
  expect(client.result.current.startPositionMillis).toBe(20 * minute)

  await open('', null)
  await press(() => client.result.current.playTitle('movie', marea))
  const [question] = openAppAlerts.get()
  expect(opened.channel).toBeNull()
  await press(() => answerAppAlert(question, question.buttons[1]))
  expect(client.result.current.startPositionMillis).toBe(30 * minute)
  await client.unmount()
})

test('a half-seen episode is offered while its series is there, though the catalog lists fewer episodes', () => {
  const episode = (address: string, name = 'Puerto Gris S02E03') =>
    parseContinueWatching(
      JSON.stringify([{streamKey: address, kind: 'series', name, positionMillis: minute}]),
    )
  const first = {name: 'Puerto Gris S01E01', streamUrl: 'http://h/series/ana/1/101.mp4', groupTitle: 'Series'}
  const find = (...item: Parameters<typeof episode>) =>
    matchContinueWatchingToCatalog(episode(...item), [marea, first]).map(({channel}) => channel)

  const streamUrl = 'http://h/series/ana/1/203.mp4'
  expect(find(streamUrl)).toEqual([{...first, name: 'Puerto Gris S02E03', streamUrl}])
  expect(find(streamUrl, 'Puerto Gris T2 Cap. 4 La niebla')).toHaveLength(1)
  expect(find(streamUrl, 'Puerto S01E01')).toEqual([])
  // The account has another password by now.
  expect(find('http://h/series/ana/0/203.mp4')).toEqual([])
})

test('an episode that the company took out goes, one that the catalog never listed stays, and nothing is lost', async () => {
  const episode = (number: string): CatalogChannel => ({
    name: `Puerto Gris S01E${number}`,
    streamUrl: `http://h/series/ana/1/1${number}.mp4`,
    streamType: 'series',
  })
  const [first, second, unlisted] = ['01', '02', '08'].map(episode)
  const watched = await openClient('', [first, second])
  for (const channel of [second, unlisted]) {
    await watched.open('series', channel)
    await watched.play(channel.streamUrl, 30 * minute)
  }
  await watched.open('', null)
  await watched.client.unmount()

  const {client, setCatalog} = await openClient('', [])
  const listShown = () => client.result.current.seriesItems.map(({name}) => name)
  expect(listShown()).toEqual([])
  await setCatalog([first, second])
  expect(listShown()).toEqual([unlisted.name, second.name])
  await setCatalog([first])
  expect(listShown()).toEqual([unlisted.name])
  // The list that it came from was only away for an hour.
  await setCatalog([first, second])
  expect(listShown()).toEqual([unlisted.name, second.name])
  await client.unmount()
})

test.each([
  [
    'a film in its middle asks',
    {kind: 'movie', progressRatio: 0.5, positionMillis: 10 * minute},
    'Continuar',
    10,
  ],
  [
    'from the start on request',
    {kind: 'movie', progressRatio: 0.5, positionMillis: 10 * minute},
    'Desde 0',
    0,
  ],
  ['a film near its end does not', {kind: 'movie', progressRatio: 0.96, positionMillis: 96 * minute}, '', 96],
  ['an episode never does', {kind: 'series', progressRatio: 0.5, positionMillis: 10 * minute}, '', 10],
  ['15 seconds are no place', {kind: 'series', progressRatio: 0.5, positionMillis: 15_000}, '', 0],
])('%s', async (_, request, answer, expectedMinute) => {
  const {client, opened, act: press} = await openClient()
  await press(() => client.result.current.onPlayContinueWatching({...request, channel: marea}))
  const [alert] = openAppAlerts.get()
  expect(alert?.title).toBe(answer ? '¿Continuamos?' : undefined)
  if (alert)
    await press(() =>
      answerAppAlert(
        alert,
        alert.buttons.find(button => button.text === answer),
      ),
    )
  expect(opened.channel).toBe(marea)
  expect(client.result.current.startPositionMillis).toBe(expectedMinute * minute)
  await client.unmount()
})

test.each([
  ['two logins', 'nubera:ana', 'nubera:beto'],
  ['an open company and a login', 'brumal:', 'nubera:ana'],
])('each viewer of the device has a list of their own: %s', async (_, one, other) => {
  const first = await openClient(one)
  await first.open('movie', marea)
  await first.play(marea.streamUrl, 30 * minute)
  await first.client.unmount()

  const next = await openClient(other)
  expect(next.client.result.current.movieItems).toEqual([])
  expect(next.opened.channel).toBeNull()
  await next.client.unmount()
  const again = await openClient(one)
  expect(again.client.result.current.movieItems).toMatchObject([{name: 'marea', channel: marea}])
  await again.client.unmount()
})

test.each([
  ['this app told its viewers apart', listKey],
  ['their company had logins', `${listKey}:nubera:`],
])('what was watched before %s goes to the first who logs in, to nobody else', async (_, key) => {
  const item = {streamKey: marea.streamUrl, kind: 'movie', name: 'marea', positionMillis: 30 * minute}
  stored.set(key, JSON.stringify({v: 1, items: [item]}))
  const lists = []
  for (const viewer of ['nubera:ana', 'nubera:beto']) {
    const {client} = await openClient(viewer)
    lists.push(client.result.current.movieItems.map(({name}) => name))
    await client.unmount()
  }
  expect(lists).toEqual([['marea'], []])
})

test.each([
  ['the same one comes back', ['nubera:ana', 'nubera:beto']],
  ['another one comes', ['nubera:beto']],
])(
  'what was watched while a company asked nobody for a login starts for no other viewer: %s',
  async (_, viewers) => {
    const watch = async (viewer: string, title: CatalogChannel) => {
      const {client, open, play} = await openClient(viewer)
      await open('movie', title)
      await play(title.streamUrl, 30 * minute)
      await client.unmount()
    }
    await watch('nubera:ana', faro)
    await watch('nubera:', marea)
    const found = []
    for (const viewer of viewers) {
      const {client, opened} = await openClient(viewer)
      found.push([opened.channel, client.result.current.movieItems.map(({name}) => name)])
      await client.unmount()
    }
    expect(found).toEqual(
      [
        [faro, ['faro']],
        [null, []],
      ].slice(-viewers.length),
    )
  },
)

test.each([
  [
    'only watched channels',
    async () =>
      stored.set(`${resumeKey}:nubera:ana`, JSON.stringify({v: 1, at: Date.now(), homeSection: 'live'})),
  ],
  ['only signed in', async () => (await openClient('nubera:ana')).client.unmount()],
])('a film of the time without logins is not told to the next viewer of one who %s', async (_, comeFirst) => {
  await comeFirst()
  const {client, open, play} = await openClient('nubera:')
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await client.unmount()
  const next = await openClient('nubera:beto')
  expect([next.client.result.current.movieItems, next.opened.channel]).toEqual([[], null])
  await next.client.unmount()
})

test('who signed in first and watched nothing leaves nothing of the time before to the next one', async () => {
  const {client, open, play, signIn} = await openClient('nubera:')
  await open('movie', marea)
  await play(marea.streamUrl, 30 * minute)
  await signIn('nubera:ana')
  await client.unmount()
  const next = await openClient('nubera:beto')
  expect([next.client.result.current.movieItems, next.opened.channel]).toEqual([[], null])
  await next.client.unmount()
})

test("a company's viewer takes nothing from who watches their own lists", async () => {
  const own = await openClient()
  await own.open('movie', marea)
  await own.play(marea.streamUrl, 30 * minute)
  await own.client.unmount()

  const {client, opened} = await openClient('nubera:ana')
  expect([client.result.current.movieItems, opened.channel]).toEqual([[], null])
  await client.unmount()
  const again = await openClient()
  expect(again.opened.channel).toBe(marea)
  expect(again.client.result.current.startPositionMillis).toBe(30 * minute)
  await again.client.unmount()
})
