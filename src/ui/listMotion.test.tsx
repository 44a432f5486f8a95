/*
 * Drives the paging and list-scrolling hooks on fake timers, so that transitions and delays end
 * exactly when a test moves the clock.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useState} from 'react'
import {usePagedSwipeTransition} from './usePagedSwipeTransition'
import {useTvListScrollToSelection} from './useTvListScrollToSelection'

beforeEach(() => {
  jest.useFakeTimers()
})

test('a page turned during a transition is dropped, and the ends hold', async () => {
  const {result} = await renderHook(() => {
    const [pageIndex, setPage] = useState(0)
    return {pageIndex, ...usePagedSwipeTransition({pageIndex, totalPages: 3, setPage})}
  })
  const turn = async (way: 'goPrev' | 'goNext') => {
    await act(() => result.current[way]())
    return result.current.pageIndex
  }
  const finish = () => act(() => void jest.advanceTimersByTime(600))

  // Three turns before the clock moves: the first has no page to go to, the second starts a
  // transition, and the third falls into it. Only one counts, so the page is 1.
  await turn('goPrev')
  await turn('goNext')
  await turn('goNext')
  await finish()
  expect(result.current.pageIndex).toBe(1)
  await turn('goNext')
  await finish()
  await turn('goNext')
  await finish()
  expect(result.current.pageIndex).toBe(2)
})

test('held keys scroll a list once, to where they ended', async () => {
  const scrollToIndex = jest.fn()
  const listRef = {current: {scrollToIndex}}
  const {rerender} = await renderHook(
    ({index}: {index: number}) => useTvListScrollToSelection({enabled: true, listRef, index, itemCount: 10}),
    {initialProps: {index: 1}},
  )
  await rerender({index: 2})
  // 12.7 is neither whole nor within the 10 items, so the scroll must go to the last one, 9. Index
  // 2 was replaced before its delay ran out and never causes a scroll.
  await rerender({index: 12.7})
  await act(() => void jest.advanceTimersByTime(250))
  expect(scrollToIndex.mock.calls).toEqual([[{index: 9, viewOffset: 14, animated: true}]])
})
