/*
 * Tests which screen a viewer gets when the backend is silent, refuses or ends the session. The
 * answers are bent by routes in the browser or by rules on the test backend. Where the app waits
 * on timers, the page's clock is installed before the visit and moved by hand. openLoggedIn makes
 * a session without the login form and installs that clock, which passHeartbeat relies on.
 */
import type {Locator, Page} from '@playwright/test'
import {openMenuPage} from './openMenuPage'
import {type Backend, expect, expectHomeLeft, holdRequests, reload, test, visit} from './test'

test('the channels of the last time are there while the backend is silent', async ({page}) => {
  await visit(page, '/')
  await expect(page.getByRole('banner')).toBeVisible()
  // The welcome has gone, which takes longer than keeping the catalog.
  await expect(page.getByText('v4.0.1')).toHaveCount(1)

  // The handler does nothing, so requests hang without an answer or an error. The app gets no
  // failure as a cue to show what it kept.
  await page.route('**/graphql', () => {})
  await reload(page)
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo'}).click()
  await expectHomeLeft(page)
  await expect(page.getByRole('button', {name: 'Canal 1', exact: true}).first()).toBeVisible()
})

test('a page that opened before its backend shows the home once it answers', async ({page}) => {
  await page.route('**/graphql', route => route.abort())
  await visit(page, '/')
  await page.waitForTimeout(3000)
  await expect(page.getByRole('banner')).toHaveCount(0)
  // The backend must be reachable before the event is sent, or the try it sets off would fail like
  // those before.
  await page.unroute('**/graphql')
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await expect(page.getByRole('banner')).toBeVisible()
})

test('who waits for a company to be registered comes into its own home', async ({page, backend}) => {
  const change = async (text: string) => {
    const answer = await page.request.post('/graphql', {data: {query: `mutation {${text}}`}})
    return (await answer.json()).data
  }
  const register = async () => {
    const input = `name: "Nueva", panelUsername: "nueva", panelPassword: "demo1234"`
    const list = `iptvPlaylistUrl: "${backend.origin}/lists/nubera.m3u"`
    const {id, claveEmpresa} = (await change(`addDeveloperClient(${input}, ${list}) {id claveEmpresa}`))
      .addDeveloperClient
    await change(`setClientAuthConfig(clientKey: "${claveEmpresa}", authMode: "open") {authMode}`)
    await change(`syncTvSources(companyKey: "${claveEmpresa}") {ok}`)
    return {id, claveEmpresa}
  }
  // The next one gets the same key.
  const {id, claveEmpresa} = await register()
  await change(`removeDeveloperClient(id: ${id})`)

  await page.clock.install()
  await visit(page, `/${claveEmpresa}`)
  const refusal = page.getByRole('heading', {name: 'Empresa no encontrada'})
  await expect(refusal).toBeVisible()
  await register()
  // Held before the clock moves, so that the request is caught. While it waits, neither the
  // refusal nor a home without the company's settings may be on the screen.
  const home = await holdRequests(page, '**/graphql', 'companyRuntimeConfig')
  await page.clock.runFor(61_000)
  await expect(refusal).toHaveCount(0)
  expect(await page.getByRole('banner').count()).toBe(0)
  await home.letGo()
  await expect(page.getByRole('banner')).toContainText('Nueva')
  await expect(page.getByRole('heading', {name: 'Lo más visto · Canales'})).toBeVisible()
})

async function openLoggedIn(page: Page) {
  const query = `mutation {
    loginClienteTv(companyKey: "nubera", usuarioCi: "ana", password: "demo1234", deviceId: "d_e2e") {token}
  }`
  const answer = await page.request.post('/graphql', {data: {query}})
  const {token} = (await answer.json()).data.loginClienteTv
  await page.addInitScript(jwt => {
    // This runs at each load of the page. Where something is stored already it changes nothing, so
    // a reload after a logout doesn't bring the old token back.
    if (localStorage.length > 0) return
    localStorage.setItem('tovix_tv_remember_nubera', '1')
    localStorage.setItem('tovix_tv_jwt_nubera', jwt)
  }, token)
  await page.clock.install()
  await visit(page, '/nubera')
  await expect(page.getByRole('banner')).toBeVisible()
}

/** The first one comes soon after the start, which may have passed on a slow machine, and the next one much later. */
async function passHeartbeat(page: Page, backend: Backend) {
  const countCalls = async () => (await backend.calls('heartbeatTvScreenSession')).length
  const callsBefore = await countCalls()
  // Each turn moves the page's clock by five seconds and counts, until a heartbeat comes that
  // wasn't in the first count. The 100 real milliseconds between turns give requests time to
  // arrive. A rule for the heartbeat's answer has to be set before this is called.
  const moveOn = () => page.clock.runFor(5000).then(countCalls)
  await expect.poll(moveOn, {intervals: [100]}).toBeGreaterThan(callsBefore)
}

test('a session that was closed elsewhere ends at the login, where no typed letter is lost', async ({
  page,
  backend,
}) => {
  // So low that the form scrolls.
  await page.setViewportSize({width: 844, height: 390})
  // The waiting starts before the visit, or the response could pass unseen. The form's code has to
  // be there before scripts are answered with 404, since the logout must show the form without
  // fetching it.
  const loginCode = page.waitForResponse(/accessForms/)
  await openLoggedIn(page)
  await loginCode
  // Days later the server has only a newer version's files.
  await page.route('**/*.js', route => route.fulfill({status: 404}))
  const value = {ok: false, revoked: true, message: 'Cerrada desde otro dispositivo.'}
  await backend.next({on: 'heartbeatTvScreenSession', value})
  await passHeartbeat(page, backend)
  await expect(page.getByText(value.message)).toBeVisible()
  await expect(page.getByRole('banner')).toHaveCount(0)

  const user = page.getByLabel('Usuario')
  await user.click()
  await page.keyboard.type('ana')
  // Another screen takes the form's place.
  const loseNetworkAWhile = async (covered: Locator) => {
    // With these checks failing, 30 seconds bring up the screen that covers the form. With them
    // answered again, 8 seconds take it away.
    await page.route(/\/(health|generate_204)$/, route => route.abort())
    await page.clock.runFor(30_000)
    await expect(covered).toHaveCount(0)
    await page.unroute(/\/(health|generate_204)$/)
    await page.clock.runFor(8000)
  }
  await loseNetworkAWhile(user)
  await expect(user).toBeFocused()
  // There is no click before this letter. It lands behind the kept 'ana' because both the text and
  // the focus came back.
  await page.keyboard.type('x')
  await expect(user).toHaveValue('anax')
  await page.keyboard.press('Backspace')

  await page.keyboard.press('Enter')
  await page.keyboard.type('demo1234')
  const enter = page.getByRole('button', {name: 'Entrar'})
  await enter.focus()
  await backend.next({on: 'loginClienteTv', error: 'Espere un momento.'})
  await page.keyboard.press('Enter')
  await expect(page.getByText('Espere un momento.')).toBeVisible()
  await expect(enter).toBeFocused()
  await page.keyboard.press('Enter')
  const screens = page.getByRole('heading', {name: 'Selecciona tu pantalla'})
  await expect(screens).toBeVisible()
  // Whoever stands there by then has to log in, and finds no name or password.
  await loseNetworkAWhile(screens)
  await expect(user).toHaveValue('')
  await expect(page.getByLabel('Contraseña', {exact: true})).toHaveValue('')
})

test('the account’s data that the settings missed come by themselves', async ({page, backend}) => {
  await openLoggedIn(page)
  const error = 'Espere un momento.'
  await backend.next({on: 'tvClientAccountProfile', error})
  await openMenuPage(page, 'settings')
  await expect(page.getByRole('alert')).toContainText(error)
  await page.clock.runFor(16_000)
  await expect(page.getByText('Pantallas en uso')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('a viewer over the screen limit reads so, and hears the channel no longer', async ({page, backend}) => {
  await openLoggedIn(page)
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo'}).click()
  await expectHomeLeft(page)
  await page.getByRole('button', {name: 'Nubera 1', exact: true}).first().click()
  const countStreamCalls = async () => (await backend.calls('/tv/')).length
  await expect(page.getByRole('banner')).toHaveCount(0)
  await expect.poll(countStreamCalls).toBeGreaterThan(2)

  const value = {ok: false, screenLimitReached: true, message: 'Ya hay dos pantallas en uso.'}
  await backend.next({on: 'heartbeatTvScreenSession', times: 0, value})
  await passHeartbeat(page, backend)
  await expect(page.getByText(value.message)).toBeVisible()
  // Requests under way may still arrive, so half a second passes before the count. Then 20 seconds
  // of the page's clock set off any timers that remain, and 2 real seconds let their requests be
  // counted.
  await page.waitForTimeout(500)
  const callsBefore = await countStreamCalls()
  await page.clock.runFor(20_000)
  await page.waitForTimeout(2000)
  expect(await countStreamCalls()).toBe(callsBefore)
})
