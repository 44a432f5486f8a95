/*
 * Checks the whole layout through `getShellLayout`, with the device module replaced by two
 * switches. Expectations name only the fields that matter to a case, since `toMatchObject` ignores
 * the rest.
 */
import {getShellLayout} from './useShellLayout'

/**
 * The mock reads this object through a getter and a function on each access, so a test can change
 * the device after the layout code is loaded. A plain value would be fixed once the mock is made.
 */
const device = {isBrowser: false, isTv: false}
jest.mock('../platform/device', () => ({
  get isBrowser() {
    return device.isBrowser
  },
  isTvDevice: () => device.isTv,
}))

beforeEach(() => Object.assign(device, {isBrowser: false, isTv: false}))

// Kind goes by the longest side and tier by the width, so they may differ: 390 by 844 is a tablet
// by kind and mobile by tier.
test.each([
  ['a phone', 390, 844, {kind: 'tablet', uiScale: 1.04, tier: 'mobile', isCompact: true, channelMax: 390}],
  ['a small phone', 360, 740, {kind: 'phone', uiScale: 1, tier: 'mobile', isCompact: true}],
  ['a phone on its side', 844, 390, {kind: 'tablet', tier: 'tablet', isTVLike: false, isCompact: false}],
  ['a tablet on its side', 1280, 800, {kind: 'tv10ft', uiScale: 1.2, tier: 'tv', isTVLike: true}],
  ['just too small for the sofa', 959, 540, {kind: 'tablet', tier: 'tablet', isTVLike: false}],
  ['a large tablet upright', 1200, 1920, {kind: 'tv', uiScale: 1.5, tier: 'desktop', isTVLike: false}],
])('%s of %i by %i', (_, width, height, layout) =>
  expect(getShellLayout(width, height)).toMatchObject(layout),
)

test('a television gets larger targets and runs to its edges', () => {
  device.isTv = true
  const shell = getShellLayout(960, 540)
  expect(shell).toMatchObject({
    kind: 'tv10ft',
    nativeTvFullBleed: true,
    channelWidthPct: 0.17,
    channelMin: 220,
  })
  // The scale is 1.2 here: 44 becomes 52.8 and rounds to 53, and 16 becomes 19.2 and rounds to 19.
  // Both fonts have reached their ceilings.
  expect(shell.metrics).toMatchObject({touchMin: 53, padV: 24, gap: 19, fontBody: 22, fontTitle: 36})
  expect(shell.topBar).toMatchObject({minHeight: 62, maxHeight: 96, marginBottom: 10, paddingHorizontal: 0})
})

test.each([
  [1280, 720],
  [1920, 1080],
  [2560, 1440],
])("a browser's window of %i by %i is a desktop, however large", (width, height) => {
  device.isBrowser = true
  expect(getShellLayout(width, height)).toMatchObject({kind: 'desktop', tier: 'desktop', isTVLike: false})
  // Both switches are on now, and the television wins because it is checked first.
  device.isTv = true
  expect(getShellLayout(width, height)).toMatchObject({kind: 'tv10ft', tier: 'tv', isTVLike: true})
})
