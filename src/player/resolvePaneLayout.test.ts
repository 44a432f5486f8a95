/*
 * Checks the pane's mode, insets and hiding delay for channels and films on phones and
 * televisions, with real shell layouts.
 */
import {getShellLayout} from '../ui/useShellLayout'
import {resolvePaneLayout} from './resolvePaneLayout'

/**
 * A live channel outside fullscreen, unless a row overrides it.
 */
const resolve = (width: number, height: number, overrides: object = {}) =>
  resolvePaneLayout({
    shell: getShellLayout(width, height),
    tvRemote: false,
    isLive: true,
    isFullscreen: false,
    safeInsets: {top: 24, bottom: 20, left: 0, right: 0},
    ...overrides,
  })

// The upright phone's bottom inset is the largest of 28, 20 + 22 = 42 and 20 + 12 = 32; its sides
// have no safe inset and get the phone's minimum of 10. The film on a television gets no landscape
// overlay although its window is wide, because television mode never counts as sideways.
test.each([
  [
    'a channel on a phone held upright',
    resolve(390, 844),
    {isMini: true, autoHideMs: 4000, insets: {top: 24, bottom: 42, left: 10, right: 10}},
  ],
  ['the same in fullscreen', resolve(390, 844, {isFullscreen: true}), {isMini: false, autoHideMs: 5000}],
  ['a film there', resolve(390, 844, {isLive: false}), {hasLandscapeOverlay: false, autoHideMs: 12_000}],
  ['a film held sideways', resolve(844, 390, {isLive: false}), {hasLandscapeOverlay: true}],
  ['a channel held sideways', resolve(844, 390), {hasLandscapeOverlay: false, autoHideMs: 5000}],
  ['a channel on a television', resolve(1920, 1080), {tvMode: true, autoHideMs: 10_000}],
  [
    'a film on a television',
    resolve(1920, 1080, {isLive: false}),
    {hasLandscapeOverlay: false, autoHideMs: 12_000},
  ],
])('%s', (_, layout, expected) => expect(layout).toMatchObject(expected))
