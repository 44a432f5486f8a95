import {act, fireEvent, render, screen} from '@testing-library/react-native'
import type {HealthProbeJob} from '../api/operations'
import {ProbeResults} from './ProbeResults'

jest.mock('../../platform/video', () => jest.requireActual('../../platform/video.fake'))

type Ask = {verdict: string; answer: (ok: boolean) => Promise<void>}
const asked: Ask[] = []

beforeEach(() => {
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_, options) =>
      new Promise(resolve => {
        const {verdict} = JSON.parse(String(options?.body))
        asked.push({verdict, answer: ok => act(async () => resolve(Response.json({ok, error: 'Sin cupo.'})))})
      }),
  )
})

const job: HealthProbeJob = {
  ...{id: '1', status: 'done', checked: 1, total: 1, kinds: ['live']},
  results: [{name: 'Uno', streamUrl: 'http://tv.example/1', status: 'ok'}],
}

test('a verdict that the server refuses isn’t shown any more; quick ones go out one after the other', async () => {
  const news = {begin: jest.fn(), succeed: jest.fn(), fail: jest.fn()}
  await render(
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
  await press('Ocultar en las apps')
  await asked[0].answer(false)
  expect(news.fail).toHaveBeenCalled()
  expect(screen.getByRole('button', {name: 'Ocultar en las apps'})).toBeOnTheScreen()

  await press('Ocultar en las apps')
  await press('Incluir en las apps')
  await press('Ocultar en las apps')
  expect(asked).toHaveLength(2)
  await asked[1].answer(true)
  await asked[2].answer(true)
  await asked[3].answer(false)
  expect(asked.map(({verdict}) => verdict)).toEqual(['fail', 'fail', 'ok', 'fail'])
  expect(screen.getByRole('button', {name: 'Ocultar en las apps'})).toBeOnTheScreen()
})
