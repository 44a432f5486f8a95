import {dropSentLogos, listLogoUpdates, listUnremovedLogos} from './logoEdits'

test('only edited channels are sent, in their order, an emptied logo as none', () => {
  const channels = ['A', 'B', 'C'].map(name => ({name, streamUrl: ` http://tv.example/${name} `}))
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
  const now = {a: 'https://x/a2.png', b: '', c: 'https://x/c.png'}
  expect(dropSentLogos(now, sent)).toEqual({a: 'https://x/a2.png', c: 'https://x/c.png'})
})

test('of the emptied logos, those that came with the list are there as before', () => {
  const list = (logos: Record<string, string | null>) =>
    Object.entries(logos).map(([name, tvgLogo]) => ({name, tvgLogo, streamUrl: `http://tv.example/${name}`}))
  const before = list({own: 'own.png', covered: 'own.png', fromList: 'list.png', replaced: 'a.png'})
  const after = list({own: null, covered: 'list.png', fromList: 'list.png', replaced: 'a.png'})
  const updates = before.map(({name, streamUrl}) => ({
    streamUrl,
    logoUrl: name === 'replaced' ? 'a.png' : null,
  }))
  expect(listUnremovedLogos(updates, before, after).map(({name}) => name)).toEqual(['fromList'])
})
