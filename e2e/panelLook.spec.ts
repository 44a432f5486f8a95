import type {Frame, Locator, Page, Route} from '@playwright/test'
import {expect, test} from './test'

const field = (page: Page, name: string) => page.getByRole('textbox', {name, exact: true})
const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

async function typeAnew(textbox: Locator, text: string) {
  await textbox.fill('')
  await textbox.pressSequentially(text)
}

async function openPersonalization(page: Page) {
  await button(page, 'Personalización').click()
  await expect(page.getByText('Acciones del tema')).toBeVisible()
}

async function signIn(page: Page) {
  await page.goto('/panel')
  await field(page, 'Usuario').fill('brumal')
  await field(page, 'Contraseña').fill('demo1234')
  await button(page, 'Entrar').click()
  await openPersonalization(page)
}

/** Presses the save button and reads what the panel answers. */
async function save(page: Page, answer: string) {
  await button(page, 'Guardar personalización').click()
  await acceptAnswer(page, answer)
}

async function acceptAnswer(page: Page, answer: string) {
  const dialog = page.getByRole('alertdialog')
  await expect(dialog).toContainText(answer)
  await dialog.getByRole('button', {name: 'OK'}).click()
  await expect(dialog).toHaveCount(0)
}

test('a look that could not be loaded is not overwritten by a save', async ({page, backend}) => {
  await backend.next({on: 'temaEmpresa', error: 'Se cayó la base de datos'})
  await signIn(page)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('')
  await field(page, 'Color del reproductor').fill('#aa3366')
  await save(page, 'Aún se está cargando la configuración')
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Brumal TV')

  await save(page, 'Guardado')
  const [sent] = await backend.calls('guardarTemaEmpresa')
  expect(sent.variables).toMatchObject({appName: 'Brumal TV', playerColor: '#aa3366'})
  expect(sent.variables?.liveCategoriesJson).toContain('Selección')
})

test('colours typed key by key, a logo and what is typed during a save are all there afterwards', async ({
  page,
  backend,
}) => {
  await page.setViewportSize({width: 1440, height: 900})
  await signIn(page)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Brumal TV')
  const color = field(page, 'Color principal de la app')
  await typeAnew(color, '#7a1fa2')
  const moduleColor = page.getByRole('group', {name: 'Películas'}).getByRole('textbox').first()
  await typeAnew(moduleColor, '#2e7d32')

  const buffer = await (await page.request.get('/art/marea-logo.png')).body()
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Cargar imagen del logo').first().click()
  await (await chooser).setFiles({name: 'marea.png', mimeType: 'image/png', buffer})
  const logo = field(page, 'Dirección web de la imagen del logo')
  await expect(logo).toHaveValue(/\/uploads\//)
  const logoUrl = await logo.inputValue()
  await expect(color).toHaveValue('#7a1fa2')

  const held: Route[] = []
  await page.route('**/graphql', route => {
    if (route.request().postData()?.includes('GuardarTema')) held.push(route)
    else void route.continue()
  })
  await button(page, 'Guardar personalización').click()
  await expect.poll(() => held.length).toBe(1)
  await field(page, 'Nombre de la aplicación').fill('Marea TV')
  await held[0].continue()
  await page.unroute('**/graphql')
  await acceptAnswer(page, 'Guardado')
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Marea TV')
  await save(page, 'Guardado')

  await page.reload()
  await openPersonalization(page)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Marea TV')
  await expect(color).toHaveValue('#7a1fa2')
  await expect(moduleColor).toHaveValue('#2e7d32')
  await expect(logo).toHaveValue(logoUrl)

  await page.goto('/')
  await expect(page.getByRole('banner').getByText('Marea TV')).toBeVisible()
  await expect(page.locator(`img[src="${logoUrl}"]`).first()).toBeAttached()
  const readPrimary = () =>
    page.evaluate(() => document.documentElement.style.getPropertyValue('--tovix-primary'))
  await expect.poll(readPrimary).toBe('#7a1fa2')
  expect((await backend.calls('guardarTemaEmpresa')).length).toBe(3)
})

test('the preview follows what is typed, and no other tab does', async ({page, backend}) => {
  await page.setViewportSize({width: 1440, height: 900})
  await signIn(page)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Brumal TV')
  const viewer = await page.context().newPage()
  await viewer.goto('/brumal')
  const readLook = (shown: Page | Frame) =>
    shown.evaluate(() => [
      document.querySelector('[role="banner"], header')?.textContent?.match(/\w+ TV/)?.[0],
      document.documentElement.style.getPropertyValue('--tovix-primary'),
    ])
  await expect.poll(() => readLook(viewer)).toEqual(['Brumal TV', expect.stringMatching(/^#/)])
  const saved = await readLook(viewer)

  await page.getByRole('radio', {name: 'App completa'}).click()
  const element = await page.getByTitle('Vista previa App TV').elementHandle()
  const preview = await element?.contentFrame()
  if (!preview) throw new Error('The preview shows no page.')
  // Nothing that the page in it does takes the keys from the editor.
  await typeAnew(field(page, 'Nombre de la aplicación'), 'Marea TV')
  await expect.poll(() => readLook(preview)).toEqual(['Marea TV', saved[1]])
  await preview.evaluate(() => Object.assign(window, {isSamePage: true}))
  await typeAnew(field(page, 'Color principal de la app'), '#7a1fa2')
  await expect.poll(() => readLook(preview)).toEqual(['Marea TV', '#7a1fa2'])
  expect(await preview.evaluate(() => 'isSamePage' in window)).toBe(true)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Marea TV')

  await preview.evaluate(() => location.reload())
  await preview.waitForFunction(() => !('isSamePage' in window))
  await expect.poll(() => readLook(preview)).toEqual(['Marea TV', '#7a1fa2'])
  expect(await readLook(viewer)).toEqual(saved)
  await viewer.reload()
  await expect.poll(() => readLook(viewer)).toEqual(saved)

  await button(page, 'Restablecer cambios').click()
  await page.getByRole('alertdialog').getByRole('button', {name: 'Restablecer'}).click()
  await expect.poll(() => readLook(preview)).toEqual(saved)
  expect(await backend.calls('guardarTemaEmpresa')).toEqual([])

  await button(page, 'Eliminar personalización').first().click()
  await page.getByRole('alertdialog').getByRole('button', {name: 'Borrar'}).click()
  await acceptAnswer(page, 'La vista previa muestra el tema por defecto')
  await expect.poll(async () => (await readLook(preview))[1]).toBe('#000000')

  const countDrafts = () =>
    page.evaluate(() => Object.keys(localStorage).filter(key => key.startsWith('tovix_theme_draft_')).length)
  expect(await countDrafts()).toBeGreaterThan(0)
  await page.getByRole('radio', {name: 'Reproductor'}).click()
  await expect.poll(countDrafts).toBe(0)
})
