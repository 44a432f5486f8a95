/*
 * Tests three tools of the operator: the logo editor, the export of a company's stream addresses,
 * and the page of open connections. Saves and endings are followed by an alert, which answer()
 * dismisses before the page beneath is used again. The backend's answers are altered beforehand,
 * by GraphQL field or by path, to play delays and refusals. Whether a logo reaches the viewers is
 * told by the picture's request, and whether an export is whole by its row count and last address.
 */
import {readFile} from 'node:fs/promises'
import type {Download, Page} from '@playwright/test'
import {openConsoleSection} from './openConsoleSection'
import {expect, holdRequests, test, visit} from './test'

// The platform operator's lists, logos and connections.

async function answer(page: Page, title: string, button = 'OK') {
  const alert = page.getByRole('alertdialog', {name: title})
  await alert.getByRole('button', {name: button, exact: true}).click()
  // Waiting until the alert is gone matters where the next one has the same title, as with the two
  // 'Listo' in a row: the second can't be mistaken for the first.
  await expect(alert).toHaveCount(0)
}

/**
 * download.path() resolves once the download has finished, so the file is read whole.
 */
const readText = async (download: Download) => readFile(await download.path(), 'utf8')

test('logos that were typed survive a refusal and an import, and reach the viewers', async ({
  page,
  backend,
}) => {
  await openConsoleSection(page, 'Listas M3U / IPTV')
  const openChannels = page.getByRole('button', {name: 'Ver nombres de canales y logos'})
  const editor = page.getByRole('dialog', {name: 'Brumal TV'})
  const logoOf = (channel: string) => editor.getByLabel(`URL logo ${channel}`, {exact: true})
  const newLogo = (name: string) => `${backend.origin}/art/${name}.png`

  // An answer to a window that was closed opens none.
  await backend.next({on: 'temaEmpresa', delayMs: 1500})
  // The second company's window is closed while its answer is still delayed, and the first
  // company's is opened. The late answer must not bring Nubera Play back.
  await openChannels.nth(1).click()
  // The press goes to the corner of this button, as Playwright would otherwise aim at its middle.
  await page.getByRole('button', {name: 'Cerrar ventana'}).click({position: {x: 5, y: 5}})
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await openChannels.first().click()
  await expect(logoOf('Canal 4')).toHaveValue('')
  await expect(page.getByRole('dialog', {name: 'Nubera Play'})).toHaveCount(0)

  await logoOf('Canal 4').fill(newLogo('nuevo-4'))
  // A refusal inside a well-formed answer: the request succeeds, and ok: false is what tells the
  // page that nothing was saved.
  await backend.next({on: 'applyChannelLogosByName', value: {ok: false, message: 'Sin permiso'}})
  await editor.getByRole('button', {name: 'Guardar + catálogo (1)'}).click()
  await expect(page.getByRole('alertdialog', {name: 'Aviso'})).toContainText('Sin permiso')
  await answer(page, 'Aviso')
  // The typed address is still in its field, so the operator can try again without typing it anew.
  await expect(logoOf('Canal 4')).toHaveValue(newLogo('nuevo-4'))

  await editor.getByRole('button', {name: /^Importar lista/}).click()
  await editor
    .getByLabel('Lista de nombres y logos')
    .fill(`Nombre,Logo\nCanal 5,${newLogo('nuevo-5')}\nCanal 6;${newLogo('nuevo-6')}`)
  // Whoever looks something up meanwhile finds it again.
  await editor.getByRole('button', {name: 'Cerrar'}).click()
  await openChannels.first().click()
  // The import is applied after the editor was closed and opened again, so the pasted text has to
  // outlive the window.
  await editor.getByRole('button', {name: 'Aplicar import'}).click()
  await answer(page, 'Listo')
  await expect(logoOf('Canal 5')).toHaveValue(newLogo('nuevo-5'))
  // This logo is still unsaved; an import for other channels must leave it alone.
  await expect(logoOf('Canal 4')).toHaveValue(newLogo('nuevo-4'))

  // Nobody waits until the long list was read again.
  const list = await holdRequests(page, '**/graphql', 'channelsCatalog')
  await editor.getByRole('button', {name: 'Solo esta empresa'}).click()
  await answer(page, 'Listo')
  // The count falls to 0 while the request for the catalog is still held, so the editor has to
  // settle its changes from the answer to the save and not from a new reading.
  await expect(editor.getByRole('button', {name: 'Guardar + catálogo (0)'})).toBeVisible()
  await expect(logoOf('Canal 4')).toHaveValue(newLogo('nuevo-4'))
  await list.letGo()

  // Listening starts before the visit, because the picture may be asked for while the page is
  // still loading.
  const asked = page.waitForRequest(newLogo('nuevo-4'))
  await visit(page, '/?companyKey=brumal')
  await page
    .getByRole('button', {name: /TV en vivo/i})
    .first()
    .click()
  await asked
})

test('a list of fifty thousand leaves whole in each format', async ({page, context}) => {
  test.slow()
  // Stands in for the browser's own printing, in the frame that is printed.
  await context.addInitScript(() => {
    window.print = () => {
      const cells = [...document.querySelectorAll('td')].map(cell => cell.textContent)
      const [line, table] = ['p', 'td'].map(name => getComputedStyle(document.querySelector(name)!).fontSize)
      // The frame hands what it measured to the top window, where the test can read it even if the
      // frame is removed.
      Object.assign(window.top ?? {}, {
        printed: {title: document.title, count: cells.length, last: cells.at(-1), isOneSize: line === table},
      })
    }
  })
  await openConsoleSection(page, 'Listas M3U / IPTV')
  const card = page.getByRole('button', {name: 'Ver lista de URLs'}).nth(5)
  // Opens the dialog anew for each format, and waits for the download event before the press that
  // causes it.
  const save = async (format: string) => {
    await card.click()
    const download = page.waitForEvent('download')
    await page.getByRole('dialog', {name: 'Grande Telecom'}).getByRole('button', {name: format}).click()
    return download
  }
  const csv = await save('Exportar CSV')
  expect(csv.suggestedFilename()).toBe('Grande_Telecom_urls.csv')
  const lines = (await readText(csv)).split('\n')
  // One header and 50,000 rows, with no line break at the end, which would make one more. The
  // header begins with a byte order mark, by which spreadsheet programs recognise UTF-8.
  expect([lines[0], lines.length]).toEqual(['\uFEFFNº,URL stream', 50_001])
  // Index 0 is the header, so 50,000 is the last row, and its second column holds the address. The
  // other two formats are measured against it.
  const lastUrl = lines[50_000].split(',')[1]

  const sheet = await readText(await save('Exportar Excel'))
  // Parsed in the browser, because Node has no DOMParser.
  const table = await page.evaluate(text => {
    const page = new DOMParser().parseFromString(text, 'application/xml')
    const rows = [...page.getElementsByTagName('Row')]
    return {count: rows.length, last: rows.at(-1)?.lastElementChild?.textContent}
  }, sheet)
  expect(table).toEqual({count: 50_001, last: lastUrl})

  await card.click()
  await page.getByRole('button', {name: 'Exportar PDF'}).click()
  // Until the frame has printed, the value is undefined, hence the polling. Two cells for each of
  // 50,000 rows make 100,000.
  await expect
    .poll(() => page.evaluate(() => (window as {printed?: unknown}).printed))
    .toEqual({title: 'URLs de lista — Grande Telecom', count: 100_000, last: lastUrl, isOneSize: true})
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('connections refresh by themselves, and end one by one or all at once', async ({page, backend}) => {
  // The clock is installed before the page loads, so that the page's own timers run on it and half
  // a minute can pass at once.
  await page.clock.install()
  await openConsoleSection(page, 'Conexiones')
  const requests = page.getByText('Request ID:')
  await expect(requests).toHaveCount(3)

  await page.getByRole('button', {name: 'Cerrar', exact: true}).first().click()
  await answer(page, 'Cerrar conexión', 'Cancelar')
  await page.getByRole('button', {name: 'Cerrar', exact: true}).first().click()
  await answer(page, 'Cerrar conexión', 'Terminar')
  // One of three has ended, so the cancelled question before it closed nothing.
  await expect(requests).toHaveCount(2)

  // What fails empties the page, and the next round fills it again.
  await backend.next({on: '/developer/connections', reply: {status: 502, body: ''}})
  await page.clock.runFor(30_000)
  await expect(page.getByRole('alert')).toContainText('Error 502')
  await expect(requests).toHaveCount(0)
  await page.clock.runFor(30_000)
  // Two and not three: the connection ended by hand doesn't return with the refresh.
  await expect(requests).toHaveCount(2)

  await page.getByRole('button', {name: 'Terminar todo'}).click()
  await answer(page, 'Terminar todo', 'Terminar todo')
  await expect(page.getByText('No hay solicitudes de stream activas.')).toBeVisible()
  await expect(page.getByText('No hay sesiones activas registradas.')).toBeVisible()
})

test('a logo isn’t told as saved where the company’s list has lost its channel since', async ({
  page,
  backend,
}) => {
  await openConsoleSection(page, 'Listas M3U / IPTV')
  await page.getByRole('button', {name: 'Ver nombres de canales y logos'}).first().click()
  const editor = page.getByRole('dialog', {name: 'Brumal TV'})
  await editor.getByLabel('URL logo Canal 4', {exact: true}).fill(`${backend.origin}/art/nuevo-4.png`)
  // Goes straight from the test to the backend, so the open editor hears nothing of the change.
  const change = (query: string) =>
    fetch(`${backend.origin}/graphql`, {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body: JSON.stringify({query}),
    })
  // The address of the list is changed first and the sources are synced after it; in the other
  // order the sync would still read the old list.
  await change(`mutation {updateClient(id: 1, iptvPlaylistUrl: "${backend.origin}/lists/nubera.m3u") {id}}`)
  await change('mutation {syncTvSources(companyKey: "brumal__t1") {ok}}')
  await editor.getByRole('button', {name: 'Solo esta empresa'}).click()
  await expect(page.getByRole('alertdialog', {name: 'Aviso'})).toContainText('1 de 1 logo(s) no se guardaron')
  await answer(page, 'Aviso')
  // The editor now shows a channel of the new list, so it has read the channels again after the
  // failed save.
  await expect(editor.getByLabel('URL logo Nubera 4', {exact: true})).toBeVisible()
})
