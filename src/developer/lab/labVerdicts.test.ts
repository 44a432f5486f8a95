/*
 * Follows a verdict from `giveVerdict` into labRecord and on to the backend, and the way back,
 * when `reconcilePins` brings in what the backend knows about a company. `fetch` is faked: a
 * request without a body is answered with `pins`, one with a body is noted in `posts` and answered
 * with `saving`. Both answers are looked up when the request comes, so a test sets them before the
 * call they are meant for. The last test covers the status message instead.
 */
import {act, renderHook} from '@testing-library/react-native'
import {createElement, type ReactNode} from 'react'
import {keyValueStore} from '../../platform/keyValueStore'
import {stored} from '../../platform/stores.fake'
import {ServerDataProvider} from '../../ui/console/serverData'
import {giveVerdict} from './giveVerdict'
import {labRecord} from './labRecord'
import {upsertDecision} from './labState'
import {reconcilePins} from './reconcilePins'
import {useLabStatus} from './useLabStatus'

jest.mock('../../platform/device', () => ({...jest.requireActual('../../platform/device'), isBrowser: true}))
jest.mock('../../platform/keyValueStore', () => jest.requireActual('../../platform/stores.fake'))

type Answer = {ok: boolean; error?: string; items?: object[]}

/** What was posted to the backend. */
const posts: Record<string, unknown>[] = []
/**
 * May be a promise, so that a test can hold the answer back while something else happens.
 */
let pins: Promise<Answer> | Answer
let saving: Answer

beforeEach(() => {
  labRecord.store()
  stored.clear()
  labRecord.open()
  posts.length = 0
  pins = {ok: true, items: []}
  saving = {ok: true}
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, options) => {
    if (!options?.body) return new Response(JSON.stringify(await pins))
    posts.push(JSON.parse(String(options.body)))
    return new Response(JSON.stringify(saving))
  })
})

const channel = {name: 'Uno', streamUrl: 'http://a/1', status: 'ok'} as const
const tell = (verdict: 'ok' | 'fail', transport = 'direct') =>
  giveVerdict({companyKey: 'c1', channel, transport, verdict})
/**
 * The second argument tells whether the company is still the chosen one.
 */
const choose = (companyKey = 'c1') => reconcilePins(companyKey, () => true)
const readDecisions = () => labRecord.read().state.decisions

test('a verdict reaches the apps at once; "it works" without a way that works does not', async () => {
  expect(await tell('ok')).toBe('Fijado para las apps: "Uno" → DIRECTO.')
  expect(await tell('fail', 'auto')).toBe('No se verá en las apps de esta empresa: "Uno".')
  expect(await tell('ok', 'auto')).toContain('AUTO no fija un codec')
  // Three verdicts but two posts: "ok" with "auto" is turned down before anything is sent.
  expect(posts.map(({verdict, transport}) => [verdict, transport])).toEqual([
    ['ok', 'direct'],
    ['fail', 'auto'],
  ])
})

test('a channel that the apps hide doesn’t count as working before they are told so', async () => {
  await tell('fail')
  expect(await tell('ok', 'auto')).toMatch(/^AUTO no fija un codec.* sigue en FALLA\.$/)
  expect(readDecisions()['c1::http://a/1'].verdict).toBe('fail')
  await tell('ok', 'direct')
  expect(readDecisions()['c1::http://a/1'].verdict).toBe('ok')
  expect(posts.map(({verdict}) => verdict)).toEqual(['fail', 'ok'])
})

test('choosing a company sends only what the apps missed, once', async () => {
  // Not marked as unsent, so it must not be posted; the next one is unsent but belongs to another
  // company.
  labRecord.change(state => upsertDecision(state, 'c1', 'http://a/older', {transport: 'raw', verdict: 'ok'}))
  labRecord.change(state => upsertDecision(state, 'c2', 'http://a/1', {verdict: 'fail', isUnsent: true}))
  saving = {ok: false, error: 'Sin cupo.'}
  expect(await tell('fail')).toBe('Guardado en este navegador, pero no se aplicó a las apps: Sin cupo.')

  // Also after the browser was closed, and while the backend still refuses.
  labRecord.open()
  // The refused attempt must leave the mark in place, or the next choice would have nothing to
  // send.
  await expect(choose()).rejects.toThrow('Sin cupo')
  saving = {ok: true}
  posts.length = 0
  await choose()
  await choose()
  // A single post after two choices: the first success clears the mark. A "fail" travels as the
  // transport "hidden".
  expect(posts).toEqual([
    {
      companyKey: 'c1',
      items: [{streamUrl: 'http://a/1', transport: 'hidden', name: 'Uno', verdict: 'fail'}],
    },
  ])
})

test('a verdict whose answer nobody waited for is sent with the next choice of its company', async () => {
  let answer = (_: Response) => {}
  // Replaces only the next request, which therefore never reaches `posts`. What is found there
  // later comes from `choose`.
  jest.mocked(fetch).mockReturnValueOnce(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  const giving = tell('fail')
  // As after a reload.
  labRecord.open()
  await choose()
  expect(posts).toMatchObject([{items: [{streamUrl: 'http://a/1', verdict: 'fail'}]}])
  // Lets the verdict that is still waiting finish before the test ends.
  answer(Response.json({ok: true}))
  await giving
})

test('what is known already doesn’t count as newer than another tab’s verdict', async () => {
  pins = {ok: true, items: [{streamKey: 'http://a/1', transport: 'raw', name: 'Uno'}]}
  await choose()
  const known = readDecisions()
  await choose()
  // The same object: writing known pins again would give them a new `testedAt`, and they would
  // then beat a verdict that another tab gave in between.
  expect(readDecisions()).toBe(known)
})

test('what the browser refused is not called stored', async () => {
  // Without an error text the message falls back to the HTTP status, which is 200 in the fake
  // answer.
  saving = {ok: false}
  jest.spyOn(keyValueStore, 'set').mockReturnValue(false)
  expect(await tell('fail')).toMatch(/^No se guardó en este navegador ni se aplicó a las apps: Error 200/)
  jest.mocked(keyValueStore.set).mockRestore()
})

test('the lab takes over what the apps know, but no older word than its own', async () => {
  pins = {
    ok: true,
    items: [
      {streamKey: ' http://a/2 ', verdict: 'FAIL', transport: 'ts-aac', name: 'Dos'},
      {streamKey: 'http://a/3', transport: ' raw '},
      {streamKey: 'http://a/4', transport: 'hidden'},
      {streamKey: 'http://a/5', verdict: 'ok', transport: ''},
    ],
  }
  await choose()
  const summary = Object.entries(readDecisions()).map(([key, {verdict, transport}]) => [
    key,
    verdict,
    transport,
  ])
  // Addresses and transports are trimmed and "FAIL" is read in any case. Without a verdict, "raw"
  // means that it works and "hidden" that it fails. The "ok" without a transport is left out, as
  // it names no way that works.
  expect(summary).toEqual([
    ['c1::http://a/2', 'fail', 'auto'],
    ['c1::http://a/3', 'ok', 'raw'],
    ['c1::http://a/4', 'fail', 'auto'],
  ])

  let answer = (_: Answer) => {}
  pins = new Promise(resolve => {
    answer = resolve
  })
  // The request is under way when the own verdict is given, so the "ok" that arrives afterwards is
  // the older word and must not replace it.
  const choosing = choose()
  await tell('fail')
  answer({ok: true, items: [{streamKey: 'http://a/1', transport: 'raw', verdict: 'ok'}]})
  await choosing
  expect(readDecisions()['c1::http://a/1'].verdict).toBe('fail')
})

test('the answer about a company that was left changes nothing', async () => {
  pins = {ok: true, items: [{streamKey: 'http://a/2', verdict: 'fail'}]}
  let isChosen = true
  const choosing = reconcilePins('c1', () => isChosen)
  // Changed after the request began but before its answer is handled, so the check has to happen
  // after the waiting.
  isChosen = false
  await choosing
  expect(readDecisions()).toEqual({})
})

const wrapper = ({children}: {children: ReactNode}) =>
  createElement(ServerDataProvider, {user: 'developer', children})

test('a message that outlasts the choice of its company names it', async () => {
  const {result, rerender} = await renderHook(useLabStatus, {initialProps: 'c1', wrapper})
  // The company passed along is what lets the text swap "esta empresa" for a name once another
  // company is chosen.
  await act(() =>
    result.current[1]('No se verá en las apps de esta empresa.', 0, {key: 'c1', name: 'Brumal'}),
  )
  expect(result.current[0]).toBe('No se verá en las apps de esta empresa.')
  await rerender('c2')
  expect(result.current[0]).toBe('No se verá en las apps de Brumal.')
})
