import {type RefObject, useEffect} from 'react'
import type {FlatList} from 'react-native'
import {scheduleIdleTask} from './scheduleIdleTask'

type ListRef = RefObject<Pick<FlatList, 'scrollToIndex'> | null>

type ListScrollSettings = {
  enabled?: boolean
  listRef: ListRef
  index?: number
  itemCount?: number
  viewOffset?: number
}

/** Keeps a list at its selection. It waits for an idle moment: held keys would scroll at every step. */
export function useTvListScrollToSelection({
  enabled,
  listRef,
  index = 0,
  itemCount = 0,
  viewOffset = 14,
}: ListScrollSettings): void {
  useEffect(() => {
    if (enabled !== true || !listRef.current || !(itemCount >= 1)) return
    const target = Math.min(itemCount - 1, Math.max(0, Math.floor(Number(index)) || 0))
    const scroll = scheduleIdleTask(() => {
      listRef.current?.scrollToIndex({index: target, viewOffset, animated: true})
    })
    return scroll.cancel
  }, [enabled, index, itemCount, listRef, viewOffset])
}

export function scrollFlatListToFocusedIndex(
  listRef: ListRef,
  index: number,
  {viewOffset = 14, animated = true}: {viewOffset?: number; animated?: boolean} = {},
): void {
  const list = listRef.current
  if (!list || !(index >= 0)) return
  scheduleIdleTask(() => list.scrollToIndex({index, viewOffset, animated}))
}
