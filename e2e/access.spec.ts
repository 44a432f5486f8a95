/*
 * Drives the ways into the app and out of it in a real browser: logging in, choosing or making a
 * screen, settings, notices, logging out, and a list of the viewer's own. A test visits a page,
 * acts by touch, click or remote keys, and then compares what is shown and focused with the calls
 * the backend has counted. `backend.next` prepares the answer to a named operation, while
 * `page.route` cuts the network itself. Television mode and the test's clock are set up before the
 * visit, so that the app starts with them. The order within a test matters, as later steps build
 * on the accounts, screens and focus that earlier ones left.
 */
import type {Locator, Page} from '@playwright/test'
import {openMenuPage} from './openMenuPage'
import {
  beTelevision,
  expect,
  expectHomeLeft,
  holdRequests,
  letRest,
  press,
  pressRested,
  reload,
  test,
  visit,
} from './test'

/**
 * The tests in the group below take all of it; the one with two subscribers takes just the size.
 */
const phone = {viewport: {width: 390, height: 844}, hasTouch: true}

/** No arrow leads through what it covers. It alone tells the version there. */
const expectWelcomeGone = (page: Page) => expect(page.getByText('v4.0.1')).toHaveCount(0)

/**
 * Returns after the click without waiting for an answer, so the caller has to expect what should
 * follow. Without `exact`, the label would also match longer ones that contain the word.
 */
async function logIn(page: Page, user: string, password: string) {
  await page.getByLabel('Usuario').fill(user)
  await page.getByLabel('Contraseña', {exact: true}).fill(password)
  await page.getByRole('button', {name: 'Entrar'}).click()
}

test.describe('on a phone', () => {
  test.use(phone)

  // The name is typed with a space before it, and the login still succeeds once the password is
  // right.
  test('a subscriber gets in, whatever goes wrong on the way', async ({page, backend}) => {
    await visit(page, '/nubera')
    await logIn(page, ' ana', 'demo')
    await expect(page.getByRole('alert')).toHaveText('Usuario o contraseña incorrectos')

    // Aborted requests never reach the backend, so the alert has to come from the app itself.
    await page.route('**/graphql', route => route.abort())
    await logIn(page, ' ana', 'demo1234')
    await expect(page.getByRole('alert')).toHaveText(/No hay backend/)
    await page.unroute('**/graphql')

    // Nothing typed is lost, and a double press is one login.
    await backend.next({on: 'loginClienteTv', delayMs: 700})
    // The login with the wrong password has been counted already, so only the difference tells
    // what the double press sent. The delay of 700 ms keeps the first login pending while the
    // second click arrives.
    const before = (await backend.calls('loginClienteTv')).length
    await page.getByRole('button', {name: 'Entrar'}).dblclick()
    await expect(page.getByRole('heading', {name: 'Selecciona tu pantalla'})).toBeVisible()
    expect((await backend.calls('loginClienteTv')).length - before).toBe(1)

    // A screen that was made is taken by the next press, which makes no second one.
    const refusal = {ok: false, message: 'Espere un momento.'}
    // Making the screen succeeds and only its activation is refused. So the count rises from Ana's
    // two screens to 3 / 3 while the refusal is shown.
    await backend.next({on: 'activateTvClientScreen', value: refusal})
    await page.getByRole('button', {name: 'Crear una pantalla nueva'}).click()
    await page.getByLabel('Nombre de la pantalla').fill('Terraza')
    await page.getByRole('button', {name: 'Guardar y continuar'}).click()
    await expect(page.getByText(refusal.message)).toBeVisible()
    await expect(page.getByText('Pantallas 3 / 3')).toBeVisible()
    await page.getByRole('button', {name: 'Guardar y continuar'}).click()
    await expect(page.getByRole('banner')).toBeVisible()
    expect(await backend.calls('createTvClientScreen')).toHaveLength(1)

    // The banner comes back without a login or a choice of screen, so both have outlasted the
    // reload.
    await reload(page)
    await expect(page.getByRole('banner')).toBeVisible()
  })
})

test('on a television the keys are enough, and a full account says so', async ({page, backend}) => {
  await beTelevision(page)
  await visit(page, '/nubera')
  await expectWelcomeGone(page)
  await expect(page.getByLabel('Usuario')).toBeFocused()
  // The keyboard types into whatever has the focus, which is why the field's focus is awaited
  // first.
  await page.keyboard.type('david')
  await press(page, 'ArrowDown')
  await page.keyboard.type('demo1234')
  // One step down from the password lies the switch for staying logged in; OK turns it to "sí".
  // The next step down is the button that logs in.
  await press(page, 'ArrowDown', 'Enter')
  await expect(page.getByRole('button', {name: 'Mantener sesión activa: sí'})).toBeFocused()
  await press(page, 'ArrowDown', 'Enter')
  await expect(page.getByRole('alert')).toContainText('Límite de pantallas alcanzado')

  // The help gives the focus back.
  const help = page.getByRole('button', {name: 'Ayuda'})
  // How many steps lead up to the help isn't fixed here: one arrow is pressed per try, and each
  // try gives the focus half a second to arrive.
  await expect(async () => {
    await press(page, 'ArrowUp')
    await expect(help).toBeFocused({timeout: 500})
  }).toPass()
  await press(page, 'Enter')
  await expect(page.getByRole('button', {name: 'Cerrar'})).toBeFocused()
  // This OK follows another one closely, and a quick second OK may be ignored, so the remote rests
  // first.
  await pressRested(page)
  await expect(help).toBeFocused()

  // The arrow leads from the help back to the user field, where five presses of Backspace remove
  // the five letters of "david". The password stays, as both accounts use the same.
  await press(page, 'ArrowDown', ...Array(5).fill('Backspace'))
  await page.keyboard.type('ana')
  // An account whose screens aren't known is told nothing of them, and makes none.
  await backend.next({on: 'tvClientScreens', reply: {status: 502, type: 'text/html', body: ''}})
  // The first Enter goes on from the name to the password, the second sends the login.
  await press(page, 'Enter', 'Enter')
  await expect(page.getByRole('button', {name: 'Reintentar'})).toBeFocused()
  await expect(page.getByRole('button')).toHaveCount(1)
  await expect(page.getByText(/^Todavía no tienes pantallas|^Pantallas 0/)).toHaveCount(0)
  // The prepared 502 served one request only, so trying again brings the real screens without a
  // new login.
  await pressRested(page)
  await expect(page.getByRole('button', {name: 'Usar pantalla Sala'})).toBeFocused()

  // Back closes what was opened, and asks for nothing.
  await pressRested(page, 'ArrowRight')
  // The arrow before this one went from Sala to Cocina; this one reaches the button that makes a
  // screen.
  await press(page, 'ArrowRight', 'Enter')
  await expect(page.getByLabel('Nombre de la pantalla')).toBeFocused()
  await press(page, 'Escape')
  await expect(page.getByRole('button', {name: 'Crear una pantalla nueva'})).toBeFocused()

  // While it works and after a refusal the pressed one keeps the focus.
  const refusal = {ok: false, message: 'Espere un momento.'}
  await backend.next({on: 'activateTvClientScreen', value: refusal})
  // The held request keeps the page at work long enough to see "Procesando…". The refusal arrives
  // only after `letGo`.
  const activation = await holdRequests(page, '**/graphql', 'activateTvClientScreen')
  await press(page, 'ArrowLeft')
  await press(page, 'Enter', 'Enter')
  await expect(page.getByText('Procesando…')).toBeVisible()
  await activation.letGo()
  await expect(page.getByText(refusal.message)).toBeVisible()
  await expect(page.getByRole('button', {name: 'Usar pantalla Cocina'})).toBeFocused()
  // Enter was pressed twice while the request was held, yet one activation was sent.
  expect(await backend.calls('activateTvClientScreen')).toHaveLength(1)
  await pressRested(page)
  await expect(page.getByRole('banner')).toBeVisible()
  await expect(page.getByRole('banner').locator(':focus')).toHaveCount(1)
  // One login for David and one for Ana: neither the retry nor the refused activation has logged
  // in again.
  expect(await backend.calls('loginClienteTv')).toHaveLength(2)

  // The page scrolls towards each of the fields, and down to its last button.
  await openMenuPage(page, 'settings')
  await expect(page.getByRole('button', {name: 'Volver al inicio'})).toBeFocused()
  await press(page, 'ArrowDown', 'ArrowRight')
  await expect(page.getByRole('button', {name: 'Guardar nombre'})).toBeFocused()
  await press(page, 'ArrowDown', 'ArrowDown')
  await expect(page.getByRole('button', {name: 'Cambiar contraseña'})).toBeFocused()
  await pressRested(page)
  // After Enter in one field a single arrow down still finds the next one, so Enter must not carry
  // the focus past it.
  for (const [name, password] of [
    ['Contraseña actual', 'demo1234'],
    ['Nueva contraseña', 'otra clave'],
    ['Confirmar nueva contraseña', 'otra clave'],
  ]) {
    await press(page, 'ArrowDown')
    await expect(page.getByPlaceholder(name, {exact: true})).toBeFocused()
    await page.keyboard.type(password)
    await press(page, 'Enter')
  }
  await press(page, 'ArrowDown', 'Enter')
  await expect(page.getByRole('alertdialog')).toContainText('Contraseña actualizada')
  await pressRested(page)
  await expect(page.getByRole('button', {name: 'Cambiar contraseña'})).toBeFocused()
  await press(page, 'ArrowDown', 'ArrowDown')
  await expect(page.getByRole('radio', {name: 'English'})).toBeFocused()
  await press(page, 'ArrowDown')
  // A ratio of 1 asks for the whole text to be in view, not just its edge.
  await expect(page.getByText(/^Si no marcó/)).toBeInViewport({ratio: 1})
  // Six steps up undo the six steps down since "Volver al inicio": one to the name, two to the
  // password, two to the languages and one to the end. The arrow to the right in between doesn't
  // count.
  await press(page, ...Array(6).fill('ArrowUp'))
  await expect(page.getByRole('button', {name: 'Volver al inicio'})).toBeFocused()
  await expect(page.getByRole('heading', {name: 'Ajustes'})).toBeInViewport({ratio: 1})

  // The longer date of another language isn't cut.
  await page.getByRole('radio', {name: 'English'}).focus()
  await pressRested(page)
  const clock = page.getByRole('banner').getByText(/^\d\d:\d\d [AP]M/)
  await expect(clock).toBeVisible()
  // Text that is cut off is wider than its box, so scrollWidth would exceed clientWidth. A
  // difference of 0 means that all of it fits.
  expect(await clock.evaluate(text => text.scrollWidth - text.clientWidth)).toBe(0)
})

test('on a television a second OK takes no screen, and sends nothing, that the first one brought', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  await beTelevision(page)
  await visit(page, '/nubera')
  await expectWelcomeGone(page)
  await logIn(page, 'ana', 'demo1234')
  const screen = (name: string) => page.getByRole('button', {name, exact: true})
  await expect(screen('Usar pantalla Sala')).toBeFocused()
  await letRest(page)
  // Only a clock that waits for the test makes the second OK quick on a slow machine too.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 2000))
  // Presses OK, then lets time pass in steps of 20 ms until `next` has the focus, so that the
  // second OK comes as early as it can. A second later the focus must still be there: had that OK
  // worked, it would have activated `next` and moved on.
  const pressTwice = async (next: Locator) => {
    await press(page, 'Enter')
    await expect(async () => {
      await page.clock.runFor(20)
      await expect(next).toBeFocused({timeout: 200})
    }).toPass()
    await press(page, 'Enter')
    await page.clock.runFor(1000)
    await expect(next).toBeFocused()
    await endFading(page)
  }
  await press(page, 'ArrowUp')
  await expect(screen('Eliminar Sala')).toBeFocused()
  // The first OK deletes Sala and the focus falls to Cocina. If the second one counted, it would
  // activate that screen.
  await pressTwice(screen('Usar pantalla Cocina'))
  await press(page, 'ArrowRight')
  const name = page.getByLabel('Nombre de la pantalla')
  await pressTwice(name)
  // An alert would mean that the second OK had sent the form with its empty name.
  await expect(page.getByRole('alert')).toHaveCount(0)
  await press(page, 'ArrowDown', 'ArrowDown')
  await expect(screen('Cancelar')).toBeFocused()
  // Here the second OK would open the form again that the first one has just closed.
  await pressTwice(screen('Crear una pantalla nueva'))
  await expect(name).toHaveCount(0)

  // Without any screen the page goes on at the button that makes one.
  await press(page, 'ArrowLeft', 'ArrowUp')
  await pressTwice(screen('Crear una pantalla nueva'))
  await pressTwice(name)
  await press(page, 'Escape')
  await page.clock.runFor(1000)
  await expect(screen('Crear una pantalla nueva')).toBeFocused()
  // The two deletions are Sala and Cocina. No activation at all shows that none of the second
  // presses took a screen.
  expect(await backend.calls('deleteTvClientScreen')).toHaveLength(2)
  expect(await backend.calls('activateTvClientScreen')).toHaveLength(0)
})

/** What fades in does so by the browser's own time, and takes no arrow before it can be seen. */
const endFading = (page: Page) =>
  page.evaluate(() => {
    // An animation that runs for ever has no end to jump to, and `finish` would throw on it.
    for (const animation of document.getAnimations())
      if (animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY) animation.finish()
  })

const answerAlert = (page: Page, button: string) =>
  page.getByRole('alertdialog').getByRole('button', {name: button}).click()

/** With a remote. Before the question has the focus, the arrow would leave it on "Cancelar". */
async function confirmAlert(page: Page, text: string) {
  const question = page.getByRole('alertdialog')
  await expect(question).toContainText(text)
  await expect(question.getByRole('button', {name: 'Cancelar'})).toBeFocused()
  await press(page, 'ArrowRight', 'Enter')
}

test('two subscribers share a phone, and neither finds anything of the other', async ({page, backend}) => {
  await page.setViewportSize(phone.viewport)
  // With the clock installed, the ten seconds further down pass at once instead of being waited
  // for.
  await page.clock.install()
  await visit(page, '/nubera')
  await logIn(page, 'ana', 'demo1234')
  await page.getByRole('button', {name: 'Usar pantalla Sala'}).click()

  await openMenuPage(page, 'notifications')
  await expect(page.getByRole('button', {name: 'Tu factura está lista'})).toBeVisible()
  // Takes both times in hours from now: -1 and 1 mean from an hour ago until an hour ahead. The
  // title goes into the query as it stands, so it must not contain a quotation mark.
  const publish = (title: string, publishAt: number, expiresAt: number) => {
    const [from, until] = [publishAt, expiresAt].map(hours =>
      new Date(Date.now() + hours * 3_600_000).toISOString(),
    )
    const query = `mutation {createInAppNotification(
      companyKey: "nubera", title: "${title}", body: "De 2 a 4.", publishAt: "${from}", expiresAt: "${until}"
    ) {id}}`
    return page.request.post('/graphql', {data: {query}})
  }
  // Of the three notices one has expired, one is still to come and one is current.
  await publish('Corte de anoche', -9, -1)
  await publish('Corte de mañana', 9, 12)
  await publish('Corte de hoy', -1, 1)
  await page.clock.runFor(10_000)
  await page.getByRole('button', {name: 'Corte de hoy'}).click()
  await expect(page.getByRole('heading', {name: 'Corte de hoy'})).toBeVisible()
  await expect(page.getByText('De 2 a 4.').last()).toBeVisible()
  await page.getByRole('button', {name: 'Cerrar aviso'}).click()
  // The pattern fits all three titles, and a locator that finds more than one element fails here.
  // So this also shows that the expired and the future notice aren't listed.
  await expect(page.getByRole('button', {name: /Corte de/})).toBeFocused()

  // The network goes while the password is changed: what was typed stays.
  await openMenuPage(page, 'settings')
  await page.getByRole('button', {name: 'Cambiar contraseña'}).click()
  await page.getByPlaceholder('Contraseña actual').fill('demo1234')
  await page.getByPlaceholder('Nueva contraseña', {exact: true}).fill('otra clave')
  await page.getByPlaceholder('Confirmar nueva contraseña').fill('otra clave')
  await page.route('**/graphql', route => route.abort())
  await page.getByRole('button', {name: 'Guardar contraseña'}).click()
  await expect(page.getByRole('alertdialog')).toContainText('No hay backend')
  await answerAlert(page, 'OK')
  await page.unroute('**/graphql')
  // Enter in the last field sends the form again with nothing retyped, which works only if the
  // failure left all three fields filled.
  await page.getByPlaceholder('Confirmar nueva contraseña').press('Enter')
  await expect(page.getByRole('alertdialog')).toContainText('Contraseña actualizada')
  await answerAlert(page, 'OK')

  await page.getByRole('button', {name: 'Cerrar sesión TV'}).click()
  await answerAlert(page, 'Cerrar sesión TV')
  // The old password is refused and the new one accepted, so the change has reached the server and
  // not just the page.
  await logIn(page, 'ana', 'demo1234')
  await expect(page.getByRole('alert')).toHaveText('Usuario o contraseña incorrectos')
  await logIn(page, 'ana', 'otra clave')
  await expect(page.getByRole('button', {name: 'Usar pantalla Sala'})).toBeVisible()

  // Ana has logged in again but taken no screen, so the reload leads back to the login form.
  await reload(page)
  await logIn(page, 'carla', 'demo1234')
  // No letter of a usual name falls to a second line.
  const names = page.getByText(/^(Sala|Dormitorio)$/)
  await expect(names).toHaveCount(2)
  // "Dormitorio" is the longer name: if it wrapped, its box would be higher than that of "Sala".
  const heights = await names.evaluateAll(texts => texts.map(text => text.clientHeight))
  expect(heights[1]).toBe(heights[0])
  await page
    .getByRole('button', {name: /^Usar pantalla/})
    .first()
    .click()
  await openMenuPage(page, 'notifications')
  await expect(page.getByRole('button', {name: 'Corte de hoy'})).toBeVisible()
  // The notice made for the whole company reaches Carla too, while the invoice was Ana's alone.
  await expect(page.getByRole('button', {name: 'Tu factura está lista'})).toHaveCount(0)
  await openMenuPage(page, 'screens')
  await expect(page.getByText('Dispositivos de carla')).toBeVisible()
  expect(await backend.calls('logoutTvScreenSession')).toHaveLength(1)
})

test('a television that unlinks itself is out for good, with the keys alone', async ({page, backend}) => {
  await beTelevision(page)
  await page.clock.install()
  await visit(page, '/nubera')
  await expectWelcomeGone(page)
  await expect(page.getByLabel('Usuario')).toBeFocused()
  await page.keyboard.type('ana')
  await press(page, 'Enter')
  await page.keyboard.type('demo1234')
  // From the password down to the switch for staying logged in, which OK turns on, then down to
  // the button that logs in. A session that is meant to stay makes the unlinking below a harder
  // test.
  await press(page, 'ArrowDown', 'Enter', 'ArrowDown', 'Enter')
  await expect(page.getByRole('button', {name: 'Usar pantalla Sala'})).toBeFocused()
  await pressRested(page)

  await openMenuPage(page, 'screens')
  await expect(page.getByRole('button', {name: 'Volver al inicio'})).toBeFocused()
  const unlink = page.getByRole('button', {name: 'Desvincular dispositivo'})
  await expect(unlink).toBeVisible()
  await press(page, 'ArrowDown', 'ArrowDown')
  await expect(unlink).toBeFocused()

  // What a press takes away leaves the focus to its neighbour.
  await letRest(page)
  await press(page, 'ArrowDown')
  await expect(page.getByRole('button', {name: 'Eliminar pantalla'}).last()).toBeFocused()
  await press(page, 'Enter')
  await confirmAlert(page, '«Cocina»')
  await expect(page.getByText('Cocina')).toHaveCount(0)
  await expect(unlink).toBeFocused()

  // Without a network the unlinking fails: the question is followed by an error, and closing that
  // gives the focus back to the same button, ready for another try.
  await page.route('**/graphql', route => route.abort())
  await pressRested(page)
  await confirmAlert(page, 'deberá volver a iniciar sesión')
  await expect(page.getByRole('alertdialog')).toContainText('No hay backend')
  await pressRested(page)
  await page.unroute('**/graphql')
  await expect(unlink).toBeFocused()
  await pressRested(page)
  // The field takes the focus as it is drawn: timers may give it to another one.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))
  await confirmAlert(page, 'deberá volver a iniciar sesión')
  await expect(page.getByLabel('Usuario')).toBeFocused()
  // The new page would otherwise start with its clock standing still.
  await page.clock.resume()
  await reload(page)
  await expect(page.getByLabel('Usuario')).toBeFocused()
  // The only login is the one typed at the start: the reload found nothing with which to log in
  // again.
  expect(await backend.calls('loginClienteTv')).toHaveLength(1)
})

test('the keyboard of a tablet leaves the field that opened it in its place', async ({page}) => {
  await page.setViewportSize({width: 1180, height: 820})
  await visit(page, '/nubera')
  const user = page.getByLabel('Usuario')
  await user.click()
  // A handle stays with this very element, while the locator looks for the field anew each time.
  // If the page drew another field in its place, `isConnected` would be false for the first one.
  const field = await user.elementHandle()
  // No real keyboard opens in the test browser, so the visible height is set from outside and the
  // resize announced by hand: 400 of 820 pixels remain.
  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', {value: 400})
    visualViewport?.dispatchEvent(new Event('resize'))
  })
  await page.keyboard.type('ana')
  await expect(user).toHaveValue('ana')
  expect(await field?.evaluate(({isConnected}) => isConnected)).toBe(true)
})

test("one's own lists begin with the newer version whose page the server sends in place of a file", async ({
  page,
  backend,
}) => {
  const page200 = {contentType: 'text/html', body: '<!DOCTYPE html><html></html>'}
  // Answers a single request with a page where a script is expected. The next request gets the
  // real file, so the banner shows that the app has got over the wrong answer.
  await page.route('**/menuSections-*.js', route => route.fulfill(page200), {times: 1})
  await visit(page, backend.origin.replace('localhost', '127.0.0.1'))
  await expect(page.getByRole('banner')).toBeVisible()
})

test("a viewer's own list comes, is corrected and goes without a trace", async ({page, backend}) => {
  // Collects from before the visit, so that messages written while the app starts are searched
  // too.
  const log: string[] = []
  page.on('console', message => log.push(message.text()))
  await visit(page, backend.origin.replace('localhost', '127.0.0.1'))
  await openMenuPage(page, 'settings')
  const field = page.getByLabel('URL de la lista')
  const save = page.getByRole('button', {name: 'Guardar lista'})
  const url = `${backend.origin}/get.php?username=personal&password=demo`

  await field.fill('servidor/lista')
  await field.press('Enter')
  await expect(page.getByRole('alert')).toContainText('debe empezar con http')
  await expect(field).toHaveValue('servidor/lista')
  await expect(field).toBeFocused()

  // With the storage full, saving has to fail with a message. The filler goes afterwards, or the
  // next attempts would fail as well.
  await page.evaluate(fillStorage)
  await field.fill(url)
  await save.click()
  await expect(page.getByRole('alert')).toContainText('No queda espacio')
  await page.evaluate(() => localStorage.removeItem('filler'))

  // Typed with a capital letter too many, while the provider is away.
  await page.route(/get\.php|playlist-fetch/, route => route.abort())
  await field.fill(url.replace('demo', 'Demo'))
  await save.click()
  await expect(page.getByText('Lista guardada sin validación de red.')).toBeVisible()
  await page.unroute(/get\.php|playlist-fetch/)
  // The corrected address takes the place of the misspelt one: further down a single list is
  // counted, not two.
  await field.fill(url)
  await save.click()
  await expect(page.getByRole('heading', {name: 'Ajustes'})).toHaveCount(0)
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo'}).click()
  await expectHomeLeft(page)
  await expect(page.getByRole('button', {name: 'Plaza TV'}).first()).toBeVisible()

  await openMenuPage(page, 'settings')
  await expect(page.getByRole('heading', {name: 'Listas guardadas (1)'})).toBeVisible()
  await page.getByRole('button', {name: 'Ver resumen'}).click()
  await expect(page.getByText(/^TV: \d/)).toBeVisible()
  // It has moved to where “Ver resumen” was.
  await letRest(page)
  await page.getByRole('button', {name: 'Borrar todas las listas'}).click()
  await expect(page.getByRole('heading', {name: 'Ajustes'})).toHaveCount(0)

  // Upper and lower case count alike, so traces of the misspelt "Demo" are found as well. The
  // second form is that of an address with name and password in its path.
  const secret = /password=demo|personal\/demo/i
  expect(log.filter(text => secret.test(text))).toEqual([])
  // Asked repeatedly, as the stores may be emptied a little after the page has changed.
  await expect.poll(async () => secret.test(await readStores(page))).toBe(false)
})

/**
 * Adds ever smaller pieces, from 2^23 characters down to one, and keeps each that fits; a write
 * that fails leaves the earlier value. With room for 5 characters, 4 fit, 2 more don't, and 1
 * does, so nothing is left over.
 */
function fillStorage() {
  for (let length = 2 ** 23; length >= 1; length /= 2) {
    try {
      localStorage.setItem('filler', (localStorage.getItem('filler') ?? '') + 'x'.repeat(length))
    } catch {}
  }
}

/** All that the page has put on the device. */
const readStores = (page: Page) =>
  page.evaluate(async () => {
    // Turns the two callbacks of an IndexedDB request into a promise. It is defined in here
    // because code sent to the page can't reach the test's own functions.
    const ask = <Value>(request: IDBRequest<Value>) =>
      new Promise<Value>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result)
        request.onerror = () => reject(request.error)
      })
    const found: unknown[] = [{...localStorage}, {...sessionStorage}]
    for (const {name} of await indexedDB.databases()) {
      const database = await ask(indexedDB.open(name ?? ''))
      for (const store of database.objectStoreNames) {
        found.push(await ask(database.transaction(store).objectStore(store).getAll()))
      }
      // A connection left open could hold up the page when it deletes or upgrades the database.
      database.close()
    }
    return JSON.stringify(found)
  })
