/** @jest-environment jsdom */
import type {BackSteps} from './backSteps.types'

let page: BackSteps
let stop = () => {}
/** What lies open, and how each of them closes by itself. */
let open: Map<string, () => void>

/** The browser keeps its entries, the page forgets what was open. */
function load() {
  stop()
  open = new Map()
  jest.isolateModules(() => {
    page = require('./backSteps.web')
  })
  stop = page.startBackSteps()
}

beforeEach(() => {
  jest.useFakeTimers()
  window.history.pushState('another page', '')
  window.history.pushState(null, '')
  load()
})
afterEach(() => jest.useRealTimers())

function show(name: string) {
  const end = page.addBackStep(() => {
    if (name !== 'sending') close()
  })
  const close = () => {
    open.delete(name)
    end()
  }
  open.set(name, close)
}
const press = () => window.dispatchEvent(new Event('pointerup'))
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms)

const actions: Record<string, () => unknown> = {
  back: () => window.history.back(),
  twoBack: () => window.history.go(-2),
  forward: () => window.history.forward(),
  reload: load,
  address: () => page.pushAddress('/other'),
  leave: () => page.leavePage(),
  unload: () => window.dispatchEvent(new Event('beforeunload')),
  press,
  shift: () => window.dispatchEvent(new KeyboardEvent('keydown', {key: 'Shift'})),
  rest: () => pass(1000),
  /** What closed by itself has just sent the browser back. */
  almost: () => pass(300),
}

/** "+" opens with a press, "!" without one, "-" closes by its own button. */
async function act(steps: string) {
  for (const step of steps.split(' ')) {
    const name = step.slice(1)
    if (step[0] === '+') press()
    if ('+!'.includes(step[0])) show(name)
    else if (step[0] === '-') open.get(name)?.()
    else await actions[step]()
  }
  await pass(1000)
}

test.each([
  ['each press adds one entry', '+section +player', 'section player', 'step:2'],
  ['back closes what lies on top, and adds none', '+section +player back', 'section', 'step:1'],
  ['two steps at once end on the home', '+section +player twoBack', '', null],
  ['with nothing open back leaves the page', '+search back rest back', '', 'another page'],

  ['what closes by itself takes its entry along', '+section +player -player', 'section', 'step:1'],
  ['two that close at once don’t lead out', '+section +player -player -section', '', null],
  ['back right after it closes the next one', '+section +title +player -player back', 'section', 'step:1'],
  ['or leaves the page', '+search -search back', '', 'another page'],
  ['what opens in its place takes its entry over', '+search -search !question', 'question', 'step:1'],

  ['after a step back none comes without a press', '+a +b back rest !question', 'a question', 'step:1'],
  ['nor after one forward', '+a +b back rest press forward rest !question', 'a question', 'step:1'],
  ['a key like Shift is no press', '+a +b back rest !question shift', 'a question', 'step:1'],
  ['but with the next one', '+a +b back rest !question press', 'a question', 'step:2'],
  ['and back closes it all the same', '+a +b back rest !question back', 'a', null],
  [
    'what doesn’t close yet has an entry again with the next press',
    '+sending back rest press',
    'sending',
    'step:1',
  ],

  ['another address of the page is left alone', '+menu -menu address', '', ''],
  ['and what opens there closes without leaving it', '+menu -menu address +a back', '', ''],
  ['also while the browser is on its way', '+menu -menu almost address rest +a back', '', ''],

  ['forward opens nothing', '+section back rest forward', '', null],
  ['a reload that has begun isn’t ended', '+a +b -b unload', 'a', 'step:2'],
  ['a reload leaves the entries to what it brings back', '+a +b reload !a !b rest back', 'a', 'step:1'],
  ['and costs no press where it brings nothing back', '+a +b reload rest back', '', 'another page'],
  ['out of the app, wherever it stands', '+section +question leave', 'section question', 'another page'],
  ['and no further, although the browser is on its way', '+a -a almost leave', '', 'another page'],
])('%s', async (_, steps, expectedOpen, expectedEntry) => {
  await act(steps)
  expect([[...open.keys()].join(' '), window.history.state]).toEqual([expectedOpen, expectedEntry])
})
