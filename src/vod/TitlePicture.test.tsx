/*
 * Follows one picture through a change of addresses: the old one stays below the new, and remains
 * alone once the new one fails.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {TitlePicture} from './TitlePicture'

const readPictures = () => screen.root?.queryAll(({type}) => type === 'Image') ?? []
/**
 * A source may be one object or a list; flattening lets both be read alike.
 */
const readUrls = () => readPictures().map(({props}) => [props.source].flat()[0].uri)

test('a title’s picture stays until the better one has come, also when that never does', async () => {
  const {rerender} = await render(<TitlePicture urls={['', '', 'http://h/own.png']} style={{}} />)
  await rerender(<TitlePicture urls={['http://m/wide.png', '', 'http://h/own.png']} style={{}} />)
  expect(readUrls()).toEqual(['http://h/own.png', 'http://m/wide.png'])
  await fireEvent(readPictures()[1], 'error')
  expect(readUrls()).toEqual(['http://h/own.png'])
})
