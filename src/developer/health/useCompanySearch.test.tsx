/*
 * Runs the company search against a fake `fetch` whose answers are held back, so the test decides
 * in which order they arrive. Fake timers stand in for the typing delay.
 */
import {act, renderHook} from '@testing-library/react-native'
import type {ReactNode} from 'react'
import {ServerDataProvider} from '../../ui/console/serverData'
import {useCompanySearch} from './useCompanySearch'

/** What the backend was asked and hasn't answered, by the search. */
let open: Record<string, (answer: object) => Promise<void>>

beforeEach(() => {
  jest.useFakeTimers()
  open = {}
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_, options) =>
      new Promise(resolve => {
        const {variables} = JSON.parse(String(options?.body))
        // Filed under the search text, with the unfiltered request under the empty key; calling
        // the entry delivers that answer.
        open[variables.search ?? ''] = async answer => {
          resolve(Response.json(answer))
          await pass(0)
        }
      }),
  )
})
afterEach(() => jest.useRealTimers())

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const found = (...names: string[]) => ({data: {listClients: names.map((name, id) => ({id, name}))}})
const Provider = ({children}: {children: ReactNode}) => (
  <ServerDataProvider user="developer">{children}</ServerDataProvider>
)

test('what was typed while the first companies were on their way is found; a failure takes nothing away', async () => {
  const {result} = await renderHook(useCompanySearch, {wrapper: Provider})
  const type = async (text: string) => {
    await act(() => result.current.setText(text))
    // Just as long as the typing delay, so the request is out when `type` returns.
    await pass(350)
  }
  const names = () => result.current.companies.map(({name}) => name)

  await pass(0)
  await type('nub')
  await open.nub(found('Nubera'))
  // The first list arrives after the narrower one and must not replace it.
  await open[''](found('Brumal', 'Nubera'))
  expect(names()).toEqual(['Nubera'])

  await type('x')
  // A refused search raises `hasFailed`, but the companies found before stay listed.
  await open.x({errors: [{message: 'busy'}]})
  expect([names(), result.current.hasFailed]).toEqual([['Nubera'], true])
})
