/*
 * Two browser tests walk through the wizard under “API / CRM”, once for a system that calls the
 * webhook and once for a JSON address that is read from here. Both begin with openPanelWizard and
 * go forward with next. A failure is queued on backend just before the press that meets it, so
 * these pairs must stay together. The second test imports customers, looks for them in the
 * registry and ends at the operator's address for the same wizard.
 */
import type {Page} from '@playwright/test'
import {expect, reload, test, visit} from './test'

// A company's customer system, connected in the panel and in the console.

const next = (page: Page) => page.getByRole('button', {name: 'Siguiente', exact: true})

async function openPanelWizard(page: Page) {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/panel')
  await page.getByLabel('Usuario', {exact: true}).fill('brumal')
  await page.getByLabel('Contraseña', {exact: true}).fill('demo1234')
  await page.keyboard.press('Enter')
  await page.getByRole('button', {name: 'API / CRM'}).click()
}

test('by webhook: the key is made once, and stays when the wizard is gone through again', async ({
  page,
  backend,
}) => {
  await openPanelWizard(page)
  await page.getByRole('radio', {name: /Mi CRM me avisa/}).click()
  await next(page).click()
  await page.getByLabel('Nombre CRM / plataforma').fill('Mi CRM')

  // Nothing was saved, so the credentials don't show.
  await backend.next({on: 'saveCompanyIntegrationMode', error: 'El servidor está ocupado.'})
  await next(page).click()
  // The alert's button is found without a name: Playwright would refuse to click if there were
  // two.
  const problem = page.getByRole('alertdialog', {name: 'Error'})
  await expect(problem).toContainText('ocupado')
  await problem.getByRole('button').click()
  await expect(page.getByLabel('Nombre CRM / plataforma')).toHaveValue('Mi CRM')

  // The answer is HTML with status 200, yet the token step must open: going on can't depend on
  // JSON from this address.
  await backend.next({on: '/api/crm/guardar-config', reply: {status: 200, type: 'text/html', body: '<html>'}})
  await next(page).click()
  await expect(page.getByRole('heading', {name: 'Token y webhook'})).toBeVisible()
  await page.getByRole('button', {name: 'Copiar token'}).click()
  const shown = page.getByRole('alertdialog', {name: 'Token (X-API-Key)'})
  // innerText puts the title and the token on lines of their own, so index 1 is the token. Another
  // line between them would break this.
  const token = (await shown.innerText()).split('\n')[1].trim()
  expect(token.length).toBeGreaterThan(8)
  await shown.getByRole('button').click()

  await page.getByRole('button', {name: 'Atrás'}).click()
  // Going back and forward saves a second time, now against a 502. The token read on the first
  // pass must still be shown, not a new one.
  await backend.next({on: '/api/crm/guardar-config', reply: {status: 502, type: 'text/html', body: '<html>'}})
  await next(page).click()
  await expect(page.getByText(token, {exact: true})).toBeVisible()
  await next(page).click()
  await expect(page.getByRole('heading', {name: '¡Configuración lista!'})).toBeVisible()

  await reload(page)
  await page.getByRole('button', {name: 'API / CRM'}).click()
  // After the reload nothing is left in the page's memory, so the token must have been kept
  // elsewhere.
  await expect(page.getByText(token, {exact: true})).toBeVisible()
})

test('by address: a wrong token, then three customers that the registry shows; others need the operator', async ({
  page,
  backend,
}) => {
  await openPanelWizard(page)
  await page.getByRole('radio', {name: /Tengo una URL/}).click()
  await next(page).click()
  await page.getByLabel('URL del JSON de usuarios').fill(`${backend.origin}/sample/crm-users.json`)
  await page.getByLabel('Bearer token').fill('otro')
  await next(page).click()
  await page.getByRole('button', {name: 'Probar conexión'}).click()
  await expect(page.getByRole('status')).toContainText('401')

  await page.getByRole('button', {name: 'Atrás'}).click()
  await page.getByLabel('Bearer token').fill('demo1234')
  await next(page).click()
  // This 404 meets the very check that must then find 3 customers, so the page has to manage
  // without that address.
  await backend.next({
    on: '/api/crm/probar-conexion',
    reply: {status: 404, type: 'text/html', body: '<html>'},
  })
  await page.getByRole('button', {name: 'Probar conexión'}).click()
  await expect(page.getByRole('heading', {name: /Se encontraron 3 clientes/})).toBeVisible()
  await page.getByRole('button', {name: 'Importar clientes'}).click()
  await expect(page.getByText('3 cliente(s) importado(s) correctamente')).toBeVisible()
  await next(page).click()
  await expect(page.getByRole('heading', {name: '¡Configuración lista!'})).toBeVisible()
  // Without exact, the name would also match “Importar clientes”, as matching goes by part and
  // ignores case.
  await page.getByRole('button', {name: 'Clientes', exact: true}).click()
  for (const name of ['Rosa Medina', 'Óscar Lillo', 'Irene Pardo']) {
    await expect(page.getByRole('row', {name})).toBeVisible()
  }

  await visit(page, '/empresa/brumal/api-crm/wizard')
  await expect(page.getByPlaceholder('Usuario developer')).toBeVisible()
  // Zero would also be true of a page not drawn yet, so the operator's sign-in is awaited first.
  await expect(page.getByText('Bearer')).toHaveCount(0)
})
