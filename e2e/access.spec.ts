import type {Page} from '@playwright/test'
import {beTelevision, expect, press, test} from './test'

const phone = {viewport: {width: 390, height: 844}, hasTouch: true}

async function logIn(page: Page, user: string, password: string) {
  await page.getByLabel('Usuario').fill(user)
  await page.getByLabel('Contraseña', {exact: true}).fill(password)
  await page.getByRole('button', {name: 'Entrar'}).click()
}

test.describe('on a phone', () => {
  test.use(phone)

  test('a subscriber gets in, whatever goes wrong on the way', async ({page, backend}) => {
    await page.goto('/nubera')
    await logIn(page, ' ana', 'demo')
    await expect(page.getByRole('alert')).toHaveText('Usuario o contraseña incorrectos')

    await page.route('**/graphql', route => route.abort())
    await logIn(page, ' ana', 'demo1234')
    await expect(page.getByRole('alert')).toHaveText(/No hay backend/)
    await page.unroute('**/graphql')

    // Nothing typed is lost, and a double press is one login.
    await backend.next({on: 'loginClienteTv', delayMs: 700})
    const before = (await backend.calls('loginClienteTv')).length
    await page.getByRole('button', {name: 'Entrar'}).dblclick()
    await expect(page.getByRole('heading', {name: 'Selecciona tu pantalla'})).toBeVisible()
    expect((await backend.calls('loginClienteTv')).length - before).toBe(1)

    // A screen that was made is taken by the next press, which makes no second one.
    const refusal = {ok: false, message: 'Espere un momento.'}
    await backend.next({on: 'activateTvClientScreen', value: refusal})
    await page.getByRole('button', {name: 'Crear una pantalla nueva'}).click()
    await page.getByLabel('Nombre de la pantalla').fill('Terraza')
    await page.getByRole('button', {name: 'Guardar y continuar'}).click()
    await expect(page.getByText(refusal.message)).toBeVisible()
    await expect(page.getByText('Pantallas 3 / 3')).toBeVisible()
    await page.getByRole('button', {name: 'Guardar y continuar'}).click()
    await expect(page.getByRole('banner')).toBeVisible()
    expect(await backend.calls('createTvClientScreen')).toHaveLength(1)

    await page.reload()
    await expect(page.getByRole('banner')).toBeVisible()
  })
})

test('on a television the keys are enough, and a full account says so', async ({page}) => {
  await beTelevision(page)
  await page.goto('/nubera')
  await expect(page.getByLabel('Usuario')).toBeFocused()
  await page.keyboard.type('david')
  await press(page, 'ArrowDown')
  await page.keyboard.type('demo1234')
  await press(page, 'ArrowDown', 'Enter')
  await expect(page.getByRole('button', {name: 'Mantener sesión activa: sí'})).toBeFocused()
  await press(page, 'ArrowDown', 'Enter')
  await expect(page.getByRole('alert')).toContainText('Límite de pantallas alcanzado')

  // The help gives the focus back.
  await expect(page.getByLabel('Usuario')).toBeFocused()
  await press(page, 'ArrowUp', 'Enter')
  await expect(page.getByRole('button', {name: 'Cerrar'})).toBeFocused()
  await press(page, 'Enter')
  await expect(page.getByRole('button', {name: 'Ayuda'})).toBeFocused()

  await press(page, 'ArrowDown', ...Array(5).fill('Backspace'))
  await page.keyboard.type('ana')
  await press(page, 'Enter', 'Enter')
  await expect(page.getByRole('button', {name: 'Usar pantalla Sala'})).toBeFocused()
  await press(page, 'ArrowRight', 'Enter')
  await expect(page.getByRole('banner')).toBeVisible()
  await expect(page.getByRole('banner').locator(':focus')).toHaveCount(1)
})
