/*
 * Checks which element ends up outermost: nothing without a player or when hidden, the bare
 * surface without a wrapper, else the wrapper with the props given to it. The fake video module
 * supplies a surface that can be found by its testID.
 */
import {render, screen} from '@testing-library/react-native'
import {FakeVideoPlayer} from '../platform/video.fake'
import {Reproductor} from './Reproductor'

jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

test.each([
  ['no player', {}, null],
  ['a hidden surface', {player: new FakeVideoPlayer(), showNative: false}, null],
  ['no wrapper', {player: new FakeVideoPlayer(), nativeWrapper: false}, 'video-surface'],
  ['a wrapper', {player: new FakeVideoPlayer(), nativeWrapperProps: {testID: 'stage'}}, 'stage'],
])('with %s', async (_, props, rootId) => {
  await render(<Reproductor {...props} />)
  // A null rootId short-circuits to null, which is also what toJSON gives for an empty render.
  expect(screen.toJSON()).toEqual(
    rootId && expect.objectContaining({props: expect.objectContaining({testID: rootId})}),
  )
})
