/*
 * Plays the operator who fetches a company's catalog, tries channels, gives verdicts, and collects
 * channels in lists to publish. The outcome is checked from outside: in fresh viewer pages, in a
 * second tab, or by loading the published address as a viewer's list. Messages are read from the
 * last status element on the page, so each has to be expected before a later action replaces it.
 * Where something must not be sent twice, or at all, the calls recorded by the backend are
 * counted.
 */
import type {Page} from '@playwright/test'
import {openConsoleSection} from './openConsoleSection'
import {openMenuPage} from './openMenuPage'
import {expect, expectHomeLeft, expectPlaying, reload, test, visit} from './test'

// The operator's channel laboratory and what comes of it at the viewers'.

const button = (page: Page, name: string | RegExp) => page.getByRole('button', {name, exact: true})
const status = (page: Page) => page.getByRole('status').last()

const openLab = (page: Page) => openConsoleSection(page, 'Laboratorio canales')

async function fetchCatalog(page: Page, company: string) {
  await button(page, company).click()
  // Twice, as impatient operators do: it is one probe.
  await button(page, /TRAER CATÁLOGO/).dblclick()
}

/** What a viewer of this company finds under live TV. */
async function openLiveTv(page: Page, address: string) {
  await visit(page, address)
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo', exact: true}).click()
  await expectHomeLeft(page)
}

test('a verdict hides a channel from the viewers, another brings it back, and looking changes nothing', async ({
  page,
  browser,
  backend,
}) => {
  test.slow()
  // Each time a new viewer: others keep their catalog for a while.
  const expectSeen = async (isSeen: boolean) => {
    // A page made from the browser gets a context of its own, so it shares no storage with the
    // operator or with earlier viewers.
    const viewer = await browser.newPage()
    await openLiveTv(viewer, `${backend.origin}/brumal`)
    // 'Canal 1' is awaited first as a sign that the catalog has arrived. Without it, a missing
    // 'Canal 2' could just mean that nothing has loaded yet.
    await expect(button(viewer, 'Canal 1').first()).toBeVisible()
    await expect(button(viewer, 'Canal 2').first()).toBeVisible({visible: isSeen})
    await viewer.close()
  }
  // Calls to this address without a body are left out, so what is counted are the changes sent and
  // not the reads.
  const readPosts = async () =>
    (await backend.calls('/developer/playback-transports')).filter(call => 'body' in call && call.body)

  await openLab(page)
  await fetchCatalog(page, 'Brumal TV')
  await button(page, 'PROBAR Canal 2').click()
  await button(page, '❌ NO VA ASÍ').click()
  await expect(status(page)).toContainText('No se verá en las apps de esta empresa: "Canal 2".')
  await expectSeen(false)

  // Whoever comes back to the company, also after a reload, sends nothing.
  await reload(page)
  await button(page, 'Laboratorio canales').click()
  await button(page, 'Nubera Play').click()
  await fetchCatalog(page, 'Brumal TV')
  await expect(page.getByRole('listitem', {name: 'Canal 2', exact: true})).toContainText('FALLA')
  // The verdict is shown again after the reload and the change of company, yet the count stays at
  // the one change sent for 'NO VA ASÍ'. Restoring a verdict must not publish it anew.
  expect(await readPosts()).toHaveLength(1)

  await button(page, 'PROBAR Canal 2').click()
  await button(page, '▶ PROBAR ASÍ').click()
  // Waiting for data is accepted as well as playing: what matters here is that the trial runs in
  // direct mode. The verdict is given by hand below.
  await expect(page.getByText(/MODO: DIRECTO · (Reproduciendo|Esperando datos)/)).toBeVisible({
    timeout: 60_000,
  })
  await button(page, 'CERRAR').click()
  await button(page, '✅ FUNCIONA ASÍ').click()
  await expect(status(page)).toContainText('Fijado para las apps: "Canal 2" → DIRECTO.')
  await expectSeen(true)

  // The way that played one channel says nothing of the next.
  await button(page, 'SIGUIENTE CANAL →').click()
  await expect(page.getByRole('heading', {name: 'Canal 3', exact: true})).toBeVisible()
  await button(page, '✅ FUNCIONA ASÍ').click()
  await expect(status(page)).toContainText('AUTO no fija un codec en las apps.')
  // Two changes in all: hiding 'Canal 2' and fixing it to DIRECTO. The approval of 'Canal 3' adds
  // none, because its mode is back at AUTO, which names no codec to fix.
  expect(await readPosts()).toHaveLength(2)
})

test('two tabs of the laboratory keep what either of them changed', async ({page, context}) => {
  // Both tabs belong to one context and so share their storage.
  const other = await context.newPage()
  for (const tab of [page, other]) await openLab(tab)
  const create = async (tab: Page, name: string) => {
    await tab.getByPlaceholder(/^Nombre de nueva lista/).fill(name)
    await button(tab, '+ CREAR').click()
  }
  const lists = (tab: Page) => tab.getByRole('group')
  await create(page, 'Primera')
  // The other tab shows the list without a reload, so it follows what the first one stores.
  await expect(lists(other)).toHaveText([/Primera/])

  // Both change before either has stored anything.
  await Promise.all([create(page, 'Segunda'), create(other, 'Tercera')])
  await lists(other).filter({hasText: 'Primera'}).getByRole('button', {name: 'BORRAR'}).click()
  for (const tab of [page, other]) {
    // Three lists were created and one deleted. A tab that wrote back its own older copy would
    // lose 'Segunda' or 'Tercera', or bring 'Primera' back.
    await expect(lists(tab)).toHaveCount(2)
    await expect(lists(tab).filter({hasText: 'Primera'})).toHaveCount(0)
  }
  // After a reload the lists come from storage, not from what the tab had in memory.
  await reload(page)
  await button(page, 'Laboratorio canales').click()
  await expect(lists(page)).toHaveCount(2)
})

test("a company's channels that come late don't get into another one's hands", async ({page, backend}) => {
  await openLab(page)
  await backend.next({on: '/developer/probe/jobs', delayMs: 3000})
  const late = page.waitForResponse(/probe\/jobs/)
  await fetchCatalog(page, 'Brumal TV')
  await expect(button(page, /^SONDEANDO/)).toBeVisible()
  // The company is changed only once a question about the job has gone out, so that there is one
  // on its way for the company being left.
  await page.waitForRequest(/probe\/jobs/)
  await fetchCatalog(page, 'Nubera Play')
  await late
  await expect(button(page, 'PROBAR Nubera 1')).toBeVisible()
  await expect(button(page, 'PROBAR Canal 1')).toHaveCount(0)
  // Each of the two fetches was pressed twice, and still there are two starts and not four.
  expect(await backend.calls('/developer/probe/start')).toHaveLength(2)
})

test('a list is put together, published, and plays where a viewer loads it', async ({page, backend}) => {
  test.slow()
  await openLab(page)
  await fetchCatalog(page, 'Brumal TV')
  await button(page, 'PROBAR Canal 5').click()
  // A mode is chosen by hand because an approval under AUTO fixes no codec.
  await button(page, 'DIRECTO').click()
  await button(page, '✅ FUNCIONA ASÍ').click()
  await expect(status(page)).toContainText('Fijado para las apps')

  const name = page.getByPlaceholder(/^Nombre de nueva lista/)
  await name.fill('Señales buenas')
  await button(page, '+ CREAR').dblclick()
  await expect(status(page)).toHaveText('Lista "Señales buenas" creada.')
  // The same name in other capitals counts as taken.
  await name.fill('SEÑALES buenas')
  await button(page, '+ CREAR').click()
  await expect(status(page)).toContainText('Ya existe una lista con ese nombre.')
  await expect(status(page)).toBeInViewport()

  // A double press takes one list, not also the one that moves up.
  for (const other of ['Otra', 'Tercera']) {
    await name.fill(other)
    await button(page, '+ CREAR').click()
  }
  await page.getByRole('group', {name: 'Otra'}).getByRole('button', {name: 'BORRAR'}).dblclick()
  await expect(page.getByRole('group', {name: 'Otra'})).toHaveCount(0)
  await expect(page.getByRole('group', {name: 'Tercera'})).toBeVisible()
  await button(page, 'Señales buenas').click()

  // The number in the button counts the channels approved in the laboratory, here just 'Canal 5'.
  await button(page, '＋ AGREGAR PROBADOS DEL LABORATORIO (1 ✅)').click()
  await page.getByRole('checkbox', {name: 'Canal 5'}).click()
  await button(page, '＋ AGREGAR A LA LISTA').click()
  // Quotation marks and a comma have a meaning of their own in the lines of an M3U list, so this
  // name tests that the published file can still be read.
  await page.getByPlaceholder('Nombre', {exact: true}).fill('Mi "fuente", a mano')
  await page.getByPlaceholder(/URL oficial del canal$/).fill('/live/brumal/demo/101.m3u8')
  // Whoever folds the list finds it as it was.
  for (let press = 0; press < 2; press++) await button(page, 'Señales buenas').click()
  await button(page, '+ AGREGAR').dblclick()
  await expect(status(page)).toContainText('Añadido a la lista.')
  await expect(page.getByText('2 canal(es)')).toBeVisible()

  // A refusal leaves no address.
  const list = page.getByRole('group', {name: 'Señales buenas'})
  await backend.next({on: '/developer/lab-lists', reply: {status: 503, body: ''}})
  await list.getByRole('button', {name: '☁ URL'}).click()
  await expect(status(page)).toContainText('Error 503: no se pudo publicar la lista')
  await list.getByRole('button', {name: '☁ URL'}).click()
  // The file name is made from the list's name: 'Señales buenas' loses its tilde and capital and
  // gets a hyphen for the space.
  const url = `${backend.origin}/lists/lab/senales-buenas.m3u`
  await expect(status(page)).toContainText(`Lista publicada: ${url}`)
  // This list holds two channels, so deleting it asks first; the empty 'Otra' went without a
  // question.
  await list.getByRole('button', {name: 'BORRAR'}).click()
  const question = page.getByRole('alertdialog', {name: 'Eliminar lista'})
  await expect(question).toContainText('¿Eliminar la lista «Señales buenas»')
  await question.getByRole('button', {name: 'Cancelar'}).click()
  await expect(list).toBeVisible()

  await visit(page, backend.origin.replace('localhost', '127.0.0.1'))
  await openMenuPage(page, 'settings')
  await page.getByLabel('URL de la lista').fill(url)
  await button(page, 'Guardar lista').click()
  await expect(page.getByRole('heading', {name: 'Ajustes'})).toHaveCount(0)
  await page.getByRole('banner').getByRole('button', {name: 'TV en vivo'}).click()
  await expectHomeLeft(page)
  await expect(button(page, 'Canal 5').first()).toBeVisible()
  // The pattern leaves open what has become of the quotation marks on the way through the list.
  await button(page, /Mi .*fuente.*, a mano/)
    .first()
    .click()
  await expectPlaying(page)
})
