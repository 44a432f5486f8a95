/*
 * Checks how typed channel logos, held by stream key, turn into updates for the server, and which
 * of them still wait after a save or a fresh reading of the list. An empty logo stands for a
 * removal throughout. Several cases give addresses in capitals and keys in lower case, so they
 * also rest on both leading to one key.
 */
import {dropSentLogos, followChannels, listLogoUpdates, listSavedLogos, listUnremovedLogos} from './logoEdits'

test('only edited channels are sent, in their order, an emptied logo as none', () => {
  const channels = ['A', 'B', 'C'].map(name => ({name, streamUrl: ` http://tv.example/${name} `}))
  // D has an edit under its key but no streamUrl to send, so it must drop out of the updates.
  const withoutStream = {name: 'D', url: 'http://tv.example/D'} as never
  const edits = {
    'http://tv.example/c': '',
    'http://tv.example/a': 'https://x/a.png',
    'http://tv.example/d': 'x',
  }
  expect(listLogoUpdates([...channels, withoutStream], edits)).toEqual([
    {streamUrl: 'http://tv.example/A', logoUrl: 'https://x/a.png'},
    {streamUrl: 'http://tv.example/C', logoUrl: null},
  ])
})

test('a logo typed while others are saved goes on waiting', () => {
  const sent = {a: 'https://x/a.png', b: ''}
  // Sent and unchanged, b is done; a was typed over meanwhile and c was not sent, so both stay.
  const now = {a: 'https://x/a2.png', b: '', c: 'https://x/c.png'}
  expect(dropSentLogos(now, sent)).toEqual({a: 'https://x/a2.png', c: 'https://x/c.png'})
})

// The columns are the server's count for two sent logos, the newest list's addresses (null when
// unreadable) and the keys taken as saved. A count of 2 settles it without the list; with 1 and no
// list nobody can tell which, so both count.
test.each([
  ['where the server kept all', 2, [], ['a', 'b']],
  ['where the list has another address for one by now', 1, ['b', 'c'], ['b']],
  ['where it told fewer than the list has', 1, ['a', 'b'], ['a', 'b']],
  ['where it kept none and the list can’t be read', 0, null, []],
  ['where it didn’t say and the list can’t be read', 1, null, ['a', 'b']],
])('which logos were saved, %s', (_, savedCount, newest, saved) => {
  const updates = ['A', 'B'].map(streamUrl => ({streamUrl, logoUrl: 'x.png'}))
  const channels = newest?.map(streamUrl => ({name: streamUrl, streamUrl}))
  expect(Object.keys(listSavedLogos(updates, savedCount, channels ?? null))).toEqual(saved)
})

test('a typed logo follows its channel to another address, and waits no more once it is there', () => {
  const list = (...channels: [name: string, streamUrl: string, tvgLogo?: string][]) =>
    channels.map(([name, streamUrl, tvgLogo]) => ({name, streamUrl, tvgLogo}))
  const before = list(['Uno', 'a/1'], ['Uno', 'a/2'], ['Dos', 'a/3'], ['Tres', 'a/4'], ['Cuatro', 'a/5'])
  const after = list(['Uno', 'a/2'], ['Uno', 'b/1'], ['Dos', 'a/3', 'dos.png'], ['Tres', 'b/4', 'otro.png'])
  // Uno moves from a/1 to b/1, since a/2 bears the same name but was in the old list. The list
  // already shows dos.png, so a/3 is done. Tres moves to b/4, where otro.png still awaits removal.
  // Cuatro is gone from the list and keeps its old key.
  const edits = {'a/1': 'uno.png', 'a/3': 'dos.png', 'a/4': '', 'a/5': 'cuatro.png'}
  expect(followChannels(edits, before, after)).toEqual({'b/1': 'uno.png', 'b/4': '', 'a/5': 'cuatro.png'})
})

test('of the emptied logos, those that came with the list are there as before', () => {
  const list = (logos: Record<string, string | null>) =>
    Object.entries(logos).map(([name, tvgLogo]) => ({name, tvgLogo, streamUrl: `http://tv.example/${name}`}))
  const before = list({own: 'own.png', covered: 'own.png', fromList: 'list.png', replaced: 'a.png'})
  // Here own lost its logo and covered shows another one, so both removals worked; replaced kept
  // its logo but was not emptied.
  const after = list({own: null, covered: 'list.png', fromList: 'list.png', replaced: 'a.png'})
  const updates = before.map(({name, streamUrl}) => ({
    streamUrl,
    logoUrl: name === 'replaced' ? 'a.png' : null,
  }))
  expect(listUnremovedLogos(updates, before, after).map(({name}) => name)).toEqual(['fromList'])
})
