/*
 * Pins which screen closes the home when several causes meet, and when a lost network does so.
 * Each case lays its changes over an input that closes nothing, so the outcome comes from those
 * changes alone.
 */
import {type ClientGateInput, isCutOff, resolveClientGate} from './resolveClientGate'

const open: ClientGateInput = {
  isUpdateForced: false,
  accessPreviewMode: false,
  companyKey: 'nubera__t1',
  homeMaintenance: {mode: 'ready', message: ''},
  screenLimitMessage: '',
  isLoggedIn: true,
  maintenanceModeActive: false,
}
const failed = {homeMaintenance: {mode: 'company_load_error', message: ''}} as const
const limited = {screenLimitMessage: 'Límite de pantallas alcanzado.'}
const inMaintenance = {maintenanceModeActive: true}

// Rows with several causes at once fix the order of the checks: moving the screen limit behind
// maintenance in resolveClientGate would fail one of them.
test.each<[string, Partial<ClientGateInput>, string | null]>([
  ['nothing', {}, null],
  ['an app that is too old, before all else', {...failed, isUpdateForced: true}, 'forceUpdate'],
  [
    'a company that could not be loaded, before the rest',
    {...failed, ...limited, ...inMaintenance},
    'companyLoadError',
  ],
  ['the screen limit before maintenance', {...limited, ...inMaintenance}, 'screenLimit'],
  ['maintenance', inMaintenance, 'maintenance'],
  ['no limit for who has yet to log in: the login tells it', {...limited, isLoggedIn: false}, null],
  ['no maintenance without a company', {...inMaintenance, companyKey: ''}, null],
  [
    'nothing in the panel’s preview',
    {...failed, ...limited, ...inMaintenance, accessPreviewMode: true},
    null,
  ],
])('the home is closed by %s', (_, change, gate) => {
  expect(resolveClientGate({...open, ...change})).toBe(gate)
})

// The network is off in each row. The first meets the other conditions too, and each later row
// breaks just one of them.
test.each([
  ['nothing plays', '', {}, true],
  ['a film still plays', 'http://tv.example/movie/1.mp4', {}, false],
  ['the panel shows its preview', '', {accessPreviewMode: true}, false],
  ['only the viewer’s own lists are there', '', {companyKey: ''}, false],
])('without a network, while %s', (_, playbackUrl, change, isClosed) => {
  expect(isCutOff({...open, ...change}, false, playbackUrl)).toBe(isClosed)
})
