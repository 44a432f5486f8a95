import {fireEvent, render as renderAlone, screen} from '@testing-library/react-native'
import {type ReactElement, useState} from 'react'
import {StyleSheet, Text} from 'react-native'
import {HomePrimeCarouselRow, type HomePrimeCarouselRowProps} from './HomePrimeCarouselRow'
import {PrimeCarouselCardInner} from './PrimeCarouselCardInner'
import {PrimeCarouselRow} from './PrimeCarouselRow'
import {ScreenContexts} from './ScreenContexts'

const render = (part: ReactElement) => renderAlone(part, {wrapper: ScreenContexts})
const listItems = (count: number) =>
  Array.from({length: count}, (_, index) => ({
    title: `Película ${index}`,
    coverUrl: `http://art/${index}.jpg`,
  }))

const findAll = (type: string) => screen.container.queryAll(element => element.type === type)

const open = (rail: Partial<HomePrimeCarouselRowProps>) =>
  render(<HomePrimeCarouselRow rowKey="drama" title="Drama" {...rail} />)

test('a long rail draws what is near, and the rest when it is scrolled to', async () => {
  await open({items: listItems(500)})
  expect(screen.getByRole('button', {name: 'Película 0'})).toBeTruthy()
  expect(screen.getAllByRole('button').length).toBeLessThan(20)

  const contentOffset = {x: 400 * (126 + 6), y: 0}
  await fireEvent.scroll(findAll('RCTScrollView')[0], {nativeEvent: {contentOffset}})
  expect(screen.getByRole('button', {name: 'Película 400'})).toBeTruthy()
  expect(screen.getAllByRole('button').length).toBeLessThan(30)
})

test('a cover that failed stays away while the rail is shown', async () => {
  const {rerender} = await open({items: listItems(2)})
  await fireEvent(findAll('Image')[0], 'error')
  await rerender(<HomePrimeCarouselRow rowKey="drama" title="Drama" items={listItems(2)} />)
  expect(findAll('Image').map(image => image.props.source.uri)).toEqual(['http://art/1.jpg'])
})

function HoverScreen() {
  const [hoverKey, setHoverKey] = useState('')
  return (
    <>
      <HomePrimeCarouselRow
        {...{rowKey: 'drama', title: 'Drama', items: listItems(3)}}
        moduleHoverKey={hoverKey}
        setModuleHoverKey={setHoverKey}
      />
      <Text>{`hover: ${hoverKey}`.trim()}</Text>
    </>
  )
}

test('the card with the focus is known to the screen, and only it can give that up', async () => {
  await render(
    <ScreenContexts tvRemote>
      <HoverScreen />
    </ScreenContexts>,
  )
  const [first, second] = [0, 1].map(index => screen.getByRole('button', {name: `Película ${index}`}))
  await fireEvent(first, 'focus', {})
  await fireEvent(second, 'focus', {})
  await fireEvent(first, 'blur', {})
  expect(screen.getByText('hover: drama-1')).toBeTruthy()
  await fireEvent(second, 'blur', {})
  expect(screen.getByText('hover:')).toBeTruthy()
})

test('a header counts, and offers only what has an action', async () => {
  await open({items: listItems(1)})
  expect(screen.getByText('1 título')).toBeTruthy()
  expect(screen.queryByRole('button', {name: 'Ver más'})).toBeNull()

  const onMorePress = jest.fn()
  await open({items: listItems(2), onMorePress})
  await fireEvent.press(screen.getByRole('button', {name: 'Ver todos · 2 títulos'}))
  await fireEvent.press(screen.getByRole('button', {name: 'Ver más'}))
  expect(onMorePress).toHaveBeenCalledTimes(2)
})

test('entries that are no cards leave no gap', async () => {
  await render(
    <PrimeCarouselRow title="Canales">
      {null}
      <PrimeCarouselCardInner aspect="live" title="Canal 13 HD" />
      {false}
      <PrimeCarouselCardInner aspect="live" title=" " />
    </PrimeCarouselRow>,
  )
  expect(screen.getAllByRole('button')).toHaveLength(2)
  expect(screen.getByText('CH')).toBeTruthy()
  expect(screen.getByRole('button', {name: '—'})).toHaveTextContent(/TV/)
})

test.each([
  [0.01, undefined],
  [0.015, '2%'],
  [0.5, '50%'],
  [0.99, undefined],
])('watched %d fills %p of the bar', async (progressRatio, width) => {
  await render(<PrimeCarouselCardInner title="A" progressRatio={progressRatio} />)
  const fill = findAll('View').find(
    view => StyleSheet.flatten(view.props.style)?.backgroundColor === '#E50914',
  )
  expect(StyleSheet.flatten(fill?.props.style)?.width).toBe(width)
})
