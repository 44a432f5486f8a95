/*
 * Checks how a remembered winner reorders later lists, which forms of an address share one winner,
 * and when a winner is dropped. The cache lives in the module and is not cleared between tests, so
 * each test first stores the winner it relies on.
 */
import {
  forgetWinningTransport,
  prioritizeCachedTransport,
  rememberWinningTransport,
  resolveCachedTransportIndex,
} from './winningTransports'

const o = 'http://tv.example'
const bare = `${o}/u/p/55`
const forms = [bare, `${bare}.ts`, `${o}/live/u/p/55.m3u8`]

// All three forms end in the id 55 on one host and count as live, so storing under one form is
// found, and forgotten, under another.
test('the winner comes first the next time, in whatever form the stream is named', () => {
  rememberWinningTransport(bare, forms[2])
  expect(prioritizeCachedTransport(forms[1], forms)).toEqual([forms[2], forms[0], forms[1]])
  forgetWinningTransport(forms[2])
  expect(resolveCachedTransportIndex(bare, forms)).toBe(0)
})

// The two functions differ here: reordering keeps MPEG-TS behind HLS, while the index lookup just
// reports where the winner stands.
test('MPEG-TS never goes ahead of HLS, and its extension makes no difference', () => {
  rememberWinningTransport(bare, `${bare}.ts`)
  expect(prioritizeCachedTransport(bare, forms)).toEqual(forms)
  expect(resolveCachedTransportIndex(bare, [forms[2], bare])).toBe(1)
})

test.each([
  ['another server', 'http://other.example/u/p/55'],
  ['a film of the same number', `${o}/movie/u/p/55.mp4`],
])('%s has a winner of its own', (_, other) => {
  rememberWinningTransport(bare, forms[2])
  expect(resolveCachedTransportIndex(other, [other, forms[2]])).toBe(0)
})

test('a winner that the new list lacks leaves the first transport in place', () => {
  rememberWinningTransport(bare, `${o}/gone.m3u8`)
  expect(resolveCachedTransportIndex(bare, forms)).toBe(0)
})

// Storing stream 0 again makes it the newest, so stream 1 is the oldest when number 400 arrives.
test('the 401st stream pushes out the one that won longest ago', () => {
  const stream = (id: number) => `${o}/full/p/${id}`
  for (let id = 0; id < 400; id++) rememberWinningTransport(stream(id), 'http://won.example/1')
  rememberWinningTransport(stream(0), 'http://won.example/1')
  rememberWinningTransport(stream(400), 'http://won.example/1')
  // The winner stands second in this list because index 0 is also the answer for an unknown
  // stream.
  const isKnown = (id: number) => resolveCachedTransportIndex(stream(id), ['x', 'http://won.example/1']) === 1
  expect([0, 1, 2, 400].map(isKnown)).toEqual([true, false, true, true])
})
