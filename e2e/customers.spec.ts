/*
 * These browser tests work on the customers and the address list of a company in its panel, and
 * some then open the company's own page as a subscriber would. Shared helpers sign in, fill fields
 * by label, press buttons by name and answer alerts. openCustomers expects 2600 customers at every
 * start, so sums such as 2601 or 2150 hold only if no test's changes reach the next. Two tables
 * produce tests, one for the access modes and one for lists whose rows can move. Slow, failing or
 * lost answers are arranged before the step that meets them.
 */
import {readFileSync} from 'node:fs'
import type {Download, Locator, Page} from '@playwright/test'
import {parseCustomerCsvText} from '../src/panel/customers/customerCsvImport'
import {type Backend, comeBack, expect, holdRequests, letRest, loseAnswer, reload, test, visit} from './test'

// A company's customers, as its administrator finds, registers, changes and removes them.

const PASSWORD = 'demo1234'

/**
 * The label must match whole: “Usuario” would otherwise also find “Usuario login”.
 */
const field = (page: Page, name: string) => page.getByLabel(name, {exact: true})
const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

async function openPanel(page: Page, company: string, section: string) {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/panel')
  await field(page, 'Usuario').fill(company)
  await field(page, 'Contraseña').fill(PASSWORD)
  await page.keyboard.press('Enter')
  await button(page, section).click()
}

async function openCustomers(page: Page) {
  await openPanel(page, 'nubera', 'Clientes')
  await expect(page.getByText('2600 clientes registrados')).toBeVisible()
}

/** Reads what an alert says, and answers it. */
async function answer(page: Page, title: string, text: string | RegExp = '', choice = 'OK') {
  const alert = page.getByRole('alertdialog', {name: title, exact: true})
  await expect(alert).toContainText(text)
  await alert.getByRole('button', {name: choice, exact: true}).click()
  // Waiting until the alert is gone lets the caller press what lay beneath it, and keeps a later
  // alert of the same title from being taken for this one.
  await expect(alert).toHaveCount(0)
}

/**
 * Fields that aren't named in values keep what they hold, and nothing is awaited after the press:
 * the caller answers whichever alert comes.
 */
async function register(page: Page, values: Record<string, string>) {
  for (const [name, value] of Object.entries(values)) await field(page, name).fill(value)
  await button(page, 'Agregar registro').click()
}

/**
 * The count tells that the filter has taken effect. Callers wait for it before they press a button
 * that stands in every row, such as the one that opens the card.
 */
async function search(page: Page, text: string, count: string) {
  await field(page, 'Buscar clientes').fill(text)
  await expect(page.getByText(count, {exact: true})).toBeVisible()
}

/**
 * One access mode to try: values are the fields needed besides the name, failure is what the
 * backend is told to do at the first try, reason is the text of the error alert that follows, and
 * told is the text after success.
 */
type Registration = {
  company: string
  mode: string
  values: Record<string, string>
  failure: Record<string, unknown>
  reason: string
  told: string
}

/**
 * A refusal with a text of its own, such as “IP reservada.”, must reach the user word for word. A
 * null carries no text, so there the page has to bring its own.
 */
const modes: Registration[] = [
  {
    ...{company: 'nubera', mode: 'Login', told: 'Usuario TV: eva'},
    values: {'Usuario login': 'eva', 'Clave del cliente': PASSWORD},
    failure: {on: 'agregarLoginClienteEmpresa', value: null},
    reason: 'No se pudo crear el acceso TV.',
  },
  {
    ...{company: 'brumal', mode: 'Whitelist/IP', told: 'IP autorizada: 198.51.100.7'},
    values: {'IP del cliente (whitelist)': '198.51.100.7'},
    failure: {on: 'agregarWhitelistEmpresa', error: 'IP reservada.'},
    reason: 'IP reservada.',
  },
  {
    ...{company: 'cercana', mode: 'Libre', told: 'Eva Mora se registró correctamente.'},
    values: {},
    failure: {on: 'addCustomerRecord', value: null},
    reason: 'No se pudo crear el registro',
  },
]
for (const {company, mode, values, failure, reason, told} of modes) {
  test(`with the access ${mode} a customer is registered whole, or not at all`, async ({page, backend}) => {
    await openPanel(page, company, 'Clientes')
    await button(page, '+ Registrar cliente').click()
    await page.getByRole('radio', {name: mode}).click()
    await answer(page, 'Modo de acceso actualizado')
    await backend.next(failure)
    await register(page, {'Nombre completo': 'Eva Mora', ...values})
    await answer(page, 'Error', reason)
    await expect(field(page, 'Nombre completo')).toBeFocused()

    // Who was registered is told so before the long list is read again.
    const list = await holdRequests(page, '**/graphql', 'customerRecords(')
    // The form isn't filled again: what was typed before the failure must still be there for this
    // second try.
    await button(page, 'Agregar registro').dblclick()
    await answer(page, 'Cliente creado', told)
    await expect(field(page, 'Nombre completo')).toBeFocused()
    // The list is let go only now, after the alert was answered and the name field had the focus,
    // so neither can have waited for the list.
    await list.letGo()
    await button(page, 'Volver a la lista').click()
    // One row proves two things: the failed try left no record behind, and the double press made
    // no second one.
    await expect(page.getByRole('row', {name: 'Eva Mora'})).toHaveCount(1)
  })
}

test('who was registered without an answer stands there once, and goes when a colleague removes them', async ({
  page,
  browser,
}) => {
  await openCustomers(page)
  await button(page, '+ Registrar cliente').click()
  await loseAnswer(page, 'addCustomerRecord(')
  await register(page, {'Nombre completo': 'Eva Mora', 'Usuario login': 'eva', 'Clave del cliente': PASSWORD})
  await answer(page, 'Error', /^.*No llegó la respuesta del servidor\. Puede que el cambio ya esté hecho/s)
  // The first request may have been carried out although its answer was lost. The same values sent
  // again must end in success and in a total of 2601, not 2602.
  await button(page, 'Agregar registro').click()
  await answer(page, 'Cliente creado', 'Usuario TV: eva')
  await button(page, 'Volver a la lista').click()
  await search(page, 'Eva Mora', '1 de 2601 clientes')

  // A page made by the browser gets a context of its own, so the colleague shares no session with
  // the first page and signs in separately. The origin is handed over so that paths like /panel
  // lead to the same server.
  const colleague = await browser.newPage({baseURL: new URL(page.url()).origin})
  await openPanel(colleague, 'nubera', 'Clientes')
  await search(colleague, 'Eva Mora', '1 de 2601 clientes')
  await button(colleague, 'Ver ficha del cliente').click()
  await button(colleague, 'Eliminar').click()
  await answer(colleague, 'Eliminar cliente', 'Eva Mora', 'Eliminar')
  await answer(colleague, 'Cliente eliminado')
  await colleague.close()
  await comeBack(page)
  // The search is still in place on the first page: its one match is gone, and the total falls
  // from 2601 back to 2600.
  await expect(page.getByText('0 de 2600 clientes')).toBeVisible()
})

test('a login without a customer holds a user name until it is removed', async ({page}) => {
  await openCustomers(page)
  await search(page, 'juan', '0 de 2600 clientes')
  await button(page, '+ Registrar cliente').click()
  await register(page, {
    'Nombre completo': 'Juan Sol',
    'Usuario login': 'JUAN',
    'Clave del cliente': PASSWORD,
  })
  // The existing access is called “Juan” and the typed one “JUAN”: user names collide regardless
  // of case, and the alert repeats the name as it was typed.
  await answer(page, 'Usuario TV duplicado', /«JUAN» ya está registrado/)
  await expect(field(page, 'Usuario login')).toBeFocused()

  // The search is still there, and the only thing that it finds shows by itself.
  await button(page, 'Volver a la lista').click()
  await button(page, 'Eliminar acceso TV de Juan').click()
  await answer(page, 'Eliminar acceso TV', '«Juan»', 'Eliminar acceso TV')
  await answer(page, 'Acceso TV eliminado')
  await expect(page.getByText('Accesos TV sin ficha')).toHaveCount(0)

  await button(page, '+ Registrar cliente').click()
  // Nothing is typed this time. Name, user name and password must have stayed in the form since
  // the refused try, while the list was open in between.
  await button(page, 'Agregar registro').click()
  await answer(page, 'Cliente creado', 'Usuario TV: JUAN')
  await button(page, 'Volver a la lista').click()
  await expect(page.getByText('1 de 2601 clientes')).toBeVisible()
})

test('what a filter shows over many pages is removed, with true sums when a part fails', async ({
  page,
  backend,
}) => {
  await openCustomers(page)
  await search(page, 'zona sur', '450 de 2600 clientes')
  await expect(page.getByText('Página 1 de 45')).toBeVisible()
  await button(page, 'Gestión por lotes').click()

  const on = 'removeCustomerRecordsBulk'
  // The 450 go out in parts of 200, 200 and 50, and each part meets one of these answers in turn.
  // The second takes four seconds, long enough to see “200 de 450”. The third fails, so 400 are
  // removed, 50 are not, and 2600 − 400 leaves 2200.
  await backend.next({on, delayMs: 1}, {on, delayMs: 4000}, {on, error: 'Servidor ocupado.'})
  await button(page, 'Eliminar visibles (450)').click()
  await answer(page, 'Eliminar visibles', '¿Eliminar los 450 cliente(s) del filtro actual?', 'Eliminar')
  await expect(page.getByRole('status')).toContainText('Eliminando clientes: 200 de 450')
  await answer(page, 'Error', 'Servidor ocupado.')
  // The summary comes after the alert with the server's own words, so the two must be answered in
  // this order.
  await answer(page, 'Eliminación parcial', 'Eliminados: 400. Fallidos: 50.')
  await expect(page.getByText('50 de 2200 clientes')).toBeVisible()

  // The filter still shows the 50 that failed, and they fit in one part. With them gone the total
  // is 2200 − 50 = 2150.
  await button(page, 'Eliminar visibles (50)').click()
  await answer(page, 'Eliminar visibles', '50 cliente(s)', 'Eliminar')
  await answer(page, 'Eliminación completada', 'Eliminados: 50. Fallidos: 0.')
  await expect(page.getByText('0 de 2150 clientes')).toBeVisible()
  await button(page, 'Borrar búsqueda').click()
  await expect(page.getByText('2150 clientes registrados')).toBeVisible()
})

/**
 * The name must match exactly one customer, or the search never shows “1 de 2600”. What is
 * returned is a locator, looked up anew at each use, so it also serves after the card was closed
 * and opened again.
 */
async function openCard(page: Page, name: string) {
  await openCustomers(page)
  await search(page, name, '1 de 2600 clientes')
  await button(page, 'Ver ficha del cliente').click()
  return page.getByRole('dialog', {name: 'Ficha del cliente'})
}

async function signIn(client: Page, password: string) {
  await field(client, 'Usuario').fill('ana')
  await field(client, 'Contraseña').fill(password)
  await client.keyboard.press('Enter')
}

test('the way back from a half-filled registration leads to the list', async ({page}) => {
  await openCustomers(page)
  await button(page, '+ Registrar cliente').click()
  await field(page, 'Nombre completo').pressSequentially('Eva Mora')
  // The name was typed key by key, yet a single step back must leave the form.
  await page.goBack()
  await expect(page.getByText('2600 clientes registrados')).toBeVisible()
  await button(page, '+ Registrar cliente').click()
  await expect(field(page, 'Nombre completo')).toHaveValue('Eva Mora')
})

test('who selects customers on a small screen, by keys too, reads their whole names', async ({page}) => {
  await openCustomers(page)
  // The width is changed after openCustomers, because openPanel sets 1440 pixels itself.
  await page.setViewportSize({width: 390, height: 844})
  await button(page, 'Gestión por lotes').click()
  const david = page.getByRole('checkbox', {name: 'Seleccionar David Soler'})
  await david.press('Space')
  await expect(david).toBeChecked()
  // A text is cut when its content is taller than its box. Two pixels are allowed for rounding: 40
  // in a box of 38 passes, 41 doesn't.
  const isCut = (name: string) =>
    page.getByText(name, {exact: true}).evaluate(text => text.scrollHeight > text.clientHeight + 2)
  for (const name of ['Nombre del cliente', 'David Soler', 'Lucía García 1']) {
    await expect.poll(() => isCut(name)).toBe(false)
  }
})

test('a subscriber signs in with the newest password, whatever was saved since', async ({page}) => {
  const card = await openCard(page, 'Ana Robles')
  const save = async (name: string, value: string) => {
    await card.getByRole('button', {name: 'Editar cliente'}).click()
    await card.getByLabel(name, {exact: true}).fill(value)
    await card.getByRole('button', {name: 'Guardar cambios'}).click()
    await answer(page, 'Cliente actualizado', 'Ana Robles')
    // The button goes when the card leaves its editing state. Without this wait the next step
    // could meet the form still open.
    await expect(card.getByRole('button', {name: 'Guardar cambios'})).toHaveCount(0)
  }
  await save('Nueva contraseña TV (opcional)', 'primera-1')
  await card.getByRole('tab', {name: 'Acceso TV'}).click()
  await card.getByRole('button', {name: 'Cambiar clave'}).click()
  await card.getByLabel('Nueva contraseña').fill('segunda-2')
  await card.getByRole('button', {name: 'Guardar clave'}).click()
  await answer(page, 'Clave actualizada')
  // This save is the trap: the edit form once held “primera-1”. If it sent that along with the
  // phone number, the older password would replace “segunda-2”.
  await save('Teléfono', '+34 600 111 222')

  await visit(page, '/nubera')
  // The old password is tried first, since a successful sign-in would leave this form.
  await signIn(page, 'primera-1')
  await expect(page.getByRole('alert')).toHaveText('Usuario o contraseña incorrectos')
  await signIn(page, 'segunda-2')
  await expect(page.getByRole('heading', {name: 'Selecciona tu pantalla'})).toBeVisible()
})

test('a subscriber has the screens that were set, and those of an added service', async ({page}) => {
  const card = await openCard(page, 'Ana Robles')
  // On a phone the browser's back button is how one closes a window, and answers no to a question.
  await card.getByRole('button', {name: 'Eliminar', exact: true}).click()
  const question = page.getByRole('alertdialog')
  await expect(question).toBeVisible()
  // The first step back takes away the question and leaves the card, the second closes the card.
  // Nothing may be removed by either.
  await page.goBack()
  await expect(question).toHaveCount(0)
  await expect(card).toBeVisible()
  await page.goBack()
  await expect(card).toHaveCount(0)
  await button(page, 'Ver ficha del cliente').click()
  await card.getByRole('tab', {name: 'Acceso TV'}).click()
  // Each digit takes the place of the one before.
  await card.getByLabel('Otro límite').pressSequentially('75')
  await card.getByRole('button', {name: 'Guardar límite'}).click()
  // Of the typed “75” only the last digit stays, so the limit is 5 and not 75.
  await answer(page, 'Guardado', 'Límite actualizado a 5 pantalla(s).')
  await card.getByRole('button', {name: '+ Crear servicio adicional'}).click()
  // On a phone held sideways there is more in it than fits.
  await page.setViewportSize({width: 844, height: 390})
  await button(page, 'Agregar servicio').click()
  await page.setViewportSize({width: 1440, height: 900})
  const outcome = page.getByRole('alertdialog', {name: 'Servicio agregado'})
  // The added service brings 3 screens with it: 5 + 3 = 8, the number that the subscriber must see
  // after signing in.
  await expect(outcome).toContainText('IPTV: 2 servicios · 5 → 8 pantallas.')
  // Whoever presses Enter twice still has the card, and what was typed there.
  await page.keyboard.press('Enter')
  // The first Enter answers the alert. The focus must then be on the card itself: on one of its
  // buttons the second Enter would press it.
  await expect(card).toBeFocused()
  await page.keyboard.press('Enter')
  await letRest(page)
  await expect(card).toBeVisible()

  await visit(page, '/nubera')
  await signIn(page, PASSWORD)
  await expect(page.getByText('Pantallas 2 / 8')).toBeVisible()
})

test('whose address is on the list gets in, and nobody else', async ({page}) => {
  const client = await page.context().newPage()
  // The locator is looked up at each check, so it serves before the address is allowed and again
  // after it is removed.
  const refusal = client.getByText(/no está autorizada/)
  await visit(client, '/cercana')
  await expect(refusal).toBeVisible()

  await openPanel(page, 'cercana', 'Whitelist / Blacklist')
  await expect(button(page, 'Whitelist/IP ✓')).toBeVisible()
  // Refused are a part above 255, a prefix above 32, and an IPv4 address written in IPv6 form.
  for (const bad of ['127.0.0.300', '127.0.0.1/33', '::ffff:127.0.0.1']) {
    await field(page, 'Dirección IP').fill(bad)
    await button(page, 'Agregar').click()
    await answer(page, 'IP inválida')
  }
  await field(page, 'Dirección IP').fill(' 127.0.0.0/8 ')
  await button(page, 'Agregar').click()
  await expect(page.getByText('127.0.0.0/8 (whitelist)')).toBeVisible()
  await reload(client)
  await expect(client.getByRole('banner')).toBeVisible()

  await button(page, 'Quitar 127.0.0.0/8').click()
  await expect(page.getByText('127.0.0.0/8 (whitelist)')).toHaveCount(0)
  await reload(client)
  await expect(refusal).toBeVisible()
})

/**
 * One list in which a row can move under the pointer. countPressed measures what a press has done:
 * it must give 0 after the hasty press and 1 after the later one.
 */
type Rows = {
  company: string
  section: string
  /** Leads to rows that will stand at other places once they are read anew. */
  prepare: (page: Page, origin: string) => Promise<unknown>
  /** What the first row's button is called by then. */
  first: {button: (page: Page) => Locator; before: string; after: string}
  countPressed: (page: Page, backend: Backend) => Promise<number>
}

const movingRows: Rows[] = [
  {
    ...{company: 'cercana', section: 'Whitelist / Blacklist'},
    prepare: async page => {
      await expect(page.getByText('2001:db8::/64 (whitelist)')).toBeVisible()
      await field(page, 'Dirección IP').fill('198.51.100.7')
      await button(page, 'Agregar').click()
      await expect(page.getByText('198.51.100.7 (whitelist)')).toBeVisible()
    },
    first: {
      button: page => page.getByRole('button', {name: /^Quitar/}).first(),
      before: 'Quitar 198.51.100.7',
      after: 'Quitar 203.0.113.0/24',
    },
    countPressed: async (_, backend) => (await backend.calls('removeAuthEntry')).length,
  },
  {
    ...{company: 'nubera', section: 'Clientes'},
    prepare: async (page, origin) => {
      await expect(page.getByText('2600 clientes registrados')).toBeVisible()
      await button(page, 'Gestión por lotes').click()
      const query = 'mutation { addCustomerRecord(companyKey: "nubera__c1", fullName: "Eva Mora") { id } }'
      const headers = {'content-type': 'application/json'}
      // The customer is added past the page, which learns of it only when it reads the list again.
      // Eva Mora then stands where Ana Robles was.
      await fetch(`${origin}/graphql`, {method: 'POST', headers, body: JSON.stringify({query})})
    },
    first: {
      // The lookahead passes over a checkbox whose name begins with “Seleccionar esta”, so that
      // the first match belongs to a customer.
      button: page => page.getByRole('checkbox', {name: /^Seleccionar (?!esta)/}).first(),
      before: 'Seleccionar Ana Robles',
      after: 'Seleccionar Eva Mora',
    },
    countPressed: page => page.getByRole('checkbox', {checked: true}).count(),
  },
]
for (const {company, section, prepare, first, countPressed} of movingRows) {
  test(`a press under “${section}” never means a row that has just moved there`, async ({page, backend}) => {
    // The clock is installed before the first visit, so that the page's timers run on it from the
    // start.
    await page.clock.install()
    await openPanel(page, company, section)
    await prepare(page, backend.origin)
    const control = first.button(page)
    await expect(control).toHaveAccessibleName(first.before)
    await control.scrollIntoViewIfNeeded()
    // The place is measured while the old row is there, and press goes to that point. A click
    // through the locator would look up the row anew. boundingBox gives null for what isn't
    // visible, and mouse clicks need a point inside the window, hence the scrolling before.
    const {x, y, width, height} = (await control.boundingBox())!
    const press = async () => {
      await page.mouse.move(0, 0)
      await page.mouse.click(x + width / 2, y + height / 2)
    }

    // Only a clock that waits for the test makes the press quick on a slow machine too.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))
    await comeBack(page)
    // Each look lets just 20 milliseconds pass for the page, so the press follows within moments
    // of the new name's appearance by the page's own clock.
    const readName = async () => {
      await page.clock.runFor(20)
      return control.getAttribute('aria-label')
    }
    await expect.poll(readName).toBe(first.after)
    await press()
    await page.clock.resume()
    await letRest(page)
    // Counted only after the clock runs again and the page has rested, so that a late effect of
    // the press would show as well.
    expect(await countPressed(page, backend)).toBe(0)
    // The same press at the same point must work now: the row is held back for a while, not for
    // good.
    await press()
    await expect.poll(() => countPressed(page, backend)).toBe(1)
  })
}

test('the exported file holds every customer, and comes to who has gone on meanwhile', async ({page}) => {
  // Placed before the panel opens, so that no request for the customers from 500 on can slip
  // through early.
  const rest = await holdRequests(page, '**/graphql', '"offset":500')
  await openPanel(page, 'nubera', 'Clientes')
  const files: Download[] = []
  page.on('download', file => files.push(file))
  await button(page, 'Exportar').dblclick()
  await expect(page.getByText('Preparando la exportación')).toBeVisible()
  // Leaving the section while the export still waits for data must not cancel it.
  await button(page, 'Servicios').click()
  await expect(button(page, '+ Nuevo servicio')).toBeVisible()
  await rest.letGo()
  await expect.poll(() => files.length).toBeGreaterThan(0)
  const [file] = files
  expect(file.suggestedFilename()).toBe('clientes_nubera__c1.csv')

  // The file is read with the panel's own import parser, so the test also shows that an export can
  // be read in again.
  const rows = parseCustomerCsvText(readFileSync(await file.path(), 'utf8'))
  expect(rows).toHaveLength(2600)
  expect(rows[0]).toMatchObject({
    fullName: 'Ana Robles',
    username: 'ana',
    loginPassword: '',
    status: 'active',
  })
  expect(rows[5]).toMatchObject({note: 'Paga en efectivo, pide "factura"\ny llama antes de visitar'})
  expect(rows[2599]).toMatchObject({line: 2601, email: 'cliente2595@example.com'})
  expect(files).toHaveLength(1)

  // On a slow machine the second of two presses comes to its turn once the file is written.
  await button(page, 'Clientes').click()
  await button(page, 'Exportar').evaluate((control: HTMLElement) => {
    const createAddress = URL.createObjectURL
    // The replacement keeps the page busy for 600 milliseconds as the file is handed over and puts
    // a second press in the queue, which runs right after. The real function is still called, so
    // the download takes place.
    URL.createObjectURL = file => {
      const end = Date.now() + 600
      while (Date.now() < end);
      setTimeout(() => control.click())
      return createAddress(file)
    }
  })
  await button(page, 'Exportar').click()
  await expect.poll(() => files.length).toBeGreaterThan(1)
  await letRest(page)
  // One file from the first export and one from this: the queued press must not add a third.
  expect(files).toHaveLength(2)
})
