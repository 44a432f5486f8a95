/*
 * These browser tests drive the operator's console, from signing in to registering, editing and
 * removing companies. Most begin with openConsole, which ends on the list with Brumal TV in sight,
 * and then change section through the menu. Much of what they check lies in timing: requests are
 * held, delayed, failed or robbed of their answer before the press that sends them, and letRest
 * separates steps that would otherwise count as one hasty press. Where the screen can't tell how
 * often or with what a request was sent, the calls recorded by backend are read.
 */
import type {Page} from '@playwright/test'
import {comeBack, expect, holdRequests, letRest, loseAnswer, reload, test, visit} from './test'

// The platform operator's console.

async function openConsole(page: Page) {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/developer')
  // The spaces and capitals are on purpose: the user name must be accepted like “demo”.
  await page.getByPlaceholder('Usuario developer').fill(' DEMO ')
  await page.getByPlaceholder('Contraseña').fill('demo1234')
  await page.keyboard.press('Enter')
  await section(page, 'Lista de empresas').click()
  await expect(page.getByRole('heading', {name: 'Brumal TV'})).toBeVisible()
}

/**
 * Also used for buttons that lead to no section, such as the one that signs out. The exact name
 * keeps “API” from matching longer names that contain it.
 */
const section = (page: Page, name: string) => page.getByRole('button', {name, exact: true})
const MAY_BE_DONE = 'Puede que el cambio ya esté hecho'
const alert = (page: Page, title: string) => page.getByRole('alertdialog', {name: title})

test('the gate keeps what was typed, lasts as long as the tab, and leads back to the client', async ({
  page,
}) => {
  await visit(page, '/developer')
  await page.getByPlaceholder('Usuario developer').fill('demo')
  await page.keyboard.press('Enter')
  // No click comes before this, so Enter in the first field must have moved the focus to the
  // password. The space at the end is part of the password and must make it wrong.
  await page.keyboard.type('demo1234 ')
  await page.getByRole('button', {name: 'Entrar'}).click()
  await expect(page.getByRole('alert')).toContainText('Usuario o contraseña incorrectos.')
  // The focus must be back in the password field with the cursor at its end, so that “5” is added
  // to “demo1234 ” and nothing is replaced.
  await page.keyboard.type('5')
  await expect(page.getByPlaceholder('Contraseña')).toHaveValue('demo1234 5')

  await openConsole(page)
  await reload(page)
  await expect(page.getByRole('heading', {name: 'Panel de listas IPTV'})).toBeVisible()
  await section(page, 'Cerrar sesión').click()
  // Reloading after signing out shows that the session was really dropped and not just hidden from
  // view.
  await reload(page)
  await expect(page.getByRole('heading', {name: 'Developer Console'})).toBeVisible()
  await page.getByRole('link', {name: 'Volver al inicio'}).click()
  await expect(page.getByPlaceholder('Usuario developer')).toHaveCount(0)
  expect(new URL(page.url()).pathname).toBe('/')
})

test('a company registered with impatient presses exists once, and its client opens', async ({
  page,
  backend,
}) => {
  await openConsole(page)
  await section(page, 'Pre-registro empresa').click()
  const register = page.getByRole('button', {name: 'Registrar empresa'})
  await register.click()
  await alert(page, 'Datos incompletos').getByRole('button').click()
  await expect(page.getByLabel('Nombre comercial (nombre de la empresa)')).toBeFocused()

  // Opens one part of the form through its menu and fills it. The parts are filled one after
  // another and sent together at the end, so each must keep its values while another is shown.
  const fill = async (menu: string, values: Record<string, string>) => {
    await page.getByRole('menuitem', {name: menu, exact: true}).click()
    for (const [label, value] of Object.entries(values))
      await page.getByLabel(label, {exact: true}).fill(value)
  }
  await fill('Nombre y RIF', {
    'Nombre comercial (nombre de la empresa)': 'Cumbre Fibra',
    'Razón social': 'Cumbre SA',
    RIF: 'J-1',
  })
  await fill('Datos fiscales', {
    'Dirección fiscal': 'Calle 1',
    'Representación legal o acta constitutiva': 'Acta 1',
  })
  await fill('Contacto', {
    'Persona de contacto': 'Eva',
    'Correo electrónico': 'eva@cumbre.example',
    Teléfono: '1',
  })
  await fill('Ubicación sede', {'Dirección de la empresa': 'Calle 1'})
  await page.getByRole('menuitem', {name: 'Módulos y seguridad'}).click()
  await page.getByRole('radio', {name: 'Libre'}).click()
  await fill('Usuario del panel', {
    'Usuario (login /panel)': 'cumbre',
    Contraseña: 'demo1234',
    'Repetir contraseña': 'demo1234',
  })

  // Held so that the registration is surely still under way during the second press and the walk
  // through the sections.
  const registration = await holdRequests(page, '**/graphql', 'addDeveloperClient')
  await register.dblclick()
  // Whoever looks around meanwhile frees no second press.
  await section(page, 'Lista de empresas').click()
  await section(page, 'Pre-registro empresa').click()
  await expect(register).toHaveCount(0)
  await registration.letGo()
  await alert(page, 'Empresa registrada').getByRole('button').click()
  await expect(page.getByLabel('Nombre comercial (nombre de la empresa)')).toBeFocused()
  // The screen could hide a repeated request, so the calls themselves are counted: the double
  // press must have sent one.
  expect(await backend.calls('addDeveloperClient')).toHaveLength(1)

  await section(page, 'Lista de empresas').click()
  await expect(page.getByRole('heading', {name: 'Cumbre Fibra'})).toHaveCount(1)
  // Whoever comes back to the form hasn't begun to type: on a phone the keyboard would open.
  await section(page, 'Pre-registro empresa').click()
  await expect(register).toBeVisible()
  await expect(page.getByLabel('Nombre comercial (nombre de la empresa)')).not.toBeFocused()
  await section(page, 'Lista de empresas').click()
  // The wait begins before the click, as a popup that opens at once could otherwise be missed. The
  // page it shows has no list, so the first button belongs to the company just registered.
  const opened = page.waitForEvent('popup')
  await page.getByRole('button', {name: 'Abrir reproductor'}).first().click()
  await expect((await opened).getByText(/Esta empresa no tiene lista IPTV/)).toBeVisible()
})

test('a changed phone number changes nothing else; pages and searches show what was asked last', async ({
  page,
  backend,
}) => {
  await openConsole(page)
  await page.getByRole('button', {name: 'Editar'}).first().click()
  // The company's access mode can't be read: it must stay as it is.
  await page.getByRole('menuitem', {name: 'Contacto'}).click()
  await page.getByLabel('Teléfono', {exact: true}).fill('+34 600')
  await page.getByRole('button', {name: 'Guardar'}).click()
  await expect(page.getByRole('dialog', {name: 'Editar empresa'})).toHaveCount(0)
  const [{variables}] = await backend.calls('updateClient')
  // Only the changed field and the id may be sent. A whole form would also write back the values
  // it was opened with, over whatever others had saved meanwhile.
  expect(Object.keys(variables ?? {}).sort()).toEqual(['contactPhone', 'id'])
  expect(await backend.calls('setClientAuthConfig')).toHaveLength(0)

  // The first page's answer comes after the second's.
  await page.getByLabel('Buscar empresa').fill('nubera')
  // The answer for “nubera” takes 1.5 seconds, so the one for “brumal” can overtake it. Arriving
  // last, it must not replace the newer result.
  await backend.next({on: 'listClients', delayMs: 1500})
  await page.keyboard.press('Enter')
  // Whoever searched by key types on.
  await page.keyboard.press('ControlOrMeta+a')
  await page.keyboard.type('brumal')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', {name: 'Nubera Play'})).toHaveCount(0)
  await expect(page.getByRole('heading', {name: 'Brumal TV'})).toBeVisible()
})

test('an alert that comes while a window opens lies above it', async ({page, backend}) => {
  await openConsole(page)
  // The error is queued before the window is opened, so that the alert comes while the window is
  // still on its way in.
  await backend.next({on: 'clientAuthConfig', error: 'Servidor ocupado.'})
  await page.getByRole('button', {name: 'Registros clientes'}).first().click()
  await expect(alert(page, 'Error')).toBeVisible()
  const registry = page.getByRole('dialog', {name: 'Registros clientes'})
  // A ratio of 1 asks for the whole window to be in view, which is so only once it has finished
  // opening.
  await expect(registry).toBeInViewport({ratio: 1})
  await page.keyboard.press('Escape')
  // One Escape may close one layer: the alert goes and the window beneath it stays.
  await expect(alert(page, 'Error')).toHaveCount(0)
  await expect(registry).toBeVisible()
  // The window takes the key once the alert has let go of it.
  await letRest(page)
  await page.keyboard.press('Escape')
  await expect(registry).toHaveCount(0)
})

test('the menu shows its names whole, and on a phone gives way to the page, where a chosen connection is in sight', async ({
  page,
}) => {
  await openConsole(page)
  await page.setViewportSize({width: 820, height: 1180})
  // What a label holds is compared with the box it has, in both directions, so a name cut at the
  // side or below is noticed. The name is also given to poll, to tell in a failure which label it
  // was.
  const isWhole = (name: string) =>
    page
      .getByText(name, {exact: true})
      .first()
      .evaluate(label => label.scrollWidth <= label.clientWidth && label.scrollHeight <= label.clientHeight)
  for (const name of ['Pre-registro empresa', 'Laboratorio canales']) {
    await expect.poll(() => isWhole(name), name).toBe(true)
  }

  await page.setViewportSize({width: 390, height: 844})
  const menu = page.getByRole('button', {name: 'Menú', exact: true})
  const closeMenu = page.getByRole('button', {name: 'Cerrar menú'})
  // The second “API” chooses the section that is open already. The menu must give way then too,
  // although the page doesn't change.
  for (const name of ['API', 'API']) {
    await menu.click()
    await section(page, name).click()
    await expect(closeMenu).toHaveCount(0)
  }
  await page.getByRole('button', {name: 'Brumal TV'}).click()
  await expect(page.getByRole('heading', {name: 'Conexión — Brumal TV'})).toBeInViewport()

  // The menu takes no focus back from who types on at once.
  await menu.click()
  await section(page, 'Laboratorio canales').click()
  const company = page.getByPlaceholder('Empresa...')
  await company.click()
  // At 100 milliseconds a letter the typing lasts about 600, time enough for a menu that gives
  // back its focus late to swallow letters.
  await page.keyboard.type('Nubera', {delay: 100})
  await expect(company).toHaveValue('Nubera')
})

test('the browser’s back button closes what lies on top, and then leaves the console', async ({
  page,
  backend,
}) => {
  // Gives the history an entry before the console, so that the last step back has somewhere to go.
  await visit(page, 'about:blank')
  await openConsole(page)
  await page.getByRole('button', {name: 'Editar', exact: true}).first().click()
  const name = page.getByLabel('Nombre comercial (nombre de la empresa)')
  await name.fill('Brumal Fibra')
  await backend.next({on: 'updateClient', error: 'Servidor ocupado.'})
  await page.getByRole('button', {name: 'Guardar', exact: true}).click()
  await expect(alert(page, 'Error')).toBeVisible()
  // From here each step back takes one layer: first the alert, then the editing window, later the
  // menu on a phone, and last the console itself.
  await page.goBack()
  await expect(alert(page, 'Error')).toHaveCount(0)
  // Nor does a further Enter close the window over what was typed.
  await expect(page.getByRole('dialog', {name: 'Editar empresa'})).toBeFocused()
  await page.keyboard.press('Enter')
  await letRest(page)
  await expect(name).toHaveValue('Brumal Fibra')
  await page.goBack()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.setViewportSize({width: 390, height: 844})
  await page.getByRole('button', {name: 'Menú', exact: true}).click()
  await expect(page.getByRole('button', {name: 'Cerrar menú'})).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', {name: 'Cerrar menú'})).toHaveCount(0)
  await expect(page.getByRole('heading', {name: 'Brumal TV'})).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

test('who presses twice presses nothing beneath a closed window, and removes one company, not also the next', async ({
  page,
  backend,
}) => {
  await openConsole(page)
  await page.getByRole('button', {name: 'Editar'}).first().click()
  // The button that signs out lies beneath.
  const close = page.getByRole('dialog', {name: 'Editar empresa'}).getByRole('button', {name: 'Cerrar'})
  // The window closes at the first press, so the second falls on whatever is at that point. The
  // list must still be there afterwards, not the sign-in page.
  await close.dblclick()
  await expect(close).toHaveCount(0)
  await expect(page.getByRole('heading', {name: 'Brumal TV'})).toBeVisible()

  await letRest(page)
  const remove = page.getByRole('button', {name: 'Eliminar', exact: true}).first()
  const question = alert(page, 'Eliminar empresa')
  const confirm = question.getByRole('button', {name: 'Eliminar', exact: true})
  await remove.dblclick()
  await expect(question).toContainText('¿Eliminar «Brumal TV» con todos sus clientes?')
  // Gives the double press time to settle before the answer, so that the confirmation isn't taken
  // for part of it.
  await letRest(page)
  // A further press comes as soon as the next company is in the first one's place.
  await confirm.evaluate((button: HTMLElement) => {
    button.click()
    // The watcher runs inside the page and presses as soon as the change is in the document,
    // sooner than a click sent from the test could arrive.
    const watcher = new MutationObserver(() => {
      if (document.body.textContent?.includes('brumal__t1')) return
      // Stopped before the click, as the changes that follow would call it again and press more
      // than once.
      watcher.disconnect()
      document.querySelector<HTMLElement>('[aria-label="Eliminar"]')?.click()
    })
    watcher.observe(document.body, {childList: true, subtree: true, characterData: true})
  })
  await expect(page.getByRole('heading', {name: 'Brumal TV'})).toHaveCount(0)
  await letRest(page)
  // A question now would be about Nubera Play, which has moved into the first place: the press
  // came too early to count.
  await expect(question).toHaveCount(0)

  await loseAnswer(page, 'removeDeveloperClient')
  await remove.click()
  await expect(question).toContainText('«Nubera Play»')
  await confirm.click()
  await expect(alert(page, 'Error')).toContainText(MAY_BE_DONE)
  await expect(page.getByRole('heading', {name: 'Nubera Play'})).toHaveCount(0)
  await expect(page.getByRole('heading', {name: 'Cercana Fibra'})).toBeVisible()
  // One request for each of the two companies. The page must not have sent the second again by
  // itself when its answer was lost.
  expect(await backend.calls('removeDeveloperClient')).toHaveLength(2)
})

test('a change without an answer says so, and the page shows what came of it', async ({page, backend}) => {
  await openConsole(page)
  await section(page, 'Notificaciones').click()
  await page.getByRole('button', {name: 'Brumal TV'}).click()
  const maintenance = page.getByRole('switch', {name: 'Activar mantenimiento para clientes TV'})
  await loseAnswer(page, 'updateClient')
  await maintenance.click()
  await expect(alert(page, 'Error')).toContainText(MAY_BE_DONE)
  await alert(page, 'Error').getByRole('button').click()
  // The alert leaves open whether the change was made, so the heading must come from reading the
  // company again.
  await expect(page.getByRole('heading', {name: 'Brumal TV · Mantenimiento ON'})).toBeVisible()
  await letRest(page)
  await maintenance.click()
  await expect(page.getByRole('heading', {name: 'Brumal TV', exact: true})).toBeVisible()
  const switched = await backend.calls('updateClient')
  // The second press must send false. A page that still believed in the old state would send true
  // twice.
  expect(switched.map(({variables}) => variables?.maintenanceModeActive)).toEqual([true, false])
})

test('a page that stood open shows what a colleague has saved since, and keeps what is typed', async ({
  page,
  context,
}) => {
  await openConsole(page)
  await page.getByRole('button', {name: 'Editar'}).first().click()
  const name = page.getByLabel('Nombre comercial (nombre de la empresa)')
  const legalName = page.getByLabel('Razón social')
  // Typed but not saved, so the two pages now differ in two fields: this one here and the name
  // that the colleague changes.
  await legalName.fill('Brumal SA')

  const colleague = await context.newPage()
  // The colleague's page belongs to the same context, yet meets the sign-in form: the session is
  // each tab's own.
  await openConsole(colleague)
  await colleague.getByRole('button', {name: 'Editar'}).first().click()
  await colleague.getByLabel('Nombre comercial (nombre de la empresa)').fill('Brumal Fibra')
  await colleague.getByRole('button', {name: 'Guardar', exact: true}).click()
  await expect(colleague.getByRole('heading', {name: 'Brumal Fibra'})).toBeVisible()
  await colleague.close()

  await comeBack(page)
  // The fields are brought together one by one: the untouched name takes the colleague's value,
  // and the typed legal name isn't overwritten.
  await expect(name).toHaveValue('Brumal Fibra')
  await expect(legalName).toHaveValue('Brumal SA')
})

test('what is typed while something is saved isn’t lost without a word', async ({page}) => {
  await openConsole(page)
  await section(page, 'Actualización app').click()
  const title = page.getByLabel('Título (opcional / legacy)').first()
  await title.fill('Nueva')
  const rule = await holdRequests(page, '**/graphql', 'upsertAppForceUpdateConfig')
  await page.getByRole('button', {name: 'Guardar', exact: true}).first().click()
  // Typed while “Nueva” is still being saved. The answer to that save must not put the older text
  // back.
  await title.fill('Nueva versión')
  await rule.letGo()
  await expect(page.getByRole('status')).toHaveText('Guardado (desactivado)')
  await expect(title).toHaveValue('Nueva versión')

  await section(page, 'Lista de empresas').click()
  await page.getByRole('button', {name: 'Editar'}).first().click()
  const legalName = page.getByLabel('Razón social')
  await legalName.fill('Brumal SA')
  const company = await holdRequests(page, '**/graphql', 'updateClient')
  await page.getByRole('button', {name: 'Guardar', exact: true}).click()
  await expect(page.getByRole('button', {name: '…', exact: true})).toBeVisible()
  await legalName.press('End')
  await page.keyboard.type(' y Cía')
  // This window goes the other way: while it saves, the field takes no typing. It closes by itself
  // at the end, and anything added meanwhile would vanish with it.
  await expect(legalName).toHaveValue('Brumal SA')
  // Set before the save is let go, since the list may be asked for right after. The window must
  // close while the list is still held.
  const list = await holdRequests(page, '**/graphql', 'listClients')
  await company.letGo()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await list.letGo()
})

test('what loads or can’t be read isn’t told as empty', async ({page, backend}) => {
  await openConsole(page)
  const failing = {on: 'listClients', error: 'Servidor ocupado.'}
  await backend.next(failing)
  await page.getByRole('button', {name: 'Buscar', exact: true}).click()
  await alert(page, 'Error').getByRole('button').click()
  // A failed search has to say that it failed: an empty list would read as if there were no
  // companies.
  await expect(page.getByRole('main')).toContainText('No se pudo consultar empresas')

  await backend.next(failing)
  await section(page, 'Notificaciones').click()
  await alert(page, 'Error').getByRole('button').click()
  await expect(page.getByRole('main')).toContainText('No se pudieron cargar empresas')

  // Three seconds are enough to catch the page while it loads. The figures must follow by
  // themselves, with no further press.
  await backend.next({on: 'estadisticasGlobalesEmpresas', delayMs: 3000})
  await section(page, 'Estadísticas').click()
  await expect(page.getByRole('main')).toContainText('Cargando…')
  await expect(page.getByRole('heading', {name: 'Brumal TV'})).toBeVisible()
})
