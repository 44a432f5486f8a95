/*
 * Plays sales and “+1” presses against a local backend that can lose an answer, drop a request,
 * hold it or fail it. The question throughout is whether a press after a failure sells again or
 * recognises the unit that the failed one had already made, and the unit count read back from the
 * server settles it. The backend is reset before each test and the mocked clock restored after it,
 * so a case starts from the same data and real time.
 */
import {connectLocalBackend} from '../../session/localBackend.fake'
import {addCustomerAdditionalService, fetchCompanyServiceCatalog} from './companyServices'
import {fetchCustomerRecords} from './customerRecords'
import {addServiceUnit, sellService} from './serviceUnits'
import {findPanelTvUsers} from './tvUsers'

const companyKey = 'nubera__c1'
const SALE = 'addCustomerAdditionalService'
const RAISE = 'updateCustomerServiceQuantity'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterEach(() => jest.restoreAllMocks())
afterAll(() => backend.close())

const readLogin = async (name: string) => (await findPanelTvUsers(companyKey, name))[0]
/** What never came to the server isn't waited for. */
const letTimePass = () => {
  // Worked out before the clock is replaced: read inside the mock, Date.now would call itself
  // without end. The clock then stands still, a minute ahead.
  const later = Date.now() + 60_000
  jest.spyOn(Date, 'now').mockImplementation(() => later)
}

/** Someone's card, opened now: how many units of Internet they have, and a press for one more. */
async function openSale(name: string) {
  // The login is read once and reused by the presses, as in a window left open, while count reads
  // the server anew.
  const login = await readLogin(name)
  const {customerKey} = (await fetchCustomerRecords(companyKey, {search: login.nombreClienteUsuario}))[0]
  const service = (await fetchCompanyServiceCatalog(companyKey)).find(({nombre}) => nombre === 'Internet')!
  // A login without the service has no affiliation to it, which counts as 0.
  const count = async () =>
    (await readLogin(name)).serviceAffiliations.find(({serviceName}) => serviceName === 'Internet')
      ?.quantity ?? 0
  // Folds the three outcomes into strings that fit in one array: an answer is “sold”, null is
  // “found”, and a rejection is its message.
  const press = (location = '') =>
    sellService({companyKey, customerKey: customerKey!, login, service, location}).then(
      answer => (answer ? 'sold' : 'found'),
      error => (error as Error).message,
    )
  /** What the server does of a press that it was still at work on. */
  const finish = () =>
    addCustomerAdditionalService({
      ...{companyKey, customerKey: customerKey!},
      ...{catalogServiceId: service.id, serviceName: service.nombre, locationLabel: null},
    })
  return {press, count, finish}
}
/**
 * A matcher rather than a string, so it can stand inside the arrays given to toEqual.
 */
const LOST = expect.stringMatching(/^No llegó la respuesta/)

test.each(['ana', 'carla'])(
  '%s gets a service once from who presses again, and twice from who means it',
  async name => {
    const {press, count} = await openSale(name)
    backend.loseAnswer(SALE)
    // The awaits in the array run from left to right. The first press sells but its answer is
    // lost, the second finds that unit and sells nothing, so the count is 1. That settles the lost
    // press, and the next one sells a second unit.
    expect([await press(), await press(), await count()]).toEqual([LOST, 'found', 1])
    expect([await press(), await count()]).toEqual(['sold', 2])
  },
)

test.each(['casa', ''])('written anew as “%s” the place is still the same', async again => {
  const {press, count} = await openSale('ana')
  backend.loseAnswer(SALE)
  // “casa” gives the same key as “Casa” because the place is lowercased. An empty place takes up
  // the lost press of this service instead.
  expect([await press('Casa'), await press(again), await count()]).toEqual([LOST, 'found', 1])
  expect([await press(again), await count()]).toEqual(['sold', 2])
})

test('a press for another place sells, and the first place still has its own', async () => {
  const {press, count} = await openSale('ana')
  backend.loseAnswer(SALE)
  // The server counts the units of all places together, so the sale for Taller raises the very
  // number by which Casa is judged. Casa must still be found, which leaves 2 units and not 3.
  expect([await press('Casa'), await press('Taller'), await press('Casa')]).toEqual([LOST, 'sold', 'found'])
  expect(await count()).toBe(2)

  // A dropped request makes no unit, unlike a lost answer. Oficina brings the count to 3, and this
  // must not pass for Playa's unit: once time has passed, Playa is sold as the fourth.
  await backend.next({on: SALE, drop: true})
  expect(await press('Playa')).toEqual(LOST)
  expect(await press('Oficina')).toBe('sold')
  letTimePass()
  expect([await press('Playa'), await count()]).toEqual(['sold', 4])
})

test('a unit that a colleague sold before the press isn’t taken for the one that got lost', async () => {
  const {press, count, finish} = await openSale('ana')
  // The card was opened at 0 units, and this makes it 1 before the press. The press reads the
  // count itself before it sends, so the retry compares with 1, sees no rise and sells.
  await finish()
  await backend.next({on: SALE, drop: true})
  expect(await press()).toEqual(LOST)
  letTimePass()
  expect([await press(), await count()]).toEqual(['sold', 2])
})

test('a second press waits for a server that is still at work, and sells nothing while nobody can tell', async () => {
  const {press, count, finish} = await openSale('ana')
  await backend.next({on: SALE, drop: true})
  expect(await press()).toEqual(LOST)
  // The retry can't read the count, so it fails with that error before it gets to selling.
  await backend.next({on: 'panelTvUsers', error: 'Servidor ocupado.'})
  expect(await press()).toBe('Servidor ocupado.')
  const countReadings = async () => (await backend.listCalls()).filter(({on}) => on === 'panelTvUsers').length
  const before = await countReadings()
  const second = press()
  // Waits until the second press has read the count at least once. Were the unit there before
  // that, the press would find it at once and its waiting would go untested.
  while ((await countReadings()) === before);
  await finish()
  expect([await second, await count()]).toEqual(['found', 1])
})

test('the same pressed in a second window before the first has its answer sells one', async () => {
  const {press, count} = await openSale('ana')
  // Held back so that the second press starts while the first has no answer. It waits its turn,
  // sees that the first one sold, and gives null. Once both are done, the same press counts as a
  // new one.
  const letGo = backend.hold(SALE)
  const presses = [press(), press()]
  letGo()
  expect([await Promise.all(presses), await count()]).toEqual([['sold', 'found'], 1])
  expect([await press(), await count()]).toEqual(['sold', 2])
})

// A row gives how the request fails, what the press then tells (a count, or the text of an error)
// and the units that the server has afterwards.
test.each([
  ['is there', () => backend.loseAnswer(RAISE), 2, 2],
  ['isn’t there', () => backend.next({on: RAISE, drop: true}), /no se agregó: IPTV sigue con 1/, 1],
])(
  '“+1” tells after a lost answer whether its unit %s, and the next press adds another',
  async (_, lose, told, units) => {
    const login = await readLogin('ana')
    const [{id}] = login.serviceAffiliations
    const press = () => addServiceUnit(companyKey, login, id).catch(error => error.message)
    const count = async () => (await readLogin('ana')).serviceAffiliations[0].quantity
    await lose()
    const realNow = Date.now()
    let calls = 0
    // Each look at the clock moves it on by 6 seconds, so a time limit measured with it runs out
    // without a real wait.
    jest.spyOn(Date, 'now').mockImplementation(() => realNow + ++calls * 6000)
    expect(await press()).toEqual(typeof told === 'number' ? told : expect.stringMatching(told))
    expect(await count()).toBe(units)
    // Undefined is the plain success of a press whose answer arrived; a number is given where a
    // lost unit was found.
    expect([await press(), await count()]).toEqual([undefined, units + 1])
  },
)

test('where “+1” can’t tell, the next press does, before it adds another', async () => {
  const login = await readLogin('ana')
  const [{id}] = login.serviceAffiliations
  const press = () => addServiceUnit(companyKey, login, id).catch(error => error.message)
  backend.loseAnswer(RAISE)
  // The reading before the raise succeeds and the one after the lost answer fails, so the press
  // can only pass on the lost answer's own error. The next press then finds 2 units and adds none,
  // and the one after it adds the third.
  await backend.next({on: 'panelTvUsers', delayMs: 1}, {on: 'panelTvUsers', error: 'Servidor ocupado.'})
  expect(await press()).toEqual(LOST)
  expect([await press(), await press()]).toEqual([2, undefined])
  expect((await readLogin('ana')).serviceAffiliations).toMatchObject([{quantity: 3}])
})
