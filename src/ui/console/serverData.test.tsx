import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {loseChange} from '../../config/lostChanges'
import {bringNetworkBack, setForeground} from '../../platform/appState.fake'
import {openAppAlerts} from '../appAlert'
import {ServerDataProvider, useServerChange, useServerData, useShowSaved, useTellUser} from './serverData'

jest.mock('../../platform/appState', () => require('../../platform/appState.fake'))

type Answer = {resolve: (text: string) => void; reject: (reason: Error) => void}

let answers: Answer[] = []
let isSignedIn = true
beforeEach(() => {
  answers = []
  isSignedIn = true
})

const send = () =>
  new Promise<string>((resolve, reject) => {
    answers.push({resolve, reject})
  })

function Page() {
  const {tell, tellFailure} = useTellUser()
  const change = useServerChange('', send)
  const press = () => {
    change.send().then(
      text => tell(text),
      error => tellFailure('change', error, 'Sin respuesta'),
    )
  }
  return <Text onPress={press}>Guardar</Text>
}

const Office = ({user = 'one', isOpen = true}) => (
  <ServerDataProvider user={user} isSignedIn={() => isSignedIn && user === 'one'}>
    {isOpen && <Page />}
  </ServerDataProvider>
)

const press = () => fireEvent.press(screen.getByText('Guardar'))
const listTold = () => openAppAlerts.get().map(({title, message}) => message || title)
const listNewsSince = async (before: readonly string[]) => {
  await act(async () => {})
  return listTold().slice(before.length)
}

test('each press has an outcome of its own, also after its page was left', async () => {
  const before = listTold()
  const {rerender} = await render(<Office />)
  await press()
  await press()
  await rerender(<Office isOpen={false} />)
  answers[1].resolve('Guardado')
  answers[0].reject(new Error('Rechazado'))
  expect((await listNewsSince(before)).sort()).toEqual(['Guardado', 'Rechazado'])
})

test.each([
  ['is told, though at the television', true, ['Guardado']],
  ['isn’t told after signing out', false, []],
])('a user %s', async (_, staysSignedIn, told) => {
  const before = listTold()
  const {unmount} = await render(<Office />)
  await press()
  isSignedIn = staysSignedIn
  await unmount()
  answers[0].resolve('Guardado')
  expect(await listNewsSince(before)).toEqual(told)
})

test('the next company isn’t told what came of the former one’s change', async () => {
  const before = listTold()
  const {rerender} = await render(<Office />)
  await press()
  isSignedIn = false
  await rerender(<Office user="two" />)
  isSignedIn = true
  answers[0].reject(new Error('Rechazado'))
  expect(await listNewsSince(before)).toEqual([])
})

function List() {
  const {data} = useServerData('', ['rows'], readRows)
  const removal = useServerChange('', send, ['rows'])
  const remove = () => void removal.send().catch(() => {})
  return (
    <Text onPress={remove}>
      {data} · {removal.isPending ? 'sending' : 'answered'} · {removal.isChanging() ? 'off' : 'on'}
    </Text>
  )
}
let readings: ((rows: string) => void)[] = []
const readRows = () =>
  new Promise<string>(resolve => {
    readings.push(resolve)
  })

test.each([
  ['a success', () => answers[0].resolve(''), 'old · answered · off'],
  ['a refusal', () => answers[0].reject(new Error('Rechazado')), 'old · answered · on'],
])('after %s nobody waits for a slow list, except what shows the former state', async (_, answer, then) => {
  readings = []
  await render(
    <ServerDataProvider user="one">
      <List />
    </ServerDataProvider>,
  )
  readings[0]('old')
  await fireEvent.press(await screen.findByText('old · answered · on'))
  expect(screen.getByText('old · sending · off')).toBeOnTheScreen()
  await act(async () => answer())
  expect(screen.getByText(then)).toBeOnTheScreen()
  readings[1]('new')
  expect(await screen.findByText('new · answered · on')).toBeOnTheScreen()
})

function SavedRows() {
  const {data, refetch} = useServerData('', ['rows'], send)
  const showSaved = useShowSaved('')
  return (
    <>
      <Text onPress={() => void refetch()}>Actualizar</Text>
      <Text onPress={() => showSaved(['rows'], () => 'saved')}>{data}</Text>
    </>
  )
}

test.each([
  ['isn’t read again', () => answers[1].resolve('old'), 2],
  ['is read again where the last reading failed', () => answers[1].reject(new Error('Rechazado')), 3],
])('what a change is shown in %s', async (_, answer, count) => {
  await render(
    <ServerDataProvider user="one">
      <SavedRows />
    </ServerDataProvider>,
  )
  await act(async () => answers[0].resolve('old'))
  await fireEvent.press(screen.getByText('Actualizar'))
  await act(async () => answer())
  await fireEvent.press(await screen.findByText('old'))
  expect(await screen.findByText('saved')).toBeOnTheScreen()
  expect(answers).toHaveLength(count)
})

function Shown({isForm = false}) {
  const {data, error} = useServerData('', ['rows'], send, {isForm})
  const text = error ? 'No se pudo leer' : data
  if (text && text !== drawn.at(-1)) drawn.push(text)
  return <Text>{text}</Text>
}
let drawn: string[] = []
const comeBack = (afterMs: number) => {
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + afterMs)
  setForeground(true)
}
afterEach(() => jest.restoreAllMocks())

test.each([
  ['after long', () => comeBack(6 * 60_000), false, 2],
  ['after the clock was set back', () => comeBack(-60 * 60_000), false, 2],
  ['after a moment', () => comeBack(4 * 60_000), false, 1],
  ['after long, except for a form that would be emptied', () => comeBack(6 * 60_000), true, 1],
  ['when the answer to a change got lost', loseChange, false, 2],
])('what a page shows is read anew %s', async (_, happen, isForm, count) => {
  await render(
    <ServerDataProvider user="one">
      <Shown isForm={isForm} />
    </ServerDataProvider>,
  )
  await act(async () => answers[0].resolve('old'))
  await screen.findByText('old')
  await act(async () => happen())
  expect(answers).toHaveLength(count)
})

test.each([
  ['wakes a computer before its network is there', () => comeBack(6 * 60_000)],
  [
    'loses two answers with the network',
    () => {
      loseChange()
      loseChange()
    },
  ],
])('whoever %s keeps what the page shows', async (_, happen) => {
  drawn = []
  await render(
    <ServerDataProvider user="one">
      <Shown />
    </ServerDataProvider>,
  )
  await act(async () => answers[0].resolve('old'))
  await screen.findByText('old')
  await act(async () => happen())
  await act(async () => answers.at(-1)!.reject(new Error('Failed to fetch')))
  await act(async () => bringNetworkBack())
  await act(async () => answers.at(-1)!.resolve('new'))
  expect(await screen.findByText('new')).toBeOnTheScreen()
  expect(drawn).toEqual(['old', 'new'])
})
