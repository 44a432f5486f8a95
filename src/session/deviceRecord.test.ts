import {keyValueStore, protectedStore, stored} from '../platform/stores.fake'
import {customerStatusDisplay} from './customerStatus'
import {clearTvClientJwt, parseTvClientJwtSub, readTvClientJwtAsync, writeTvClientJwt} from './tvClientJwt'
import {formatScreenDeviceSummary, getOrCreateTvDeviceId, writeTvDeviceLabel} from './tvDevice'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))

beforeEach(() => stored.clear())

const makeToken = (payload: object) =>
  ['e30', Buffer.from(JSON.stringify(payload)).toString('base64url'), 'x'].join('.')
const inSeconds = (seconds: number) => Math.floor(Date.now() / 1000) + seconds

test('a device has one id, for two first calls and for a store that refuses', async () => {
  jest.spyOn(keyValueStore, 'set').mockReturnValueOnce(false)
  const [one, other] = await Promise.all([getOrCreateTvDeviceId(), getOrCreateTvDeviceId()])
  expect(one).toMatch(/^d_[0-9a-z]+_[0-9a-z]{5,10}$/)
  expect(other).toBe(one)
  expect(await getOrCreateTvDeviceId()).toBe(one)
})

test('a name that could not be stored is not reported as saved', async () => {
  expect(await writeTvDeviceLabel('acme', ` ${'x'.repeat(100)}`)).toHaveLength(80)
  jest.spyOn(keyValueStore, 'set').mockReturnValueOnce(false)
  await expect(writeTvDeviceLabel('acme', 'Sala')).rejects.toThrow('No se pudo guardar')
})

test('the token that is found is the last one written, and a usable one', async () => {
  const good = makeToken({sub: 'josé', exp: inSeconds(60)})
  void writeTvClientJwt('acme', makeToken({exp: inSeconds(2)}), {remember: true})
  expect(await readTvClientJwtAsync('acme')).toEqual({token: '', storageCompanyKey: ''})
  void writeTvClientJwt('acme', good)
  expect(await readTvClientJwtAsync('other', [' acme '])).toEqual({token: good, storageCompanyKey: 'acme'})
  expect(parseTvClientJwtSub(good)).toBe('josé')
  void clearTvClientJwt('acme')
  expect((await readTvClientJwtAsync('acme')).token).toBe('')
  void writeTvClientJwt('acme', 'no token at all')
  expect((await readTvClientJwtAsync('acme')).token).toBe('no token at all')
})

test('only a login that is to be remembered outlives the browser', async () => {
  const write = jest.spyOn(protectedStore, 'set')
  await writeTvClientJwt('acme', 'a', {remember: true})
  await writeTvClientJwt('acme', 'b')
  expect(write.mock.calls).toEqual([
    ['tovix_tv_jwt_acme', 'a', {sessionOnly: false}],
    ['tovix_tv_jwt_acme__session', 'b', {sessionOnly: true}],
  ])
})

const chrome = 'Mozilla/5.0 (X11) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0 Safari/537.36'
test.each([
  ['ios', 'iPhone / iPad'],
  ['Web · Chrome', 'Navegador · Chrome'],
  [`Web · ${chrome}`, 'Navegador · Chrome'],
  [chrome.replace('Chrome/120.0 ', ''), 'Navegador · Safari'],
  ['WEB', 'Navegador web'],
  ['x'.repeat(40), 'Dispositivo'],
  ['Caja de la sala', 'Caja de la sala'],
])('the device "%s" reads "%s"', (type, expected) => expect(formatScreenDeviceSummary(type)).toBe(expected))

test.each([
  [' Suspendido ', 'Suspendido'],
  [false, 'Inactivo'],
  ['blocked', 'Activo'],
  [null, 'Activo'],
])('the customer state %j reads "%s"', (state, expected) => {
  expect(customerStatusDisplay(state).label).toBe(expected)
})
