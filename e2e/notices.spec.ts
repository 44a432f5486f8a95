/*
 * Drives the company panel and the viewers' client against the test backend: a test changes
 * something in one and looks for the effect in the other. Small helpers find controls by role and
 * exact name, signIn gets a test into the panel, and acceptAnswer closes the dialog that follows a
 * save. Several tests depend on order, so they hold, delay or fail a request, or change the
 * company through GraphQL while the panel is open and still shows the former state.
 */
import type {Locator, Page} from '@playwright/test'
import {openMenuPage} from './openMenuPage'
import {expect, holdRequests, reload, test, visit} from './test'

// What a company tells its viewers and which channels it gives them, from the panel to the client.

const button = (page: Page | Locator, name: string | RegExp) => page.getByRole('button', {name, exact: true})
const field = (page: Page, name: string) => page.getByRole('textbox', {name, exact: true})
const article = (page: Page, name: string) => page.getByRole('article', {name, exact: true})

/**
 * Returns only when the panel reports its list as loaded, so callers can go straight on to another
 * section.
 */
async function signIn(page: Page, company: string) {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/panel')
  await field(page, 'Usuario').fill(company)
  await field(page, 'Contraseña').fill('demo1234')
  await button(page, 'Entrar').click()
  await expect(page.getByText(/Lista cargada/)).toBeVisible()
}

/**
 * Checks the text, presses the last button and waits until the dialog is gone. Without that wait,
 * the next call could find this dialog instead of the one it is meant for.
 */
async function acceptAnswer(page: Page, answer: string) {
  const dialog = page.getByRole('alertdialog')
  await expect(dialog).toContainText(answer)
  await dialog.getByRole('button').last().click()
  await expect(dialog).toHaveCount(0)
}

async function openPersonalization(page: Page, entry: string) {
  await button(page, 'Personalización').click()
  await button(page, entry).click()
}

/** A photo of 6 MB: nothing in it repeats. */
const takePhoto = (page: Page) =>
  page.evaluate(() => {
    const canvas = document.createElement('canvas')
    Object.assign(canvas, {width: 1600, height: 1200})
    const context = canvas.getContext('2d')
    const picture = context?.createImageData(1600, 1200)
    if (!context || !picture) return ''
    // Each pixel has four bytes, and those at 3, 7, 11 and so on are alpha, kept at 255 so that
    // the random colours survive the canvas unchanged. Three random bytes for each of 1600 × 1200
    // pixels make 5,760,000 bytes that PNG can't shrink.
    for (let at = 0; at < picture.data.length; at++)
      picture.data[at] = at % 4 === 3 ? 255 : Math.random() * 255
    context.putImageData(picture, 0, 0)
    // A data address has the base64 text after its comma; the test decodes that part into the file
    // to upload.
    return canvas.toDataURL().split(',')[1]
  })

test('notices with a photo, now, planned and over: viewers find the one of now and clear it', async ({
  page,
  backend,
}) => {
  test.slow()
  await signIn(page, 'nubera')
  await button(page, 'Notificaciones').click()
  await page.getByRole('tab', {name: 'Avisos en la app'}).click()
  await expect(article(page, 'Estreno del mes')).toBeVisible()

  const photo = Buffer.from(await takePhoto(page), 'base64')
  // Guards the test itself: a photo that was small from the start would meet the limit on imageUrl
  // without the panel shrinking anything.
  expect(photo.length).toBeGreaterThan(4_000_000)
  // The wait starts before the click that opens the chooser, since the event could be missed if it
  // started afterwards.
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Subir imagen del aviso').click()
  await (await chooser).setFiles({name: 'marea.png', mimeType: 'image/png', buffer: photo})
  await expect(page.getByText('Imagen cargada desde archivo')).toBeVisible()
  await field(page, 'Título').fill('Noche de cine')
  await button(page, 'Publicar en campanita').click()
  await acceptAnswer(page, 'Aviso publicado')
  await expect(article(page, 'Noche de cine')).toContainText('Activo')
  const [sent] = await backend.calls('createInAppNotification')
  // The picture travels inside the variable itself, so more than 4,000,000 bytes must have become
  // at most 900,000 characters.
  expect(String(sent.variables?.imageUrl).length).toBeLessThanOrEqual(900_000)
  // The emptied field shows that the form was reset. A title typed before that could be wiped by
  // the reset.
  await expect(field(page, 'Título')).toHaveValue('')

  await field(page, 'Título').fill('Noche de gala')
  await page.getByRole('switch', {name: 'Programar publicación'}).click()
  // A date written day first is refused. Title and switch keep their state, so only the date has
  // to be typed again before the second press.
  await field(page, 'Fecha (AAAA-MM-DD)').fill('21/05/2090')
  await button(page, 'Programar aviso').click()
  await acceptAnswer(page, 'de publicación válidas')
  await field(page, 'Fecha (AAAA-MM-DD)').fill('2090-05-21')
  await button(page, 'Programar aviso').click()
  await acceptAnswer(page, 'Aviso programado')
  await expect(article(page, 'Noche de gala')).toContainText('Programado')

  await field(page, 'Título').fill('Noche de ayer')
  await page.getByRole('radio', {name: 'Personalizado'}).click()
  // An end in the past doesn't block publishing. The panel warns that viewers won't see the notice
  // and lists it as expired.
  await field(page, 'Fin — fecha').fill('2020-01-01')
  await button(page, 'Publicar en campanita').click()
  await acceptAnswer(page, 'Aviso publicado, pero los clientes no lo verán')
  await expect(article(page, 'Noche de ayer')).toContainText('Caducado')

  // The client is a second page, so the panel stays open and signed in for the removal at the end.
  const client = await page.context().newPage()
  await visit(client, '/nubera')
  await field(client, 'Usuario').fill('ana')
  await client.getByLabel('Contraseña', {exact: true}).fill('demo1234')
  await button(client, 'Entrar').click()
  await button(client, 'Usar pantalla Sala').click()
  await openMenuPage(client, 'notifications')
  // Three titles fit the pattern, but one notice is planned for 2090 and one ended in 2020, which
  // leaves 1 for the viewer.
  await expect(client.getByRole('button', {name: /Noche de/})).toHaveCount(1)
  await client.getByRole('button', {name: 'Noche de cine'}).click()
  await expect(client.locator('img[src^="data:image/jpeg"]').last()).toBeVisible()
  await button(client, 'Cerrar aviso').click()
  await client.getByRole('button', {name: 'Limpiar notificaciones'}).click()
  await client.getByRole('alertdialog').getByRole('button').last().click()
  await expect(client.getByRole('button', {name: /Noche de/})).toHaveCount(0)

  // What a viewer cleared the company still has, until it takes it back.
  await button(article(page, 'Noche de cine'), 'Eliminar aviso: Noche de cine').click()
  // Two dialogs follow each other: this one asks for confirmation, the next one brings the answer.
  await button(page.getByRole('alertdialog'), 'Eliminar').click()
  await acceptAnswer(page, 'El aviso ya no se mostrará')
  await expect(article(page, 'Noche de cine')).toHaveCount(0)
})

test('maintenance reaches viewers only when it is saved, and unsaved colours survive that', async ({
  page,
  browser,
  backend,
}) => {
  test.slow()
  await signIn(page, 'brumal')
  await openPersonalization(page, 'App y bienvenida')
  const color = field(page, 'Color principal de la app')
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Brumal TV')
  // This colour is never saved. It is the draft that has to outlive both saves of the maintenance
  // settings.
  await color.fill('#7a1fa2')

  await button(page, 'Notificaciones').click()
  await page.getByRole('switch', {name: 'Activar mantenimiento'}).click()
  await field(page, 'Título').fill('Volvemos a las cinco')
  const openClient = async () => {
    // Each viewer gets a browser context of its own and shares no cookies or storage with the
    // panel.
    const viewer = await browser.newPage()
    await visit(viewer, `${backend.origin}/brumal`)
    return viewer
  }
  // The switch is on but not saved yet, so a viewer who arrives now still gets the usual page.
  const before = await openClient()
  await expect(before.getByRole('banner')).toBeVisible()
  await before.close()

  await button(page, 'Guardar mantenimiento').click()
  await acceptAnswer(page, 'Mantenimiento activo')
  const client = await openClient()
  await expect(client.getByRole('heading', {name: 'Volvemos a las cinco'})).toBeVisible()
  const [sent] = await backend.calls('guardarTemaEmpresa')
  // The keys are sorted because their order doesn't matter. Nothing but the company key and the
  // notification settings may be sent; any theme field here could carry the unsaved colour along.
  expect(Object.keys(sent.variables ?? {}).sort()).toEqual(['companyKey', 'notificationsConfigJson'])

  // The operator ends it; the panel, which doesn't know, saves only another text.
  const query = 'mutation {updateClient(id: 1, maintenanceModeActive: false) {claveEmpresa}}'
  const answer = await page.request.post('/graphql', {data: {query}})
  // GraphQL can report an error in the body of an ordinary answer, so the body is checked. If
  // maintenance hadn't ended here, the steps below would prove nothing.
  expect(await answer.json()).toMatchObject({data: {updateClient: {claveEmpresa: 'brumal'}}})
  // The panel still believes that maintenance is on. Saving a new title must not send that old
  // state back, or the reloaded client would show the maintenance heading instead of its banner.
  await field(page, 'Título').fill('Volvemos a las seis')
  await button(page, 'Guardar mantenimiento').click()
  await acceptAnswer(page, 'Guardado')
  await reload(client)
  await expect(client.getByRole('banner')).toBeVisible()
  await client.close()

  await openPersonalization(page, 'App y bienvenida')
  await expect(color).toHaveValue('#7a1fa2')
})

test('a list that cannot be reached is refused, and another one brings its channels', async ({
  page,
  backend,
}) => {
  await signIn(page, 'brumal')
  const list = field(page, 'URL de la lista IPTV')
  await list.fill(`${backend.origin}/lists/falta.m3u`)
  // Synchronizing uses the saved address, so while the new one is only typed the panel asks to
  // save it first.
  await button(page, 'Sincronizar lista IPTV').click()
  await expect(page.getByRole('alert')).toHaveText(/Guarde primero la URL/)
  await button(page, 'Guardar URL de lista').click()
  await expect(page.getByRole('status')).toHaveText(/URLs guardadas/)
  await button(page, 'Sincronizar lista IPTV').click()
  await expect(page.getByRole('alert')).toHaveText('No se pudo descargar la lista IPTV.')

  await list.fill(`${backend.origin}/lists/nubera.m3u`)
  await button(page, 'Guardar URL de lista').click()
  await expect(page.getByRole('status')).toHaveText(/URLs guardadas/)
  await button(page, 'Sincronizar lista IPTV').click()
  // The number has to appear in the answer and in the line about the loaded list, which shows that
  // the panel renewed its own figures too.
  await expect(page.getByRole('status')).toHaveText('Lista sincronizada: 58 elemento(s) en catálogo.')
  await expect(page.getByText('Lista cargada · 58 elemento(s) en catálogo')).toBeVisible()

  // The operator enters another one meanwhile.
  const newest = `${backend.origin}/lists/brumal2.m3u`
  const query = `mutation {updateClient(id: 1, iptvPlaylistUrl: "${newest}") {id}}`
  await page.request.post('/graphql', {data: {query}})
  // The list field still holds the former address when only the EPG is changed. Saving must leave
  // the operator's newer list in place and bring it into the field, not write the old one back.
  await field(page, 'URL del EPG').fill(`${backend.origin}/xmltv.php?username=nubera&password=demo`)
  await button(page, 'Guardar URL de lista').click()
  await expect(list).toHaveValue(newest)
})

test('a category of two channels is made, renamed and saved in one go', async ({page, backend}) => {
  test.slow()
  await signIn(page, 'brumal')
  await openPersonalization(page, 'Categorías TV')
  await button(page, 'Nueva categoría').click()
  for (const name of ['Canal 12', 'Ñandú TV']) {
    // Each channel is switched on under its own search. The first choice has to outlast the second
    // search, which the 2 in the count confirms.
    await field(page, 'Buscar canal').fill(name)
    await page.getByRole('switch', {name, exact: true}).click()
  }
  await expect(page.getByText(/^2 de \d+ canales asignados$/)).toBeVisible()
  await field(page, 'Nombre visible en la app').fill('Vecinos')
  await button(page, 'Guardar cambios').click()
  await acceptAnswer(page, 'Guardado')
  // The new category, its name and both channels must travel in a single request.
  expect(await backend.calls('guardarTemaEmpresa')).toHaveLength(1)

  await visit(page, '/brumal')
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo', exact: true}).click()
  await expect(page.getByText('Vecinos').first()).toBeVisible()
})

test('a logo typed while others are saved goes on waiting', async ({page}) => {
  test.slow()
  await signIn(page, 'brumal')
  await openPersonalization(page, 'Portadas canales')
  const logo = '/art/marea-logo.png'
  // The path becomes a full address because the src of the client's image is compared with this
  // same text at the end.
  const address = new URL(logo, page.url()).href
  await field(page, 'Logo de Canal 1').fill(address)

  // Holding this request fixes the order: the save with the first logo is under way before the
  // second is typed. Without waitForOne, both logos might go out in the same save.
  const logos = await holdRequests(page, '**/graphql', 'UpdateChannelLogos')
  await button(page, 'Guardar portadas').click()
  await logos.waitForOne()
  await field(page, 'Logo de Canal 2').fill(address)
  await logos.letGo()
  await acceptAnswer(page, 'Portadas guardadas')
  // Of two typed logos one is saved, so 1 stays pending. A save that cleared the whole list of
  // changes on its answer would lose the second.
  await expect(page.getByText(/1 cambio\(s\) pendiente\(s\)/)).toBeVisible()
  await expect(field(page, 'Logo de Canal 1')).toHaveValue(address)
  await expect(field(page, 'Logo de Canal 2')).toHaveValue(address)

  await visit(page, '/brumal')
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo', exact: true}).click()
  const saved = button(page, 'Canal 1').last().locator('img')
  await expect(saved).toHaveAttribute('src', address)
})

test('the operator puts the company into maintenance that was touched last', async ({page, backend}) => {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/developer')
  await page.getByPlaceholder('Usuario developer').fill('demo')
  await page.getByPlaceholder('Contraseña').fill('demo1234')
  await page.keyboard.press('Enter')
  await button(page, 'Notificaciones').click()
  // The answer for the company chosen first takes 1500 ms, so the second choice overtakes it. If
  // the late one won, the switch below would act on the wrong company.
  await backend.next({on: 'getClient', delayMs: 1500})
  const late = page.waitForResponse(answer => /getClient/.test(answer.request().postData() ?? ''))
  await button(page, 'Brumal TV').click()
  await button(page, 'Nubera Play').click()
  const heading = page.getByRole('heading', {name: /^Nubera Play/})
  await expect(heading).toBeVisible()
  await late
  await expect(page.getByText('Cargando…')).toHaveCount(0)

  const maintenance = page.getByRole('switch', {name: 'Activar mantenimiento'})
  // The first attempt fails and the switch must fall back to off; the second goes through. That
  // makes exactly two calls in the end, so the panel may not retry by itself.
  await backend.next({on: 'updateClient', error: 'La base de datos no responde.'})
  await maintenance.click()
  await acceptAnswer(page, 'La base de datos no responde.')
  await expect(maintenance).not.toBeChecked()
  await maintenance.click()
  await expect(heading).toHaveText('Nubera Play · Mantenimiento ON')
  await expect.poll(async () => (await backend.calls('updateClient')).length).toBe(2)

  await visit(page, '/nubera')
  await expect(page.getByRole('heading', {name: 'En mantenimiento'})).toBeVisible()
  // The company that was chosen first and then left must not be in maintenance.
  await visit(page, '/brumal')
  await expect(page.getByRole('banner')).toBeVisible()
})
