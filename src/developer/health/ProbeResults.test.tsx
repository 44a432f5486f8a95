/*
 * Presses the verdict button of a single stream and checks what the row shows once the server
 * accepts, refuses or fails to answer. Fetch is replaced throughout: the first test settles each
 * request by hand to control the order, the second answers at once.
 */
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import type {HealthProbeJob} from '../api/operations'
import {ProbeResults} from './ProbeResults'

jest.mock('../../platform/video', () => jest.requireActual('../../platform/video.fake'))

/**
 * One request under way. Its answer resolves inside act, so the state changes that follow are
 * applied before the next expectation.
 */
type Ask = {verdict: string; answer: (ok: boolean) => Promise<void>}
const asked: Ask[] = []
const news = {begin: jest.fn(), succeed: jest.fn(), fail: jest.fn()}

beforeEach(() => {
  asked.length = 0
  // The promise stays open until a test calls answer, which makes visible how many requests have
  // left so far.
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_, options) =>
      new Promise(resolve => {
        const {verdict} = JSON.parse(String(options?.body))
        asked.push({verdict, answer: ok => act(async () => resolve(Response.json({ok, error: 'Sin cupo.'})))})
      }),
  )
})

/**
 * The stream was probed as working, so without a verdict its button offers to hide it.
 */
const job: HealthProbeJob = {
  ...{id: '1', status: 'done', checked: 1, total: 1, kinds: ['live']},
  results: [{name: 'Uno', streamUrl: 'http://tv.example/1', status: 'ok'}],
}

const open = () =>
  render(
    <ProbeResults
      {...{job, news}}
      company={{key: 'c1', name: 'Brumal'}}
      played={{}}
      onPlayed={() => {}}
      isValidated={false}
      onValidated={() => {}}
    />,
  )
const press = (name: string) => fireEvent.press(screen.getByRole('button', {name}))

test('a verdict that the server refuses isn’t shown any more; quick ones go out one after the other', async () => {
  await open()
  await press('Ocultar en las apps')
  await asked[0].answer(false)
  expect(news.fail).toHaveBeenCalled()
  expect(screen.getByRole('button', {name: 'Ocultar en las apps'})).toBeOnTheScreen()

  // Presses for fail, ok and fail. Just one of them has left at first, which with the refused one
  // before makes two; toggle itself doesn't wait for earlier presses.
  await press('Ocultar en las apps')
  await press('Incluir en las apps')
  await press('Ocultar en las apps')
  expect(asked).toHaveLength(2)
  await asked[1].answer(true)
  await asked[2].answer(true)
  await asked[3].answer(false)
  expect(asked.map(({verdict}) => verdict)).toEqual(['fail', 'fail', 'ok', 'fail'])
  // The last fail was refused, so the row returns to the ok accepted just before it, and the
  // button offers hiding again.
  expect(screen.getByRole('button', {name: 'Ocultar en las apps'})).toBeOnTheScreen()
})

// In each case the press asks for fail and its answer is lost. A pin found with fail keeps the
// stream hidden, an empty list brings back the probed status, and when the pins can't be read
// either, the verdict sent is taken as done.
test.each([
  [
    'was done',
    {ok: true, items: [{streamKey: 'http://tv.example/1', verdict: 'fail'}]},
    'Incluir en las apps',
  ],
  ['wasn’t done', {ok: true, items: []}, 'Ocultar en las apps'],
  ['may be done', {ok: false}, 'Incluir en las apps'],
])('a verdict without an answer that %s shows as it is', async (_, pins, button) => {
  // Saving breaks like a dropped connection, while reading the pins still gets an answer.
  jest.mocked(fetch).mockImplementation(async (_, options) => {
    if (options?.method === 'POST') throw new TypeError('Failed to fetch')
    return Response.json(pins)
  })
  await open()
  await press('Ocultar en las apps')
  await waitFor(() => expect(news.fail).toHaveBeenCalled())
  expect(screen.getByRole('button', {name: button})).toBeOnTheScreen()
})
