/*
 * Steps through a pool in which one address stands twice, and checks the name and position after
 * each step.
 */
import {act, renderHook} from '@testing-library/react-native'
import type {HealthProbeResult} from '../api/operations'
import {EMPTY_LAB} from './labState'
import {useTestBench} from './useTestBench'

/**
 * The first and third channels share the address ending in "a"; a search by address alone would go
 * from the third back to the second.
 */
const pool: HealthProbeResult[] = ['a', 'b', 'a', 'c'].map((stream, index) => ({
  name: `Canal ${index + 1}`,
  streamUrl: `http://tv.example/${stream}`,
  status: 'ok',
}))

test('the channels are walked to the end, also past an address that stands twice, while the pool is read again', async () => {
  const input = {companyKey: 'c1', companyName: '', state: EMPTY_LAB, played: null, tell: () => {}}
  const {result, rerender} = await renderHook((pool: HealthProbeResult[]) => useTestBench({...input, pool}), {
    initialProps: pool,
  })
  const walked: string[] = []
  for (let step = 0; step < 5; step++) {
    await act(() => result.current.goToNeighbor(1))
    // Fresh copies stand for a pool read again: the chosen channel is no longer the same object as
    // its row.
    await rerender(pool.map(channel => ({...channel})))
    walked.push(`${result.current.channel?.name} ${result.current.position}`)
  }
  expect(walked).toEqual(['Canal 1 0', 'Canal 2 1', 'Canal 3 2', 'Canal 4 3', 'Canal 1 0'])
})
