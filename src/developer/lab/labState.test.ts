/*
 * Checks the pure list and verdict updates of labState together with labRecord, which holds the
 * current state in memory and writes it to storage. An update takes a state and returns the next
 * one, so some tests chain updates directly and others hand them to `labRecord.change` and force
 * the write with `store`. Storage, foreground state and the news between tabs are fakes. Another
 * tab is played by `saveLabState`, which writes to storage past the record, and by
 * `changeInOtherWindow`, which then tells the listeners. The record outlives each test, so it has
 * to be emptied before the next one.
 */
import {act, renderHook} from '@testing-library/react-native'
import {setForeground} from '../../platform/appState.fake'
import {keyValueStore} from '../../platform/keyValueStore'
import {stored} from '../../platform/stores.fake'
import {labRecord, loadLabState, saveLabState, useLabRecord} from './labRecord'
import {
  addItemsToList,
  addItemToList,
  createList,
  decisionKey,
  deleteList,
  EMPTY_LAB,
  type LabState,
  markSent,
  readDecisionKey,
  removeDecision,
  removeItemFromList,
  renameList,
  upsertDecision,
  upsertDecisions,
} from './labState'

jest.mock('../../platform/appState', () => jest.requireActual('../../platform/appState.fake'))
jest.mock('../../platform/device', () => ({...jest.requireActual('../../platform/device'), isBrowser: true}))
jest.mock('../../platform/keyValueStore', () => jest.requireActual('../../platform/stores.fake'))
// Jest lifts these mocks above the imports and lets a factory use an outer variable only if its
// name begins with "mock". The set is first touched when somebody subscribes, after its
// declaration has run.
jest.mock('../../platform/pageNews', () => ({
  listenToStoredChange: (handler: (key: string) => void) => {
    mockListeners.add(handler)
    return () => mockListeners.delete(handler)
  },
}))

const mockListeners = new Set<(key: string) => void>()
/**
 * Only passes on the key. What the other tab wrote must be in storage before this is called.
 */
const changeInOtherWindow = (key: string) => {
  for (const tell of mockListeners) tell(key)
}

const KEY = 'tovix_dev_channel_lab_v1'

// The order matters: `open` writes out a change that is still pending, so a leftover of the
// previous test must be flushed before storage is cleared, or it would come back.
beforeEach(() => {
  labRecord.store()
  stored.clear()
  labRecord.open()
})

/**
 * `change` alone leaves the write for later; `store` does it now and tells whether the browser
 * took it.
 */
function changeAndStore(update: (state: LabState) => LabState): boolean {
  labRecord.change(update)
  return labRecord.store()
}

function withLists(count: number): LabState {
  let state = EMPTY_LAB
  for (let index = 1; index <= count; index++) state = createList(state, `Lista ${index}`).state
  return state
}

test.each([
  [' ', 'Escriba un nombre para la lista.'],
  [' LISTA 1 ', 'Ya existe una lista con ese nombre.'],
])('a list called "%s" is refused', (name, error) => {
  // Names are compared trimmed and in lower case, so " LISTA 1 " meets the existing "Lista 1".
  const state = withLists(1)
  expect(createList(state, name)).toEqual({state, list: null, error})
})

test('the list that the browser would not keep is refused, and fits once another one is gone', () => {
  const full = withLists(50)
  const refused = createList(full, 'Una más')
  expect(refused.error).toContain('50 listas')
  // The same object, not a copy: a refusal leaves the state untouched.
  expect(refused.state).toBe(full)

  // Deleting one leaves 49, so the new list is the 50th. Saving and loading shows that reading
  // keeps a full set too.
  const {state} = createList(deleteList(full, full.lists[0].id), 'Una más')
  saveLabState(state)
  expect(loadLabState().lists.at(-1)?.name).toBe('Una más')
})

test('an item gets what it lacks; its address stands in a list once', () => {
  const {state, list} = createList(EMPTY_LAB, 'Mía')
  const id = list?.id ?? ''
  expect(addItemToList(state, id, {url: ' '})).toEqual({ok: false, error: 'URL requerida.'})

  const added = addItemToList(state, id, {url: ' http://a/1 ', name: ' '})
  // Narrows the result to the successful case for TypeScript, which an `expect` would not do.
  if (!added.ok) throw new Error(added.error)
  const [item] = added.state.lists[0].items
  expect(item).toMatchObject({
    name: 'Canal sin nombre',
    url: 'http://a/1',
    groupTitle: 'Tovix Lab',
    kind: 'live',
    transport: 'auto',
  })
  // A repeated address and an unknown list both count as success and leave the lists as they were.
  expect(addItemToList(added.state, id, {url: 'http://a/1', name: 'Otra vez'})).toEqual(added)
  expect(addItemToList(added.state, 'gone', {url: 'http://a/2'})).toEqual(added)
  expect(removeItemFromList(added.state, id, item.id)).toEqual(state)
  expect(renameList(state, id, ' Tuya ').lists[0].name).toBe('Tuya')
  expect(renameList(state, id, ' ')).toBe(state)
})

test('a verdict belongs to a company and an address; only its logo outlives the next one', () => {
  const verdict = {name: 'Uno', logo: 'l.png', transport: 'direct', verdict: 'ok'} as const
  const first = upsertDecision(EMPTY_LAB, 'c1 ', ' http://a::1 ', verdict)
  const key = decisionKey('c1 ', 'http://a::1')
  // The key is split at its first "::", so an address may contain another one.
  expect(readDecisionKey(key)).toEqual({companyKey: 'c1 ', url: 'http://a::1'})
  expect(['::x', 'x::', 'x'].map(readDecisionKey)).toEqual([null, null, null])
  expect(first.decisions[key]).toMatchObject(verdict)

  // The cast lets a value past the type check that stored data could hold. Whatever isn't "ok"
  // becomes "fail"; the missing name and transport fall back to their defaults, while the logo is
  // taken from the earlier verdict.
  const second = upsertDecision(first, 'c1 ', 'http://a::1', {verdict: 'down' as 'fail'})
  expect(second.decisions[key]).toMatchObject({
    name: '',
    logo: 'l.png',
    transport: 'auto',
    verdict: 'fail',
  })
  expect(removeDecision(second, 'c1 ', ' http://a::1').decisions).toEqual({})
})

test('news of a verdict that was given anew meanwhile changes nothing', () => {
  const first = upsertDecision(EMPTY_LAB, 'c1', 'u', {verdict: 'ok', isUnsent: true})
  expect(markSent(first, first.decisions).decisions['c1::u'].isUnsent).toBeUndefined()

  // `markSent` recognises a decision by its `testedAt`, which counts milliseconds. Without the
  // clock set ahead, both verdicts could carry the same time and the second would lose its
  // `isUnsent`.
  jest.useFakeTimers({now: Date.now() + 1})
  const second = upsertDecision(first, 'c1', 'u', {verdict: 'fail', isUnsent: true})
  jest.useRealTimers()
  expect(markSent(second, first.decisions)).toEqual(second)
})

// Each row gives a title, the stored text and the state read from it. Damage costs only the broken
// part: a list without a name gets one, an item without an address is dropped, a verdict of
// unknown kind is read as "fail", and an entry without any verdict is left out.
test.each([
  ['nothing', null, EMPTY_LAB],
  ['no JSON', '{"lists"', EMPTY_LAB],
  ['null', 'null', EMPTY_LAB],
  [
    'lists of another kind',
    '{"lists":{},"decisions":{"a::b":1},"baseUrl":"http://b"}',
    {lists: [], decisions: {}, baseUrl: 'http://b'},
  ],
  [
    'a list without name and items',
    '{"lists":[null,{"id":"l1"},{"id":"l2","name":"Mía","items":[1,{"id":"i1"},{"id":"i2","url":"u"}]}]}',
    {
      lists: [
        {id: 'l1', name: 'Lista 1', createdAt: '', items: []},
        {
          id: 'l2',
          name: 'Mía',
          createdAt: '',
          items: [expect.objectContaining({id: 'i2', name: 'Canal sin nombre'})],
        },
      ],
      decisions: {},
      baseUrl: '',
    },
  ],
  [
    'a verdict of an unknown kind',
    '{"decisions":{"a::b":{"verdict":"maybe","transport":7},"a::c":{"name":"Uno"},"a::d":null}}',
    {
      lists: [],
      decisions: {'a::b': {name: '', logo: '', transport: '7', verdict: 'fail', testedAt: ''}},
      baseUrl: '',
    },
  ],
])('where %s is stored, the lab opens with what can be read', (_, text, state) => {
  if (text) stored.set(KEY, text)
  expect(loadLabState()).toEqual(state)
})

describe('with the lab open in another tab', () => {
  // Reads storage, not the record, so changes still pending here are unknown to the other tab.
  const inOtherTab = (update: (state: LabState) => LabState) => saveLabState(update(loadLabState()))
  const addList = (name: string) => (state: LabState) => createList(state, name).state
  // Ids are random, so lists are looked up by name when the update runs. If the name is gone, the
  // empty id matches no list and nothing changes.
  const addTo = (name: string, url: string) => (state: LabState) =>
    addItemsToList(state, findList(state, name)?.id ?? '', [{url}])
  const remove = (name: string) => (state: LabState) => deleteList(state, findList(state, name)?.id ?? '')
  const findList = (state: LabState, name: string) => state.lists.find(list => list.name === name)
  const summarize = ({lists}: LabState) =>
    lists.map(({name, items}) => [name, ...items.map(({url}) => url)].join(' '))

  // Both tabs start from the stored lists A, B and C, with channel 1 in A. The fake clock has to
  // be in place before the first change; moving it on sets the start apart from what the tests do.
  beforeEach(() => {
    jest.useFakeTimers()
    for (const name of ['A', 'B', 'C']) labRecord.change(addList(name))
    changeAndStore(addTo('A', '1'))
    jest.advanceTimersByTime(1000)
  })
  afterEach(() => jest.useRealTimers())

  // Own changes are laid over what the other tab stored, hence "Theirs" before "Mine" and "A 1 3
  // 2". A deletion beats an addition: each tab removes the list that the other one adds to, and
  // only C is left.
  test.each([
    ['new lists of both stay', [addList('Mine')], [addList('Theirs')], ['A 1', 'B', 'C', 'Theirs', 'Mine']],
    [
      'two new ones of one name stay apart',
      [addList('New')],
      [addList('new')],
      ['A 1', 'B', 'C', 'new', 'New (2)'],
    ],
    ['what either deletes is gone', [remove('A'), addTo('B', '2')], [remove('B'), addTo('A', '2')], ['C']],
    [
      'one list takes the channels of both, each once',
      [addTo('A', '2')],
      [addTo('A', '3'), addTo('A', '2')],
      ['A 1 3 2', 'B', 'C'],
    ],
  ])('%s', (_, mine, theirs, expected) => {
    // Own changes wait in memory while the other tab writes; `store` then has to merge the two.
    for (const update of mine) labRecord.change(update)
    for (const update of theirs) inOtherTab(update)
    labRecord.store()
    expect(summarize(labRecord.read().state)).toEqual(expected)
    expect(summarize(loadLabState())).toEqual(expected)
  })

  test('what both write at the same moment is stored in the end', async () => {
    const lab = await renderHook(useLabRecord)
    // Kept from before the own write, so that the other tab can later save a state that knows
    // nothing of it.
    const before = loadLabState()
    await act(() => changeAndStore(state => remove('B')(addList('Mine')(state))))
    // Overwrites the own write: B is back and "Mine" is gone from storage until the news makes the
    // record apply its changes again.
    saveLabState(addList('Theirs')(before))
    await act(() => changeInOtherWindow(KEY))
    await act(() => jest.advanceTimersByTime(1000))
    expect(summarize(loadLabState())).toEqual(['A 1', 'C', 'Theirs', 'Mine'])
    await lab.unmount()
  })

  test('the last verdict counts, and the other tab’s changes show at once', async () => {
    const lab = await renderHook(useLabRecord)
    const judge = (url: string, verdict: 'ok' | 'fail') => (state: LabState) =>
      upsertDecision(state, 'c', url, {verdict})
    inOtherTab(judge('1', 'ok'))
    // The later `testedAt` wins, so the verdicts need different times. For address 1 the own
    // "fail" comes last, for address 2 the other tab's "ok".
    jest.advanceTimersByTime(5)
    await act(() => labRecord.change(state => judge('2', 'fail')(judge('1', 'fail')(state))))
    jest.advanceTimersByTime(5)
    inOtherTab(judge('2', 'ok'))
    await act(() => changeInOtherWindow(KEY))
    expect(lab.result.current.state.decisions).toMatchObject({
      'c::1': {verdict: 'fail'},
      'c::2': {verdict: 'ok'},
    })
    await lab.unmount()
    expect(loadLabState()).toEqual(labRecord.read().state)
  })
})

test('a change that the browser refuses is shown and known as not stored', () => {
  const refuse = jest.spyOn(keyValueStore, 'set').mockReturnValue(false)
  expect(changeAndStore(state => createList(state, 'Mía').state)).toBe(false)
  refuse.mockRestore()
  expect(labRecord.read()).toMatchObject({isStored: false, state: {lists: [{name: 'Mía'}]}})
  expect(stored.has(KEY)).toBe(false)
  // An update that changes nothing still leads to a write, because the earlier change is not
  // stored yet.
  expect(changeAndStore(state => state)).toBe(true)
  expect(JSON.parse(stored.get(KEY) as string).lists).toHaveLength(1)
})

test('where the browser has no room for all, the lists and what only the lab knows stay', () => {
  // Taken before the spy is set, since calling `keyValueStore.set` within the mock would call the
  // mock again.
  const {set} = keyValueStore
  const refuseLong = jest
    .spyOn(keyValueStore, 'set')
    .mockImplementation((key, text) => text.length < 1000 && set(key, text))
  changeAndStore(state => createList(state, 'Mía').state)
  // Without `isUnsent` and with a transport other than "auto", these count as known to the backend
  // and may be dropped. At about 100 characters each, twenty of them exceed the 1000 that the mock
  // accepts.
  const known = Array.from({length: 20}, (_, index) => ({streamUrl: `u${index}`, transport: 'raw'}))
  changeAndStore(state => upsertDecisions(state, 'c1', known))
  expect(changeAndStore(state => upsertDecision(state, 'c1', 'mine', {isUnsent: true}))).toBe(true)
  refuseLong.mockRestore()
  // Memory keeps all 21; only the stored copy is cut down to the unsent one.
  expect(Object.keys(labRecord.read().state.decisions)).toHaveLength(21)
  expect(loadLabState()).toMatchObject({lists: [{name: 'Mía'}], decisions: {'c1::mine': {isUnsent: true}}})
  expect(Object.keys(loadLabState().decisions)).toHaveLength(1)
})

test('changes are written together, at the latest when the page is left or the lab opened again', async () => {
  const write = jest.spyOn(keyValueStore, 'set')
  const type = (baseUrl: string) => act(() => labRecord.change(state => ({...state, baseUrl})))
  const lab = await renderHook(useLabRecord)
  for (const text of ['h', 'ht', 'htt']) await type(text)
  expect(write).not.toHaveBeenCalled()
  // Leaving the foreground writes what is pending, without waiting for the timer.
  setForeground(false)
  expect(loadLabState().baseUrl).toBe('htt')
  await type('http')
  await lab.unmount()
  expect(loadLabState().baseUrl).toBe('http')

  // What an answer brings after the lab was closed.
  await type('http:')
  labRecord.open()
  expect(labRecord.read().state.baseUrl).toBe('http:')
  // One write each for going to the background, closing the lab and opening it again; none for the
  // single keystrokes.
  expect(write).toHaveBeenCalledTimes(3)
})
