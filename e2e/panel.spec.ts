/*
 * Takes the company panel through signing in and out, reloading, changing company and changing
 * language. signIn submits the form without waiting for the outcome, so each test states what it
 * expects next, while signOut returns only when the login heading is back. Two tests hold GraphQL
 * requests back, to see what the page shows before an answer arrives or when it arrives too late.
 */
import type {Page} from '@playwright/test'
import {expect, holdRequests, reload, test, visit} from './test'

// The company panel, as its administrators go through it.

const loginCard = (page: Page) => page.getByRole('heading', {name: 'Acceso al panel'})
/**
 * Climbs two elements from the heading to the card around it, so it depends on how deep the
 * heading is nested.
 */
const card = (page: Page, title: string) => page.getByRole('heading', {name: title}).locator('../..')

async function signIn(page: Page, username: string, password = 'demo1234') {
  await page.getByLabel('Usuario', {exact: true}).fill(username)
  // The first Enter only moves the focus to the password; the second one submits.
  await page.keyboard.press('Enter')
  await expect(page.getByLabel('Contraseña', {exact: true})).toBeFocused()
  await page.getByLabel('Contraseña', {exact: true}).fill(password)
  await page.keyboard.press('Enter')
}

async function signOut(page: Page, company: string) {
  await page.getByRole('button', {name: company}).click()
  await page.getByRole('menuitem', {name: 'Cerrar sesión'}).click()
  await expect(loginCard(page)).toBeVisible()
}

for (const [name, viewport] of Object.entries({
  desk: {width: 1440, height: 900},
  phone: {width: 390, height: 844},
})) {
  test(`a wrong password keeps what was typed, and a reload keeps the session, on a ${name}`, async ({
    page,
  }) => {
    await page.setViewportSize(viewport)
    await visit(page, '/panel')
    await signIn(page, 'Nubera', 'demo123')
    await expect(page.getByRole('alert')).toHaveText('Usuario o contraseña incorrectos')
    await expect(page.getByLabel('Usuario', {exact: true})).toHaveValue('Nubera')
    await expect(page.getByLabel('Contraseña', {exact: true})).toHaveValue('demo123')

    await expect(page.getByLabel('Contraseña', {exact: true})).toBeFocused()
    // The refused password lacks just its last character. One keystroke at the end completes it,
    // which works only if both text and focus were kept.
    await page.keyboard.press('End')
    await page.keyboard.type('4')
    await expect(page.getByRole('alert')).toHaveCount(0)
    await page.getByRole('button', {name: 'Entrar'}).click()
    await expect(card(page, 'Clientes y origen de acceso')).toContainText('2600')

    // Runs in each document loaded from here on, before the page's own scripts. A login heading
    // that appears even for a moment leaves a mark in sessionStorage, which outlasts the reload.
    await page.addInitScript(() => {
      new MutationObserver(() => {
        if (document.body?.textContent?.includes('Acceso al panel')) sessionStorage.setItem('flashed', '1')
      }).observe(document, {childList: true, subtree: true})
    })
    // While this answer is held, the page can't know yet whether the session holds, so it must
    // show that it is loading.
    const session = await holdRequests(page, '**/graphql', 'getClient')
    await reload(page)
    await expect(page.getByText('Cargando panel…')).toBeVisible()
    await session.letGo()
    await expect(card(page, 'Centro de monitoreo')).toContainText('Nubera Play')
    expect(await page.evaluate(() => sessionStorage.getItem('flashed'))).toBeNull()

    await signOut(page, 'Nubera Play')
    await reload(page)
    await expect(loginCard(page)).toBeVisible()
  })
}

test('answers for the company that signed out never reach the next one', async ({page}) => {
  // All requests about the first company wait for one promise, so a single call of release lets
  // them go on together.
  let release = () => {}
  const isReleased = new Promise<void>(resolve => {
    release = resolve
  })
  const held: string[] = []
  const isAboutBrumal = (body: string | null) => !!body && /brumal__/.test(body)
  await page.route('**/graphql', async route => {
    const body = route.request().postData()
    if (isAboutBrumal(body)) {
      held.push(body!)
      await isReleased
    }
    await route.continue()
  })

  await visit(page, '/panel')
  await signIn(page, 'brumal')
  await expect(card(page, 'Centro de monitoreo')).toContainText('Brumal TV')
  const asked = ['customerRecords', 'panelUsageDashboard', 'evaluarAccesoTv', 'temaEmpresa']
  // Lists the fields that no held request mentions yet. Once it is empty, all four questions are
  // open and signing out really leaves answers behind.
  await expect.poll(() => asked.filter(field => !held.some(body => body.includes(field)))).toEqual([])
  await page.getByRole('button', {name: 'Notificaciones'}).click()
  await page.getByRole('tab', {name: 'Avisos en la app'}).click()
  await page.getByLabel(/^Título/).pressSequentially('Corte')
  await page.getByRole('button', {name: 'Publicar en campanita'}).click()
  await signOut(page, 'Brumal TV')

  await signIn(page, 'nubera')
  const expectOwnFigures = async () => {
    await expect(card(page, 'Clientes y origen de acceso')).toContainText('2600')
    await expect(card(page, 'Monitoreo de pantallas e IPs')).toContainText('Login')
    await expect(card(page, 'Empresa y estado técnico')).toContainText('Nubera Play')
  }
  await expectOwnFigures()

  // These waits are set up before the release, since quick answers could otherwise be missed.
  const answers = ['panelUsageDashboard', 'evaluarAccesoTv', 'createInAppNotification'].map(field =>
    page.waitForResponse(answer => answer.request().postData()?.includes(field) ?? false),
  )
  release()
  await Promise.all(answers)
  // A further question, asked after the late answers, gives the page time to react to them. The
  // figures must still be the second company's, and no dialog may report the first one's notice.
  const checked = page.waitForResponse(answer =>
    /evaluarAccesoTv.*nubera/.test(answer.request().postData() ?? ''),
  )
  await page.getByRole('button', {name: 'Validar IP TV'}).click()
  await checked
  await expectOwnFigures()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
})

test('the menu shows its names whole, in both languages and beside a narrow page too', async ({page}) => {
  await visit(page, '/panel')
  await signIn(page, 'nubera')
  await expect(card(page, 'Centro de monitoreo')).toBeVisible()
  const back = (name: string) => page.getByRole('button', {name, exact: true})
  // Gives the number of menu rows, then the text of each row that is cut, so [9] means nine rows
  // and none cut. A row counts as cut when its content, or that of a direct child, is larger than
  // its box. The number keeps an empty menu from passing.
  const listCut = () =>
    page.getByRole('button').evaluateAll(buttons => {
      const isCut = (part: Element) =>
        part.scrollWidth > part.clientWidth || part.scrollHeight > part.clientHeight
      const inMenu = buttons.filter(button => button.textContent?.endsWith('›'))
      return [
        inMenu.length,
        ...inMenu.filter(row => [row, ...row.children].some(isCut)).map(row => row.textContent),
      ]
    })
  for (const width of [1440, 800]) {
    await page.setViewportSize({width, height: 900})
    for (const [language, home] of [
      ['EN', 'Back to home'],
      ['ES', 'Volver al inicio'],
    ]) {
      await page.getByText(language, {exact: true}).click()
      // Waits for the new language, or the names of the former one might be measured.
      await expect(back(home)).toBeVisible()
      await expect.poll(listCut, `${width} ${language}`).toEqual([9])
    }
  }
})
