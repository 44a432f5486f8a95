/*
 * Follows a probe through `useProbeJob` with a fake `fetch` that leaves each request open until
 * the test answers it. `open` holds the unanswered requests in the order asked, so the tests can
 * check both what is polled and what a late answer does. Fake timers drive the polling.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useProbeJob} from './useProbeJob'

type Ask = {path: string; answer: (body: object) => Promise<void>}

/** What the backend was asked and hasn't answered. */
let open: Ask[]
const order = {kinds: ['live'], limit: 9}
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const paths = () => open.map(({path}) => path)

beforeEach(() => {
  jest.useFakeTimers()
  open = []
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    url =>
      new Promise(resolve => {
        const ask: Ask = {
          path: new URL(String(url)).pathname.replace('/developer/probe/', ''),
          answer: body =>
            act(async () => {
              // An answered request leaves the list, so `open[0]` is the oldest one still waiting.
              open = open.filter(other => other !== ask)
              // `body` is spread last and can therefore turn `ok` into false.
              resolve(Response.json({ok: true, ...body}))
            }),
        }
        open.push(ask)
      }),
  )
})
afterEach(() => jest.useRealTimers())

const job = (id: string, status = 'running') => ({job: {id, status, results: []}})

async function follow(companyKey: string) {
  const hook = await renderHook((key: string) => useProbeJob(key), {initialProps: companyKey})
  // `void` keeps `act` from waiting for the start, whose promise settles only once the test has
  // answered.
  return {...hook, start: () => act(async () => void hook.result.current.start(order))}
}

test('a probe is asked for every two seconds until it ends, one question at a time', async () => {
  const {result, start} = await follow('a')
  await start()
  expect(result.current.isStarting).toBe(true)
  await open[0].answer(job('1'))
  expect(result.current).toMatchObject({isStarting: false, job: {id: '1'}, lastDone: null})
  // The polling timer fires three times in these 7 seconds, at 2, 4 and 6, but while the first
  // question is unanswered the later ticks ask nothing.
  await pass(7000)
  expect(paths()).toEqual(['jobs/1'])
  await open[0].answer(job('1'))
  await pass(2000)
  await open[0].answer(job('1', 'done'))
  await pass(9000)
  expect(paths()).toEqual([])
  expect(result.current.lastDone).toMatchObject({id: '1'})

  // The second probe ends in an error, so it becomes `job` while `lastDone` still holds the first.
  await start()
  await open[0].answer(job('2', 'error'))
  await pass(9000)
  expect([paths(), result.current.job?.status, result.current.lastDone?.id]).toEqual([[], 'error', '1'])
})

test('late answers about a company that was left change nothing', async () => {
  const {result, start, rerender} = await follow('a')
  await start()
  await open[0].answer(job('1'))
  await pass(2000)
  // Two requests are now open for company a: the poll of job 1 and a second start. Both are
  // answered only after the switch to b.
  const [poll] = open
  await start()
  const second = open[1]
  await rerender('b')
  expect(result.current).toMatchObject({job: null, isStarting: false})
  await poll.answer(job('1', 'done'))
  await second.answer(job('2'))
  expect(result.current).toMatchObject({job: null, lastDone: null})
  // Going back to a doesn't revive its probe or the polling.
  await rerender('a')
  await pass(9000)
  expect([result.current.job, paths()]).toEqual([null, []])
})

test('a dropped probe stays dropped', async () => {
  const {result, start} = await follow('a')
  await start()
  await act(() => result.current.drop())
  // The drop has cleared the awaited order, so this answer no longer matches it and is ignored.
  await open[0].answer(job('1'))
  expect(result.current.job).toBeNull()
})

test('an answer without a probe is a failure', async () => {
  const {result} = await follow('a')
  let starting: Promise<void> | undefined
  await act(async () => {
    starting = result.current.start(order)
    // Handles the rejection at once; otherwise it would count as unhandled until the `expect`
    // below awaits it.
    starting.catch(() => {})
  })
  await open[0].answer({})
  await expect(starting).rejects.toThrow()
  expect(result.current.isStarting).toBe(false)
})

test('a probe that the backend no longer knows is over', async () => {
  const {result, start} = await follow('a')
  await start()
  await open[0].answer(job('1'))
  await pass(2000)
  // A refusal, unlike other polling errors, ends the job: it keeps its id and takes the status
  // error.
  await open[0].answer({ok: false, error: 'Esa revisión ya no existe.'})
  expect(result.current.job).toMatchObject({id: '1', status: 'error'})
})
