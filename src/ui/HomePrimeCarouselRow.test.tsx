/*
 * Draws the rail inside a small screen that holds the hover key, then checks what the rail keeps
 * by itself (its count label and the covers that failed) and how its cards hand the hover key
 * over.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {Text} from 'react-native'
import {HomePrimeCarouselRow, type PrimeRailItem} from './HomePrimeCarouselRow'
import {ScreenContexts} from './ScreenContexts'

// What this rail adds to those that viewers see.

const listItems = (count: number) =>
  Array.from({length: count}, (_, index) => ({
    title: `Película ${index}`,
    coverUrl: `http://art/${index}.jpg`,
  }))

/**
 * Holds the key as a real screen would and prints it, so that a test can read it as text.
 * `tvRemote` matters: the cards report focus and blur only in their remote form. The trim turns
 * the empty key into "hover:".
 */
function Screen({items}: {items: PrimeRailItem[]}) {
  const [hoverKey, setHoverKey] = useState('')
  return (
    <ScreenContexts tvRemote>
      <HomePrimeCarouselRow
        {...{rowKey: 'drama', title: 'Drama', items}}
        moduleHoverKey={hoverKey}
        setModuleHoverKey={setHoverKey}
      />
      <Text>{`hover: ${hoverKey}`.trim()}</Text>
    </ScreenContexts>
  )
}

test('it counts its titles, and a cover that failed stays away while it is shown', async () => {
  const {rerender} = await render(<Screen items={listItems(1)} />)
  expect(screen.getByText('1 título')).toBeTruthy()
  // Looks images up by host type, since the covers have no role or label to ask for.
  const listImages = () => screen.container.queryAll(({type}) => type === 'Image')
  await fireEvent(listImages()[0], 'error')
  // The same rail is drawn again with one more item, so its memory of failed covers survives:
  // 0.jpg stays away and only 1.jpg is drawn.
  await rerender(<Screen items={listItems(2)} />)
  expect(screen.getByText('2 títulos')).toBeTruthy()
  expect(listImages().map(image => image.props.source.uri)).toEqual(['http://art/1.jpg'])
})

test('the card with the focus is known to the screen, and only it can give that up', async () => {
  await render(<Screen items={listItems(3)} />)
  const [first, second] = [0, 1].map(index => screen.getByRole('button', {name: `Película ${index}`}))
  await fireEvent(first, 'focus', {})
  await fireEvent(second, 'focus', {})
  // This blur comes after the second card took the focus. It must not clear the key, which is
  // "drama-1" by then.
  await fireEvent(first, 'blur', {})
  expect(screen.getByText('hover: drama-1')).toBeTruthy()
  await fireEvent(second, 'blur', {})
  expect(screen.getByText('hover:')).toBeTruthy()
})
