/*
 * Goes through three journeys in the panel: making and offering a service, ending a viewer's
 * session, and changing the company's profile. They start by signing in, or come to it once a
 * viewer is watching, and work through dialogs that have to be read and answered before the next
 * step. The backend fixture delays an operation or lets it answer null, which shows what a form
 * keeps after a failure. Later steps build on earlier ones, so their order within a test can't be
 * changed.
 */
import type {Locator, Page} from '@playwright/test'
import {expect, expectHomeLeft, reload, test, visit} from './test'

// The panel's pages of services, live connections and the company's profile.

// They are long, and a machine may be busy.
test.beforeEach(() => test.slow())

/**
 * Waits for the first heading behind the sign-in, so a call also proves that the name and password
 * were accepted. The last test ends on exactly that.
 */
async function openPanel(page: Page, username = 'nubera', password = 'demo1234') {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/panel')
  await page.getByLabel('Usuario', {exact: true}).fill(username)
  await page.getByLabel('Contraseña', {exact: true}).fill(password)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', {name: 'Centro de monitoreo'})).toBeVisible()
}

/**
 * Also takes a locator, to look for a button within one part of the page. The exact setting has no
 * effect on a regular expression.
 */
const button = (page: Page | Locator, name: string | RegExp) => page.getByRole('button', {name, exact: true})

/** Reads an alert and answers it. */
async function answer(page: Page, title: string, text: string, label = 'OK') {
  const alert = page.getByRole('alertdialog', {name: title})
  await expect(alert).toContainText(text)
  await alert.getByRole('button', {name: label}).click()
}

test('a new service is made once, changed, and offered to a customer', async ({page, backend}) => {
  await openPanel(page)
  // Whoever is quicker than the first reading of the catalogue finds their service in it all the same.
  await backend.next({on: 'companyServiceCatalog', delayMs: 30_000})
  await button(page, 'Servicios').click()
  await button(page, '+ Nuevo servicio').click()
  await page.getByLabel('Nombre del servicio').fill(' Fibra Hogar ')
  await page.getByRole('radio', {name: '2', exact: true}).click()

  await backend.next({on: 'addCompanyService', value: null})
  await button(page, 'Crear servicio').click()
  await answer(page, 'Error', 'No se pudo guardar el servicio')
  // A failed save leaves the form as it was typed, spaces included, so the next press can simply
  // try again.
  await expect(page.getByLabel('Nombre del servicio')).toHaveValue(' Fibra Hogar ')

  // With the answer a second away, the second click of the double click falls into the time when
  // the first is still being handled.
  await backend.next({on: 'addCompanyService', delayMs: 1000})
  await button(page, 'Crear servicio').dblclick()
  await answer(page, 'Creado', 'Servicio registrado en el catálogo.')
  // Had both clicks made a service, the count would be 5.
  await expect(page.getByRole('heading', {name: 'Catálogo de servicios (4)'})).toBeVisible()

  await button(page, 'Editar Fibra Hogar').click()
  await page.getByRole('radio', {name: '4', exact: true}).click()
  await button(page, 'Guardar cambios').click()
  await answer(page, 'Guardado', 'Servicio actualizado correctamente.')
  await button(page, 'Eliminar Internet').click()
  await answer(page, 'Eliminar servicio', '¿Desactivar «Internet» del catálogo?', 'Eliminar')
  // With Internet gone, IPTV with 3 screens and Fibra Hogar with 4 remain, which makes 7 for a
  // customer with one of each.
  await expect(page.getByText('Hasta 7 pant./cliente (1 de cada servicio)')).toBeVisible()

  await button(page, 'Clientes').click()
  await page.getByText('Ana Robles').click()
  await page.getByRole('tab', {name: 'Acceso TV'}).click()
  await button(page, '+ Crear servicio adicional').click()
  const choice = page.getByRole('radiogroup', {name: 'Servicio'})
  // A list demands exactly these entries in this order, so the removed Internet must not be on
  // offer any more.
  await expect(choice.getByRole('radio')).toHaveText([
    'IPTV (3 pant./servicio)',
    'Fibra Hogar (4 pant./servicio)',
  ])
  await choice.getByRole('radio', {name: /Fibra Hogar/}).click()
  await button(page, 'Agregar servicio').click()
  await answer(page, 'Servicio agregado', 'Fibra Hogar: 1 servicio · 3 → 7 pantallas.')
})

test('a viewer seen watching is ended, and has to sign in again', async ({page, context, backend}) => {
  const viewer = await context.newPage()
  // Installed before the visit, so that the page's timers follow this clock and the test can move
  // it forward.
  await viewer.clock.install()
  await visit(viewer, '/nubera')
  await viewer.getByLabel('Usuario').fill('ana')
  await viewer.getByLabel('Contraseña', {exact: true}).fill('demo1234')
  await button(viewer, 'Entrar').click()
  await button(viewer, 'Usar pantalla Cocina').click()
  await viewer.getByRole('banner').getByRole('button', {name: 'TV en vivo'}).click()
  await expectHomeLeft(viewer)
  await button(viewer, 'Nubera 1').first().click()
  await expect(viewer.getByRole('banner')).toHaveCount(0)
  // A jump ahead fires a timer that is due only once, however often it would have run in those 20
  // seconds. That is why exactly one beat is expected below.
  await viewer.clock.fastForward(20_000)
  const countBeats = async () =>
    (await backend.calls('heartbeatTvScreenSession')).filter(({variables}) => variables?.k === 'nubera')
      .length
  // The session must have reported itself before the panel is opened, or the list there might not
  // show it yet.
  await expect.poll(countBeats).toBe(1)

  await openPanel(page)
  await button(page, 'Conexiones en vivo').click()
  // The provider writes her name in capitals.
  const ana = page.getByRole('listitem').filter({hasText: 'Ana Robles'})
  // The text of neighbouring cells is joined without a space, hence 'TovixNubera 1'. The two rows
  // are her own session here and the one the provider reports.
  await expect(ana.getByRole('row')).toContainText(['TovixNubera 1', 'Proveedor IPTVNubera 2'])
  await expect(ana).toContainText('2abiertas / 3 máx.')
  await button(ana, /^Desvincular/).click()
  await answer(page, 'Desvincular pantalla', '¿Quitar la sesión Tovix de', 'Desvincular')
  // Only the Tovix session is ended; the provider's row stays.
  await expect(ana.getByRole('row')).toHaveCount(1)

  // The test tells the viewer's page nothing. Moving its clock lets its timers come due, and it
  // has to find out for itself that the session is over.
  await viewer.clock.fastForward(100_000)
  await expect(viewer.getByText('Tu sesión fue cerrada. Vuelve a iniciar sesión.')).toBeVisible()
  await expect(viewer.getByLabel('Usuario')).toBeVisible()
})

test('a changed profile stays, and its new password opens the panel', async ({page, backend}) => {
  await openPanel(page)
  // The menu's button bears the company's name, which changes in this test, so the caller says
  // which one is valid.
  const openProfile = async (company: string) => {
    await button(page, company).click()
    await page.getByRole('menuitem', {name: 'Mi Perfil'}).click()
  }
  await openProfile('Nubera Play')
  const field = (label: string) => page.getByLabel(label, {exact: true})
  await expect(field('Correo electrónico')).toHaveValue('hola@nubera.example')
  // A colleague enters a telephone number meanwhile.
  const query = 'mutation {updateClient(id: 2, contactPhone: "+58 212 555 0101") {claveEmpresa}}'
  const colleague = await page.request.post('/graphql', {data: {query}})
  // GraphQL can report an error in an answer that counts as successful, so the content is checked
  // and not just the status.
  expect(await colleague.json()).toMatchObject({data: {updateClient: {claveEmpresa: 'nubera'}}})
  await field('Nombre comercial').fill('Nubera Hogar')
  await field('Correo electrónico').fill('')
  await field('Usuario del panel').fill(' Hogar ')
  await field('Nueva clave').fill('otra clave')
  // The confirmation is still empty here, so the form has to refuse.
  await button(page, 'Guardar perfil').click()
  await answer(page, 'No coincide', 'La confirmación de la clave debe ser igual a la nueva clave.')
  await field('Confirmar clave').fill('otra clave')

  await backend.next({on: 'updateClient', value: null})
  await button(page, 'Guardar perfil').click()
  await answer(page, 'Error', 'No se pudo guardar el perfil de la empresa')
  // After a failure the new password stays for the next try. After a success, below, it is
  // cleared.
  await expect(field('Nueva clave')).toHaveValue('otra clave')
  await button(page, 'Guardar perfil').click()
  await answer(page, 'Perfil guardado', 'se actualizaron correctamente.')
  await expect(field('Nueva clave')).toHaveValue('')

  await reload(page)
  await openProfile('Nubera Hogar')
  // ' Hogar ' was typed: the name is stored without the outer spaces and in small letters.
  await expect(field('Usuario del panel')).toHaveValue('hogar')
  // The form was opened before the colleague's change, so saving it must not put back the older
  // number.
  await expect(field('Teléfono')).toHaveValue('+58 212 555 0101')
  await expect(field('Correo electrónico')).toHaveValue('')
  await button(page, 'Nubera Hogar').click()
  await page.getByRole('menuitem', {name: 'Cerrar sesión'}).click()
  await openPanel(page, 'hogar', 'otra clave')
})
