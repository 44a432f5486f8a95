/*
 * Checks the placement and the drawer for several windows, with shells built by the real
 * getShellLayout so that its tiers count too.
 */
import {getShellLayout} from '../ui/useShellLayout'
import {resolveHomePlayerLayout} from './resolveHomePlayerLayout'

/**
 * Overrides are spread last and replace the defaults, which have channels and their panel on.
 */
const resolve = (width: number, height: number, overrides: object = {}) =>
  resolveHomePlayerLayout({
    shell: getShellLayout(width, height),
    tvRemote: false,
    showChannelsPanel: true,
    channelsEnabled: true,
    isFullscreen: false,
    ...overrides,
  })

// 844 × 390 is cinema because its short side is under 768; without channels that rule is off and
// it falls through to tabletRow.
test.each([
  ['a phone held upright has the list below', resolve(390, 844), 'column', false],
  ['held sideways the list is a drawer', resolve(844, 390), 'cinema', true],
  [
    'a phone in fullscreen shows the picture alone',
    resolve(390, 844, {isFullscreen: true}),
    'fullscreen',
    false,
  ],
  ['without channels there is no drawer', resolve(844, 390, {channelsEnabled: false}), 'tabletRow', false],
  ['a large television has both', resolve(1920, 1080, {tvRemote: true}), 'mainRow', false],
])('%s', (_, home, placement, hasDrawer) => expect(home).toMatchObject({placement, hasDrawer}))
