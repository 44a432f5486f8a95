import {act, renderHook} from '@testing-library/react-native'
import {ALL_MODULES} from '../session/companyModules'
import {type HomeSections, useHomeSections} from './useHomeSections'

beforeEach(() => jest.useFakeTimers())
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

async function openHome() {
  const home = await renderHook(useHomeSections, {initialProps: ALL_MODULES})
  return {
    home,
    open: (section: Parameters<HomeSections['setHomeSection']>[0]) =>
      act(async () => home.result.current.setHomeSection(section)),
    read: () => {
      const {homeSection, isModuleMounted, isSwitchSplashVisible} = home.result.current
      return [homeSection, isModuleMounted, isSwitchSplashVisible]
    },
  }
}

test('a module opens behind its splash, and only the last one asked for', async () => {
  const {open, read} = await openHome()
  expect(read()).toEqual(['', false, false])
  await open('live')
  expect(read()).toEqual(['live', false, true])
  await pass(200)
  await open('radio')
  await pass(700)
  expect(read()).toEqual(['radio', true, true])
  await pass(400)
  expect(read()).toEqual(['radio', true, false])
  await open('radio')
  expect(read()).toEqual(['radio', true, false])
})

test('leaving ends the switch, and the module starts anew the next time', async () => {
  const {open, read} = await openHome()
  await open('live')
  await pass(1000)
  await open('')
  expect(read()).toEqual(['', false, false])
  await open('live')
  expect(read()).toEqual(['live', false, true])
  await open('profile')
  await pass(1000)
  expect(read()).toEqual(['settings', false, false])
})

test('a module that the company switches off closes, and stays closed when it is back', async () => {
  const {home, open, read} = await openHome()
  await open('live')
  await home.rerender({...ALL_MODULES, permitirTvEnVivo: false})
  expect(read()).toEqual(['', false, false])
  await home.rerender(ALL_MODULES)
  expect(read()).toEqual(['', false, false])
})

test('on a device too busy to draw a frame in time the splash leaves once, and stays away', async () => {
  const frames: FrameRequestCallback[] = []
  jest.spyOn(globalThis, 'requestAnimationFrame').mockImplementation(frame => frames.push(frame))
  const {open, read} = await openHome()
  await open('live')
  await pass(980)
  expect(read()).toEqual(['live', true, false])
  for (const frame of frames) frame(0)
  await pass(300)
  expect(read()).toEqual(['live', true, false])
})
