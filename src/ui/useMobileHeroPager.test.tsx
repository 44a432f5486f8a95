import {act, renderHook} from '@testing-library/react-native'
import {useState} from 'react'
import type {FlatList} from 'react-native'
import {useMobileHeroPager} from './useMobileHeroPager'

const scrollToOffset = jest.fn()
const list = {scrollToOffset} as unknown as FlatList
const at = (x: number, velocity = 0) =>
  ({nativeEvent: {contentOffset: {x, y: 0}, velocity: {x: velocity, y: 0}}}) as never

async function openPager(itemCount = 4) {
  scrollToOffset.mockClear()
  const {result, rerender} = await renderHook(
    ({pageWidth}: {pageWidth: number}) => {
      const [index, setIndex] = useState(0)
      const [isPaused, setPaused] = useState(false)
      const pager = useMobileHeroPager({index, setIndex, setPaused, pageWidth, itemCount})
      pager.pagerRef(list)
      return {index, setIndex, isPaused, pager}
    },
    {initialProps: {pageWidth: 300}},
  )
  return {result, resize: (pageWidth: number) => rerender({pageWidth})}
}

test.each([
  [420, 1],
  [450, 2],
  [4000, 3],
])('a swipe that rests at %i settles on page %i, and the list stays where it is', async (offset, page) => {
  const {result} = await openPager()
  scrollToOffset.mockClear()
  await act(() => result.current.pager.onScrollBeginDrag())
  expect(result.current.isPaused).toBe(true)
  await act(() => result.current.pager.onScrollEndDrag(at(offset, 0.081)))
  expect(result.current).toMatchObject({index: 0, isPaused: true})
  await act(() => result.current.pager.onMomentumScrollEnd(at(offset)))
  expect(result.current).toMatchObject({index: page, isPaused: false})
  expect(scrollToOffset).not.toHaveBeenCalled()
})

test('a slow release settles at once', async () => {
  const {result} = await openPager()
  await act(() => result.current.pager.onScrollEndDrag(at(310, 0.08)))
  expect(result.current.index).toBe(1)
})

test('the timer of the screen scrolls the list, and a new width makes it jump', async () => {
  const {result, resize} = await openPager()
  await act(() => result.current.setIndex(2))
  expect(scrollToOffset).toHaveBeenLastCalledWith({offset: 600, animated: true})
  await resize(500)
  expect(scrollToOffset).toHaveBeenLastCalledWith({offset: 1000, animated: false})
})
