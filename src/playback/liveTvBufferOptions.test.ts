import {applyLiveTvBufferOptions, buildLiveTvBufferOptions} from './liveTvBufferOptions'

let mockIsTv = false
jest.mock('../platform/device', () => ({isBrowser: false, isTvDevice: () => mockIsTv}))

test.each([
  ['a television', true, [12, 0.8, 9_000_000]],
  ['any other device', false, [20, 1.2, 15_000_000]],
])('%s', (_, tv, sizes) => {
  mockIsTv = tv
  const options = buildLiveTvBufferOptions()
  expect([
    options.preferredForwardBufferDuration,
    options.minBufferForPlayback,
    options.maxBufferBytes,
  ]).toEqual(sizes)
})

test('a player that refuses the options is left as it is', () => {
  const player = Object.defineProperty({}, 'bufferOptions', {
    set() {
      throw new Error('Released')
    },
  })
  expect(() => applyLiveTvBufferOptions(player as never)).not.toThrow()
})
