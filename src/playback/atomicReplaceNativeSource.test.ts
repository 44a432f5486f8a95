/*
 * Checks the queue for source changes against a fake player that records each source it is given.
 * Together the tests pin the order of clearing and opening, the isolation of failures and what a
 * plain clear leaves alone.
 */
import {FakeVideoPlayer, fakeStreams} from '../platform/video.fake'
import {atomicReplaceNativeSource} from './atomicReplaceNativeSource'

const uris = (player: FakeVideoPlayer) => player.sources.map(source => source?.uri ?? null)

beforeEach(() => {
  fakeStreams.open = ({uri}) => (uri === 'refused' ? {refuse: 'No decoder'} : {})
})

test('changes run one after the other, each clearing the source before it', async () => {
  const player = new FakeVideoPlayer()
  // Both are asked for in the same tick, so only the queue can keep them apart.
  await Promise.all([
    atomicReplaceNativeSource(player, {uri: 'one'}),
    atomicReplaceNativeSource(player, {uri: 'two'}),
  ])
  // Each null is the clearing before the source; overlapping changes would put the two nulls side
  // by side.
  expect(uris(player)).toEqual([null, 'one', null, 'two'])
  expect(player.bufferOptions.preferredForwardBufferDuration).toBe(20)
  player.release()
})

test('a refused source fails its own caller only', async () => {
  const player = new FakeVideoPlayer()
  const refused = atomicReplaceNativeSource(player, {uri: 'refused'})
  const next = atomicReplaceNativeSource(player, {uri: 'next'})
  // The caller sees the rejection, yet the queue swallows its own copy, so the next change still
  // runs.
  await expect(refused).rejects.toThrow('No decoder')
  await next
  expect(player.source?.uri).toBe('next')
  player.release()
})

test('clearing pauses and applies no options', async () => {
  const player = new FakeVideoPlayer()
  player.play()
  await atomicReplaceNativeSource(player)
  // Options are applied only ahead of a new source, so they are still empty here.
  expect([player.wantsToPlay, uris(player), player.bufferOptions]).toEqual([false, [null], {}])
  player.release()
})
