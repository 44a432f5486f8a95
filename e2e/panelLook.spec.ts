/*
 * Drives the panel's personalization editors in a browser and checks that what is typed there
 * reaches the preview, the saved look and the page that viewers open. The tests sign in through
 * the panel, find fields by their accessible names, save, answer the dialog that follows, and read
 * the result back after a reload or in a second tab of the same browser context. The backend
 * fixture makes chosen operations fail and lists the calls that arrived. The last part is a table
 * of editor pages, one company per row, which a loop turns into tests with the same steps in the
 * same order.
 */
import type {Frame, Locator, Page} from '@playwright/test'
import {expect, expectHomeLeft, holdRequests, reload, test, visit} from './test'

/**
 * Without exact, Playwright matches part of a name in any letter case, so 'Botón' would also find
 * a field named 'Fondo botón Play'.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', {name, exact: true})
const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

/**
 * Sends one key at a time, so the editor passes through every unfinished value ('#', '#7', '#7a'
 * and so on), which fill would skip by setting the whole text at once. The field is emptied first
 * because pressSequentially adds to what is already there.
 */
async function typeAnew(textbox: Locator, text: string) {
  await textbox.fill('')
  await textbox.pressSequentially(text)
}

/**
 * Waits for a text of the opened page, so that callers can work on its fields right away.
 */
async function openPersonalization(page: Page) {
  await button(page, 'Personalización').click()
  await expect(page.getByText('Acciones del tema')).toBeVisible()
}

/**
 * Ends with the press on Entrar and doesn't wait for the panel. The first test needs this, because
 * it looks at what the panel shows before the personalization page is opened.
 */
async function enterPanel(page: Page, company = 'brumal') {
  await visit(page, '/panel')
  await field(page, 'Usuario').fill(company)
  await field(page, 'Contraseña').fill('demo1234')
  await button(page, 'Entrar').click()
}

/**
 * A missing company is passed on as undefined, so the default of enterPanel applies.
 */
async function signIn(page: Page, company?: string) {
  await enterPanel(page, company)
  await openPersonalization(page)
}

/** Presses the save button and reads what the panel answers. */
async function save(page: Page, answer: string) {
  await button(page, 'Guardar personalización').click()
  await acceptAnswer(page, answer)
}

/**
 * Kept apart from save for the cases where something must happen between the press and the answer,
 * or where another button brings up the dialog. It waits until the dialog is gone, as the next
 * step could otherwise read this old answer or have its click blocked.
 */
async function acceptAnswer(page: Page, answer: string) {
  const dialog = page.getByRole('alertdialog')
  await expect(dialog).toContainText(answer)
  await dialog.getByRole('button', {name: 'OK'}).click()
  await expect(dialog).toHaveCount(0)
}

test('a look that could not be loaded is told so; opening its page reads it and the figures again', async ({
  page,
  backend,
}) => {
  // Limited to two failures, so that the reading after Reintentar can succeed.
  await backend.next({on: 'temaEmpresa', times: 2, error: 'Se cayó la base de datos'})
  await enterPanel(page)
  await expect(page.getByText('No se pudo leer el catálogo')).toBeVisible()
  // A locator searches anew each time it is used, so this one still works at the end, after the
  // panel has shown another page in between.
  const figures = page.getByRole('main').getByText(/^Acceso: /)
  await expect(figures).toHaveText('Acceso: Libre')
  const change = 'mutation {setClientAuthConfig(clientKey: "brumal__c1", authMode: "login") {authMode}}'
  // Sent past the panel, whose own state therefore knows nothing of the change. The figure can
  // only turn from Libre to Login at the end if the panel reads it again.
  await page.request.post('/graphql', {data: {query: change}})

  await button(page, 'Personalización').click()
  await expect(page.getByText('No se pudo cargar la personalización')).toBeVisible()
  // As long as the look isn't loaded there must be no way to save, since the fields don't show
  // what is stored.
  await expect(button(page, 'Guardar personalización')).toHaveCount(0)
  await button(page, 'Reintentar').click()
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Brumal TV')
  await expect(page.getByText(/^Lista cargada/)).toBeVisible()

  await typeAnew(field(page, 'Color del reproductor'), '#aa3366')
  await save(page, 'Guardado')
  const [{variables}] = await backend.calls('guardarTemaEmpresa')
  // Only the changed colour goes out with the company's key. A save that sent the other fields
  // along would fail here.
  expect(variables).toEqual({companyKey: 'brumal__c1', playerColor: '#aa3366'})
  await button(page, 'Dashboard').click()
  await expect(figures).toHaveText('Acceso: Login')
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
  // Found by its position, so another textbox placed before it in this group would take its place.
  const moduleColor = page.getByRole('group', {name: 'Películas'}).getByRole('textbox').first()
  await typeAnew(moduleColor, '#2e7d32')

  const buffer = await (await page.request.get('/art/marea-logo.png')).body()
  // The wait starts before the click and is awaited after it. Started later, it could miss the
  // event and hang.
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Cargar imagen del logo').first().click()
  await (await chooser).setFiles({name: 'marea.png', mimeType: 'image/png', buffer})
  const logo = field(page, 'Dirección web de la imagen del logo')
  await expect(logo).toHaveValue(/\/uploads\//)
  // The address is given out during the upload, so the test takes it from the field to compare it
  // after the reload.
  const logoUrl = await logo.inputValue()
  // The upload fills in the logo's address and must leave alone the colour that was typed but not
  // yet saved.
  await expect(color).toHaveValue('#7a1fa2')

  // The order matters: the save is held on its way, the name is changed while it waits, and only
  // then is it let through. Its answer belongs to the older name and must not overwrite the newer
  // one in the field.
  const look = await holdRequests(page, '**/graphql', 'guardarTemaEmpresa')
  await button(page, 'Guardar personalización').click()
  await look.waitForOne()
  await field(page, 'Nombre de la aplicación').fill('Marea TV')
  await look.letGo()
  await acceptAnswer(page, 'Guardado')
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Marea TV')
  // The first save left before the name was changed, so a second one is needed to store 'Marea
  // TV'.
  await save(page, 'Guardado')

  await reload(page)
  await openPersonalization(page)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Marea TV')
  await expect(color).toHaveValue('#7a1fa2')
  await expect(moduleColor).toHaveValue('#2e7d32')
  await expect(logo).toHaveValue(logoUrl)

  await visit(page, '/')
  await expect(page.getByRole('banner').getByText('Marea TV')).toBeVisible()
  await expect(page.locator(`img[src="${logoUrl}"]`).first()).toBeAttached()
  // Reads the property from the inline style of the root element, where it appears only once the
  // page has applied the look. Hence the poll below.
  const readPrimary = () =>
    page.evaluate(() => document.documentElement.style.getPropertyValue('--tovix-primary'))
  await expect.poll(readPrimary).toBe('#7a1fa2')
  // The save button was pressed twice in this test, yet three calls are expected, so presses and
  // calls don't match one to one.
  expect((await backend.calls('guardarTemaEmpresa')).length).toBe(3)
})

test('a new company that names its app keeps its dark page until it chooses another', async ({page}) => {
  test.slow()
  await page.setViewportSize({width: 1440, height: 900})
  await signIn(page, 'vacia')
  const viewer = await page.context().newPage()
  // Visits the page afresh each time, so it judges what is stored and not what an open page still
  // remembers.
  const expectPage = async (color: string) => {
    await visit(viewer, '/vacia')
    await expect(viewer.getByRole('banner').getByText('Mi TV')).toBeVisible()
    await expect(viewer.locator('html')).toHaveCSS('background-color', color)
  }
  // Typing without clearing first works only because this company starts with empty fields. The
  // same goes for the background below.
  await field(page, 'Nombre de la aplicación').pressSequentially('Mi TV')
  await save(page, 'Guardado')
  // Saving nothing but a name must not store a background along with it: the page stays black.
  await expectPage('rgb(0, 0, 0)')

  const background = field(page, 'Color de fondo de la pantalla')
  await background.pressSequentially('#ffffff')
  await save(page, 'Guardado')
  await expectPage('rgb(255, 255, 255)')
  await background.fill('')
  await save(page, 'Guardado')
  // An emptied field means that no colour is chosen. It has to stay empty after the save and not
  // be filled with the default, while the viewer's page goes back to black.
  await expect(background).toHaveValue('')
  await expectPage('rgb(0, 0, 0)')
})

test('the preview follows what is typed, and no other tab does', async ({page, backend}) => {
  test.slow()
  await page.setViewportSize({width: 1440, height: 900})
  await signIn(page)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Brumal TV')
  const viewer = await page.context().newPage()
  await visit(viewer, '/brumal')
  // Returns the app's name and its main colour as a pair, from a whole page or from the frame of
  // the preview. The name is the first word followed by ' TV' in the banner's text, so the names
  // used in this test must have that form.
  const readLook = (shown: Page | Frame) =>
    shown.evaluate(() => [
      document.querySelector('[role="banner"], header')?.textContent?.match(/\w+ TV/)?.[0],
      document.documentElement.style.getPropertyValue('--tovix-primary'),
    ])
  await expect.poll(() => readLook(viewer)).toEqual(['Brumal TV', expect.stringMatching(/^#/)])
  // Read only after the poll has seen both values, so it is the finished look. The later
  // comparisons with the viewer and the reset preview rest on it.
  const saved = await readLook(viewer)

  await page.getByRole('radio', {name: 'App completa'}).click()
  const element = await page.getByTitle('Vista previa App TV').elementHandle()
  // The frame itself is needed here, since evaluate and waitForFunction run inside it. A frame
  // locator offers neither.
  const preview = await element?.contentFrame()
  if (!preview) throw new Error('The preview shows no page.')
  // Nothing that the page in it does takes the keys from the editor.
  await typeAnew(field(page, 'Nombre de la aplicación'), 'Marea TV')
  // Only the name has been typed so far, so the colour must still be the saved one.
  await expect.poll(() => readLook(preview)).toEqual(['Marea TV', saved[1]])
  // This mark lives in the window of the current document and would vanish with a reload. Finding
  // it again after the colour has changed proves that the preview took the change without loading
  // anew.
  await preview.evaluate(() => Object.assign(window, {isSamePage: true}))
  await typeAnew(field(page, 'Color principal de la app'), '#7a1fa2')
  await expect.poll(() => readLook(preview)).toEqual(['Marea TV', '#7a1fa2'])
  expect(await preview.evaluate(() => 'isSamePage' in window)).toBe(true)
  await expect(field(page, 'Nombre de la aplicación')).toHaveValue('Marea TV')

  // Its sections are nothing that the panel's back button would have to close.
  const entries = await page.evaluate(() => history.length)
  await preview.getByRole('banner').getByRole('button', {name: /^TV/}).click()
  // Waits until the section is open. Counting the history entries earlier could miss one that the
  // change adds.
  await expect(preview.locator('[aria-current=page]')).toHaveText(/^TV/)
  // A frame shares its history with the page around it, so an entry added inside the preview would
  // raise the panel's count too.
  expect(await page.evaluate(() => history.length)).toBe(entries)

  await preview.evaluate(() => location.reload())
  // Until the mark is gone the old document may still answer, and the poll below would pass
  // without testing the reload.
  await preview.waitForFunction(() => !('isSamePage' in window))
  await expect.poll(() => readLook(preview)).toEqual(['Marea TV', '#7a1fa2'])
  // The other tab has the same origin and therefore the same localStorage, where the drafts lie.
  // It must show the saved look both as it stands and after a reload.
  expect(await readLook(viewer)).toEqual(saved)
  await reload(viewer)
  await expect.poll(() => readLook(viewer)).toEqual(saved)

  await button(page, 'Restablecer cambios').click()
  await page.getByRole('alertdialog').getByRole('button', {name: 'Restablecer'}).click()
  await expect.poll(() => readLook(preview)).toEqual(saved)
  // Everything so far went through the draft alone; nothing may have been sent to be saved.
  expect(await backend.calls('guardarTemaEmpresa')).toEqual([])

  await button(page, 'Eliminar personalización').first().click()
  await page.getByRole('alertdialog').getByRole('button', {name: 'Borrar'}).click()
  await acceptAnswer(page, 'La vista previa muestra el tema por defecto')
  await expect.poll(async () => (await readLook(preview))[1]).toBe('#000000')

  const countDrafts = () =>
    page.evaluate(() => Object.keys(localStorage).filter(key => key.startsWith('tovix_theme_draft_')).length)
  // Checked first, because a count of 0 after the switch to Reproductor would otherwise prove
  // nothing.
  expect(await countDrafts()).toBeGreaterThan(0)
  await page.getByRole('radio', {name: 'Reproductor'}).click()
  await expect.poll(countDrafts).toBe(0)
})

/**
 * One row of the table below: what is changed on a page of editors, and how the change shows
 * before and after it is saved.
 */
type Editors = {
  company: string
  /** The page of the editors, as the sidebar names it. */
  entry: string
  /**
   * Each is clicked once and must afterwards be the opposite of what it was. A radio listed here
   * must therefore not be the chosen one at the start, since clicking a chosen radio changes
   * nothing.
   */
  switched?: {role: 'radio' | 'switch'; name: string}[]
  /** Of two fields with one name, the second has a 1 behind its text. */
  typed: [name: string, text: string, nth?: number][]
  /** Said in the preview before anything is saved. */
  previewed?: string
  /** What the editors themselves draw of it. */
  isDrawn?: (page: Page) => Promise<void>
  /**
   * Gets a new tab that has not opened anything yet, so it can set the window size, the clock,
   * routes or scripts before its first visit.
   */
  isSeen: (viewer: Page) => Promise<void>
}

/**
 * Passes when the part lies inside the frame on all four sides. With a frame from x 100 and 300
 * wide, a part from x 120 and 290 wide ends at 410, past 400, and counts as 'beyond'. A part
 * without a box gives 'missing', so a failure tells the two apart.
 */
async function expectWithin(part: Locator, frame: Locator) {
  await frame.scrollIntoViewIfNeeded()
  const read = async () => {
    const [inner, outer] = [await part.boundingBox(), await frame.boundingBox()]
    if (!inner || !outer) return 'missing'
    const isWithin =
      inner.x >= outer.x &&
      inner.y >= outer.y &&
      inner.x + inner.width <= outer.x + outer.width &&
      inner.y + inner.height <= outer.y + outer.height
    return isWithin ? 'within' : 'beyond'
  }
  await expect.poll(read).toBe('within')
}

/** The colour in which the page once wrote this text, however short it stood. */
async function watchFor(viewer: Page, text: string) {
  // Must be called before the visit, as the script runs at the start of documents loaded
  // afterwards. The text is handed over as an argument because the function runs in the page and
  // can't reach variables out here.
  await viewer.addInitScript(wanted => {
    const look = () => {
      const found = [...document.querySelectorAll('div')].find(({textContent}) => textContent === wanted)
      // The colour is kept on the window, so it can still be read when the text itself has gone.
      if (found) Object.assign(window, {watchedColor: getComputedStyle(found).color})
    }
    // Looks again whenever nodes come or go anywhere in the document.
    new MutationObserver(look).observe(document, {childList: true, subtree: true})
  }, text)
  return () => viewer.evaluate(() => Reflect.get(window, 'watchedColor'))
}

const editors: Editors[] = [
  {
    company: 'brumal',
    entry: 'App y bienvenida',
    switched: [
      {role: 'radio', name: 'Menú lateral izquierda'},
      {role: 'switch', name: 'Mostrar la hora'},
    ],
    typed: [
      ['Color de la barra de navegación', '#102030'],
      ['Color de fondo de la pantalla', '#0a1a0a'],
      ['Frase bajo el titular de la pantalla de inicio', 'La tele del puerto'],
      ['Texto personalizado en lugar de la fecha', 'Siempre en directo'],
      ['Color del módulo (pestaña activa)', '#2e7d32'],
      ['Fondo botón Play', '#a04000'],
      ['Titular en la pantalla de inicio (mensaje de bienvenida)', 'Hola, vecinos'],
      ['Texto de carga', ''],
      ['Tamaño del logo (px, 0 = automático en la app)', '200'],
      ['Segundos antes de reintentar el stream', '7'],
      ['Color del texto', '#00ffcc'],
    ],
    // The emptied 'Texto de carga' must give way to 'Preparando tu experiencia…'. All three texts
    // have to fit into the picture, with the logo's size set to 200.
    isDrawn: async page => {
      const splash = page.getByRole('img', {name: 'Vista previa del arranque'})
      await expectWithin(splash.getByText('Brumal TV'), splash)
      await expectWithin(splash.getByText('Hola, vecinos'), splash)
      await expectWithin(splash.getByText('Preparando tu experiencia…'), splash)
    },
    isSeen: async viewer => {
      // Set up before the visit, because the welcome may be gone by the time an ordinary
      // expectation looks for it.
      const readWelcomeColor = await watchFor(viewer, 'Hola, vecinos')
      await visit(viewer, '/brumal')
      // The typed #00ffcc is 0, 255, 204 in decimal. The pattern stops there, so any opacity will
      // do.
      await expect.poll(readWelcomeColor).toMatch(/^rgba?\(0, 255, 204/)
      const bar = viewer.getByRole('navigation')
      await expect(bar).toHaveCSS('background-color', 'rgb(16, 32, 48)')
      await expect(bar).toContainText('La tele del puerto')
      await expect(bar).toContainText('Siempre en directo')
      // The switch for the time was clicked in the editors, so nothing like 12:34 may be left in
      // the bar.
      await expect(bar).not.toContainText(/\d\d:\d\d/)
      await expect(viewer.locator('html')).toHaveCSS('background-color', 'rgb(10, 26, 10)')

      const live = button(viewer, 'TV en vivo')
      await live.click()
      // The module colour #2e7d32 is 46, 125, 50, drawn here at an opacity of 0.18.
      await expect(live).toHaveCSS('background-color', 'rgba(46, 125, 50, 0.18)')
      // The channel is cut off before it is opened, so that playing fails and the countdown to the
      // next try appears.
      await viewer.route('**/tv/canal-002.m3u8*', route => route.abort())
      await expectHomeLeft(viewer)
      await button(viewer, 'Canal 2').first().click()
      // The countdown starts from the 7 seconds typed in the editors and may have run down a
      // little before it is read.
      await expect(viewer.getByText(/Reintento automático en [1-7]s/)).toBeVisible()
      const play = button(viewer, 'Reproducir o pausar')
      await expect(play).toHaveCSS('background-color', 'rgb(160, 64, 0)')
    },
  },
  {
    company: 'nubera',
    entry: 'Login usuarios',
    typed: [
      ['Título', 'Pase adelante'],
      ['Botón', 'Abrir'],
      ['Botón', '#2e7d32', 1],
      ['Placeholder contraseña', 'Su clave'],
      ['Contenido de ayuda', 'Llame al 555'],
    ],
    previewed: 'Pase adelante',
    isDrawn: async page => {
      // A single word of 267 characters with no space to break at, which would run out of its box
      // if the editor didn't wrap or clip it.
      const address = `https://nubera.example/${'logo'.repeat(60)}.png`
      const logo = field(page, 'URL logo login')
      await logo.fill(address)
      const shown = page.getByText(address)
      await expectWithin(shown, shown.locator('..'))
      // Emptied again so that the made-up logo isn't saved with the rest.
      await logo.fill('')
    },
    isSeen: async viewer => {
      await viewer.setViewportSize({width: 390, height: 844})
      await visit(viewer, '/nubera')
      await expect(viewer.getByRole('heading', {name: 'Pase adelante'})).toBeVisible()
      await expect(viewer.getByPlaceholder('Su clave')).toBeVisible()
      await expect(button(viewer, 'Abrir')).toHaveCSS('background-color', 'rgb(46, 125, 50)')
      await button(viewer, 'Ayuda').click()
      await expect(viewer.getByText('Llame al 555')).toBeVisible()
    },
  },
  {
    company: 'cercana',
    entry: 'Pantallas de acceso',
    typed: [
      ['Título', 'Se fue la señal'],
      ['Título', 'Solo en casa', 1],
    ],
    previewed: 'Se fue la señal',
    isSeen: async viewer => {
      // Installed before the visit, so that the timers the page sets are under the test's control.
      await viewer.clock.install()
      await visit(viewer, '/cercana')
      await expect(viewer.getByRole('heading', {name: 'Solo en casa'})).toBeVisible()
      // Blocked only after the first screen has been seen, since that one needs a working
      // connection. Then 30 seconds of the page's time pass at once and the screen for a lost
      // signal must appear.
      await viewer.route(/\/(health|generate_204)$/, route => route.abort())
      await viewer.clock.runFor(30_000)
      await expect(viewer.getByRole('heading', {name: 'Se fue la señal'})).toBeVisible()
    },
  },
]

for (const {company, entry, switched = [], typed, previewed, isDrawn, isSeen} of editors) {
  test(`viewers of ${company} see what was changed under “${entry}”`, async ({page}) => {
    // The panel starts twice, then the client.
    test.slow()
    await page.setViewportSize({width: 1440, height: 900})
    await signIn(page, company)
    const openEditors = async () => {
      await button(page, entry).click()
      // Matches the sections that are still closed. A click opens the first, which then drops out
      // of the match, so the loop moves on to the next and ends when none is left.
      const closed = page.getByRole('button', {expanded: false}).filter({hasText: '+'})
      while (await closed.count()) await closed.first().click()
    }
    const readSwitched = () =>
      Promise.all(switched.map(({role, name}) => page.getByRole(role, {name}).isChecked()))

    await openEditors()
    const before = await readSwitched()
    for (const {role, name} of switched) await page.getByRole(role, {name}).click()
    // Done again after the switches, so that a section which is closed by now is open before its
    // fields are filled.
    await openEditors()
    for (const [name, text, nth = 0] of typed) await field(page, name).nth(nth).fill(text)
    if (previewed) await expect(page.getByRole('region', {name: 'Vista previa'})).toContainText(previewed)
    await isDrawn?.(page)
    await save(page, 'Guardado')

    await reload(page)
    await openPersonalization(page)
    await openEditors()
    for (const [name, text, nth = 0] of typed) await expect(field(page, name).nth(nth)).toHaveValue(text)
    // For example, [false, true] before the clicks must read [true, false] after the reload.
    expect(await readSwitched()).toEqual(before.map(isOn => !isOn))
    await isSeen(await page.context().newPage())
  })
}
