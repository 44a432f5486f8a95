import {act, renderHook} from '@testing-library/react-native'
import {useCatalogReload} from './useCatalogReload'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('one reload runs at a time, and ends with a backend that never answers', async () => {
  const refresh = jest.fn(() => new Promise<void>(() => {}))
  const {result} = await renderHook(() => useCatalogReload(refresh))
  await act(async () => {
    void result.current.onPullRefresh()
    void result.current.onPullRefresh()
  })
  expect(refresh).toHaveBeenCalledTimes(1)
  await act(async () => jest.advanceTimersByTime(89_999))
  expect(result.current.pullRefreshing).toBe(true)
  await act(async () => jest.advanceTimersByTime(1))
  expect(result.current.pullRefreshing).toBe(false)

  refresh.mockRejectedValueOnce(new Error('Sin red'))
  await act(async () => result.current.onPullRefresh())
  expect(refresh).toHaveBeenCalledTimes(2)
  expect(result.current.pullRefreshing).toBe(false)
})
