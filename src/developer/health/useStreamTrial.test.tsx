/*
 * Plays lists of transports through `useStreamTrial` on a fake video platform. `fakeStreams.open`
 * decides which address fails, `fakePlayers` gives access to the player in use, and the fake
 * `fetch` notes each proxy address that the backend is asked to end. Time moves only through
 * `pass`.
 */
import {act, renderHook} from '@testing-library/react-native'
import {fakePlayers, fakeStreams} from '../../platform/video.fake'
import type {DevTransport} from '../../playback/devTransports'
import {useStreamTrial} from './useStreamTrial'

jest.mock('../../platform/video', () => jest.requireActual('../../platform/video.fake'))

const stream = 'http://tv.example/tv/uno.m3u8'
const proxied = `http://localhost:4100/stream?url=${encodeURIComponent(stream)}`
const transport = (mode: DevTransport['mode'], url: string): DevTransport => ({
  mode,
  url,
  engine: 'hls',
  label: mode.toUpperCase(),
})
/**
 * The one transport that fails to open, through the rule set in `beforeEach`; the other two play.
 */
const broken = transport('ts-smart', `${proxied}&transcode=smart`)
const full = transport('ts-full', `${proxied}&transcode=full`)
const direct = transport('direct', stream)

/** In steps: drawing may end a timer that one long run would still call. */
async function pass(ms: number) {
  for (let passed = 0; passed < ms; passed += 100) await act(async () => jest.advanceTimersByTime(100))
}

let terminated: string[]
beforeEach(() => {
  jest.useFakeTimers()
  for (const level of ['info', 'log', 'warn'] as const)
    jest.spyOn(console, level).mockImplementation(() => {})
  terminated = []
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, options) => {
    terminated.push(JSON.parse(String(options?.body ?? '{}')).proxyUrl)
    return Response.json({ok: true})
  })
  fakeStreams.open = ({uri}) => (uri === broken.url ? {error: 'Decoder failed'} : {})
})
afterEach(() => jest.useRealTimers())

test('a way that fails or freezes leads to the next, and the one that plays is told', async () => {
  const modes: string[] = []
  const {result, unmount} = await renderHook(() =>
    useStreamTrial([broken, full, direct], mode => modes.push(mode)),
  )
  // Within this time the first way has failed and the second is playing, without a press.
  await pass(3000)
  expect(result.current).toMatchObject({index: 1, label: 'TS-FULL', status: 'Reproduciendo', error: ''})

  const [player] = fakePlayers
  await act(() => player.freeze())
  // Long enough for the engine to give up on the frozen picture, upon which the trial moves on to
  // the third way.
  await pass(30_000)
  expect(result.current).toMatchObject({index: 2, status: 'Reproduciendo'})
  // The failed ts-smart is missing because only a way that showed a picture is told.
  expect(modes).toEqual(['ts-full', 'direct'])

  // Emptied so that only requests made on leaving count. The direct way doesn't run through the
  // proxy, so none is expected.
  terminated = []
  await unmount()
  await pass(1000)
  expect([fakePlayers, terminated]).toEqual([[], []])
})

test('whoever leaves a converted stream ends it at the backend', async () => {
  const {result, unmount} = await renderHook(() => useStreamTrial([direct, full]))
  await pass(1000)
  await act(() => result.current.playNext('cambio manual'))
  // Until the engine's news is of the new transport connecting, no picture counts; the reason
  // given to `playNext` shows meanwhile.
  expect(result.current.status).toBe('Conectando… (cambio manual)')
  await pass(1000)
  expect([result.current.label, result.current.status, terminated]).toEqual(['TS-FULL', 'Reproduciendo', []])
  await unmount()
  await pass(1000)
  // The trial ends on the converted stream, so unmounting asks the backend to end that very
  // address.
  expect(terminated).toEqual([full.url])
})

test('with nothing left to try the failure stands, and a press begins anew', async () => {
  const {result, unmount} = await renderHook(() => useStreamTrial([broken]))
  await pass(1500)
  // With one transport the index can't advance, so the failure stays on show.
  expect(result.current.error).toMatch(/^TS-SMART: /)
  fakeStreams.open = () => ({})
  // A lone transport is reloaded by the engine rather than swapped; once a picture appears the
  // error text is empty.
  await act(() => result.current.playNext('cambio manual'))
  await pass(1000)
  expect(result.current).toMatchObject({status: 'Reproduciendo', error: ''})
  await unmount()
  await pass(1000)
})
