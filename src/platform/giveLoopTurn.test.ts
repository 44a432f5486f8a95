import {giveLoopTurn} from './giveLoopTurn'

test('a device has a turn after 12 ms of work, also when its clock was set back', async () => {
  let now = 1_000_000
  jest.spyOn(Date, 'now').mockImplementation(() => now)
  const wait = jest.spyOn(globalThis, 'setTimeout')
  const turns: number[] = []
  for (const workMs of [20, 5, 6, 1, 3, -3_600_000, 5]) {
    now += workMs
    const before = wait.mock.calls.length
    await giveLoopTurn()
    turns.push(wait.mock.calls.length - before)
  }
  expect(turns).toEqual([1, 0, 0, 1, 0, 1, 0])
})
