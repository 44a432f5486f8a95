/*
 * Checks how a list becomes playlist text and which base address its entries get. Addresses that
 * only the local machine or network can reach are moved to the public base; the others stay as
 * they are.
 */
import type {LabListItem} from './labState'
import {absolutizeExportUrl, chooseExportBase, listToM3u} from './listToM3u'

const item = (change: Partial<LabListItem>): LabListItem => ({
  id: 'itm_1',
  name: 'Uno',
  url: 'http://cdn.example/1.m3u8',
  logo: ' ',
  groupTitle: 'Tovix Lab',
  kind: 'live',
  transport: 'ts-full',
  ...change,
})

test('a playlist holds each entry as players read it', () => {
  const items = [
    item({name: 'La "Uno", HD'}),
    item({name: 'Dos\n#EXTINF:-1,Falso', url: '/tv/2.m3u8', logo: 'http://l/2.png', groupTitle: ''}),
  ]
  // Quotes would end an attribute early, so they are dropped there but kept in the title. The line
  // break becomes a space, which keeps the false "#EXTINF" inside the name.
  expect(listToM3u({items}, {baseUrl: 'https://tv.example/'}).split('\n')).toEqual([
    '#EXTM3U',
    '#EXTINF:-1 tvg-id="" tvg-name="La Uno, HD" group-title="Tovix Lab",La "Uno", HD',
    'http://cdn.example/1.m3u8',
    '#EXTINF:-1 tvg-id="" tvg-name="Dos #EXTINF:-1,Falso" tvg-logo="http://l/2.png",Dos #EXTINF:-1,Falso',
    'https://tv.example/tv/2.m3u8',
  ])
  expect(listToM3u({items: []})).toBe('#EXTM3U')
})

test.each([
  ['http://192.168.1.9:8080/live/a/b/1.ts?x=1#y', 'https://tv.example/live/a/b/1.ts?x=1#y'],
  ['http://localhost:4100/1', 'https://tv.example/1'],
  ['http://[::1]/1', 'https://tv.example/1'],
  ['http://nas.local/1', 'https://tv.example/1'],
  // A provider may have no name.
  ['http://203.0.113.9:8080/live/a/b/1.ts', 'http://203.0.113.9:8080/live/a/b/1.ts'],
  ['http://cdn.example/1', 'http://cdn.example/1'],
  ['rtmp://localhost/1', 'rtmp://localhost/1'],
  ['nothing', 'nothing'],
  [' ', ''],
])('%s is exported as %s', (url, exported) => {
  // Only the protocol and host of the base replace a local address: its path "/api/" is ignored,
  // and 443 vanishes as the default port of https.
  expect(absolutizeExportUrl(url, 'https://tv.example:443/api/')).toBe(exported)
  expect(absolutizeExportUrl(url, '')).toBe(url.trim())
})

// The backend's address wins only if it is public and the saved one is local. With both local, the
// saved one stays.
test.each([
  ['', 'https://tv.example', 'https://tv.example'],
  ['http://10.0.0.5:4100', 'https://tv.example', 'https://tv.example'],
  ['http://10.0.0.5:4100', 'http://localhost:4100', 'http://10.0.0.5:4100'],
  ['http://10.0.0.5:4100', '', 'http://10.0.0.5:4100'],
  ['http://203.0.113.9', 'https://tv.example', 'http://203.0.113.9'],
])('with "%s" saved and the backend at "%s", exports begin with %s', (saved, fallback, base) => {
  expect(chooseExportBase(saved, fallback)).toBe(base)
})
