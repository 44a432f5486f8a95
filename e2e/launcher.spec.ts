/*
 * Plays through the home's journeys: finding something by search, going on with what was left
 * unfinished, walking the page with a remote and signing out. Films and episodes are left half
 * seen through the player first, since the home builds its hero from them, and the page is opened
 * anew afterwards. The tests then follow a title from the home into the player and back, and check
 * the minute, the history's steps or the focus on the way. Locators such as `question` are looked
 * up afresh at each use, so one constant serves a dialog that opens several times.
 */
import type {Locator, Page} from '@playwright/test'
import {
  beTelevision,
  expect,
  expectHome,
  expectPlaying,
  leaveHalfSeen,
  press,
  pressRested,
  readPicture,
  showControls,
  test,
  visit,
} from './test'

// The home's first page, its menu and the search in everything.

const dots = (page: Page) => page.getByRole('button', {name: /^Destacado \d/})
const playButton = (page: Page) => page.getByRole('button', {name: 'Reproducir'})

test('the search finds everything: a series once, a station that plays itself', async ({page}) => {
  await visit(page, '/brumal')
  await page.getByRole('button', {name: 'Buscar en toda la app'}).click()
  await expect(page.getByText('Sin historial todavía')).toBeVisible()
  await page.getByRole('textbox', {name: 'Buscar en toda la app'}).fill('marea')
  await expect(page.getByRole('button', {name: /^Serie: /}).first()).toBeVisible()
  // Reading all texts doesn't wait for anything, which is why the first result is awaited before.
  // If a series came twice, the set would be smaller than the list.
  const series = await page.getByRole('button', {name: /^Serie: /}).allInnerTexts()
  expect(new Set(series).size).toBe(series.length)

  // The cross leads back into the field.
  await page.getByRole('button', {name: 'Limpiar'}).click()
  await expect(page.getByText('Sin historial todavía')).toBeVisible()
  await page.keyboard.type('onda 2')
  await page.getByRole('button', {name: 'Radio: Onda 2', exact: true}).click()
  await expect(page.getByText('Onda 2', {exact: true}).first()).toBeVisible()
  await expect(page.getByRole('button', {name: 'Buscar en toda la app'})).toHaveCount(0)

  // What led to the station is gone: the keyboard goes on among the others, not in the bar.
  await press(page, 'Escape')
  await expect(page.getByRole('banner')).toBeVisible()
  // Exactly one focused element may exist, and it must lie outside the banner. A focus that fell
  // back to the document's body would make the count 1 as well, so the banner's exclusion is what
  // decides.
  await expect(page.locator(':focus:not([role=banner] *)')).toHaveCount(1)
})

test('an unfinished film leads the home; there as in the search it asks, and goes on at its minute', async ({
  page,
  backend,
}) => {
  // Playing a film twice in one test takes time, so the limit is tripled.
  test.slow()
  await leaveHalfSeen(page, backend, 'Tierra quemada')
  await visit(page, '/brumal')
  await expect(page.getByRole('heading', {name: 'Tierra quemada', exact: true})).toBeVisible()
  const question = page.getByRole('alertdialog', {name: '¿Continuamos?'})
  // Answers the question, waits for a moving picture and reads its second. A film that began anew
  // would stand near 0, far below 299.
  const goOn = async () => {
    await question.getByRole('button', {name: 'Continuar', exact: true}).click()
    await expectPlaying(page)
    expect((await readPicture(page))?.second).toBeGreaterThan(299)
  }
  await expect(page.getByText('Continuar viendo', {exact: true})).toBeVisible()
  await playButton(page).click()
  await goOn()

  // Two steps lead back to the home: the film and the section it plays in have an entry each.
  await page.goBack()
  await page.goBack()
  await page.getByRole('button', {name: 'Buscar en toda la app'}).click()
  await page.getByRole('textbox', {name: 'Buscar en toda la app'}).fill('tierra quem')
  await page.getByRole('button', {name: 'Película: Tierra quemada', exact: true}).click()
  await goOn()
})

test('an unfinished episode leads from the home to the others of its series', async ({page, backend}) => {
  await leaveHalfSeen(page, backend, 'Puerto Gris S01E02', 'series')
  await visit(page, '/brumal')
  await expect(page.getByRole('heading', {name: 'Puerto Gris S01E02', exact: true})).toBeVisible()
  await playButton(page).click()
  await expectPlaying(page)
  await showControls(page)
  await page.getByRole('button', {name: 'Capítulos'}).click()
  await page.getByRole('button', {name: 'Episodio 3, Temporada 1'}).click()
  await expect(page.getByText('Puerto Gris S01E03')).toBeVisible()
  await expectPlaying(page)
  // Going back opens the way in reverse: the list of episodes, the section of series, then the
  // home. The order of the names is part of the check.
  for (const place of ['Episodio 3, Temporada 1', 'Buscar serie', 'Buscar en toda la app']) {
    await page.goBack()
    await expect(page.getByRole('button', {name: place})).toBeVisible()
  }
})

test('two tabs keep each other’s half-seen films', async ({page, context}) => {
  test.slow()
  // Pages of one context share the browser's storage, as two tabs of one viewer do.
  const other = await context.newPage()
  // A page that opens while a film runs elsewhere would go on with that one.
  for (const tab of [page, other]) {
    await tab.bringToFront()
    await visit(tab, '/brumal')
    await expectHome(tab)
  }
  // Each tab plays a different film while the other one stays open, already started, without a
  // reload in between.
  for (const [tab, film] of [
    [page, 'Bajo cero'],
    [other, 'Tierra quemada'],
  ] as const) {
    await tab.bringToFront()
    await tab.getByRole('button', {name: 'Buscar en toda la app'}).click()
    await tab.getByRole('textbox', {name: 'Buscar en toda la app'}).pressSequentially(film)
    await tab.getByRole('button', {name: `Película: ${film}`, exact: true}).click()
    await expectPlaying(tab)
    // The arrows move the film forward. The second has to pass 30 before the film counts here as
    // begun.
    await press(tab, 'ArrowRight', 'ArrowRight')
    await expect.poll(async () => (await readPicture(tab))?.second).toBeGreaterThan(30)
  }
  // The one that began first is left last. A film that still ran would open by itself at the next start.
  for (const tab of [other, page]) {
    await tab.bringToFront()
    await tab.goBack()
    // Leaving is finished when no picture can be read any more. Only then does the tab go to
    // another page.
    await expect.poll(() => readPicture(tab)).toBeNull()
    await visit(tab, 'about:blank')
  }
  await visit(page, '/brumal')
  // One dot for each film. If the tab that wrote last had kept just its own, there would be fewer.
  await expect(dots(page)).toHaveCount(2)
})

test('the hero moves under the hand and keeps its place while a section is open; one press leads into it', async ({
  page,
}) => {
  await visit(page, '/brumal')
  // The fourth dot is far enough from the start that a hero that began again at its first title
  // would be noticed.
  await dots(page).nth(3).click()
  const title = await page.getByRole('heading', {level: undefined}).nth(1).innerText()
  await page.getByRole('button', {name: 'Películas', exact: true}).first().click()
  await expect(page.getByRole('button', {name: 'Buscar película'})).toBeVisible()
  await page.getByRole('button', {name: 'Inicio', exact: true}).click()
  await expect(page.getByRole('heading', {name: title, exact: true}).first()).toBeVisible()
})

test('a remote that comes back up sees the whole hero; one that leaves a film has a place in its section', async ({
  page,
}) => {
  await beTelevision(page)
  await visit(page, '/brumal')
  await expectHome(page)
  await expect(page.getByRole('button', {name: 'Inicio', exact: true})).toBeFocused()
  // The play button's height in the window stands for the scroll position: if the hero were cut
  // off after the way back, the value would differ.
  const findPlayButton = async () => (await playButton(page).boundingBox())?.y
  const place = await findPlayButton()
  const channel = page.getByRole('button', {name: 'Canal 1', exact: true})
  const film = page.getByRole('button', {name: 'La marea (2019)', exact: true})
  const series = page.getByRole('button', {name: 'Puerto Gris', exact: true})
  await expect(film).toBeVisible()
  // One key press for each place, with the focus checked after each. A rail that is skipped fails
  // at once, at its own name.
  const walk = async (key: string, ...way: Locator[]) => {
    for (const next of way) {
      await press(page, key)
      await expect(next).toBeFocused()
    }
  }
  await walk('ArrowDown', playButton(page), channel, film, series)
  // No control lies under the last rail, but the version can be read there.
  await press(page, 'ArrowDown')
  await expect(page.getByText('v4.0.1')).toBeInViewport({ratio: 1})
  // The press before found nothing below, so the focus is still on the series. The first step up
  // therefore leads to the film.
  await walk('ArrowUp', film, channel, playButton(page))
  await expect.poll(findPlayButton).toBe(place)

  await page.getByRole('button', {name: 'Tú, nadie más', exact: true}).focus()
  await pressRested(page)
  await expectPlaying(page)
  await press(page, 'Escape')
  // The hero or the first card, whichever is there first.
  await expect(page.locator(':focus')).toHaveAccessibleName(/^(Reproducir|La marea \(2019\))$/)
})

test('signing out asks first', async ({page, backend}) => {
  await visit(page, '/nubera')
  await page.getByLabel('Usuario', {exact: true}).fill('ana')
  await page.getByLabel('Contraseña', {exact: true}).fill('demo1234')
  await page.keyboard.press('Enter')
  await page
    .getByRole('button', {name: /Sala|Salón|Cuarto/})
    .first()
    .click()
  await page.getByRole('button', {name: /^Menú/}).click()
  await page.getByRole('button', {name: 'Cerrar sesión TV'}).click()
  const question = page.getByRole('alertdialog', {name: 'Cerrar sesión'})
  await question.getByRole('button', {name: 'Cancelar'}).click()
  await expect(playButton(page)).toBeVisible()
  await page.getByRole('button', {name: /^Menú/}).click()
  // The menu must be open before the window changes, or the narrow layout would be tested without
  // it.
  await expect(page.getByRole('menu')).toBeVisible()
  // As a phone that is turned: the menu goes with its button.
  await page.setViewportSize({width: 390, height: 844})
  await page.getByRole('button', {name: 'Cerrar sesión TV'}).click()
  // The dialog's button has the same name as the one that opened it, so it is looked for inside
  // the dialog.
  await question.getByRole('button', {name: 'Cerrar sesión TV'}).click()
  await expect(page.getByLabel('Contraseña', {exact: true})).toBeVisible()
  // The cancelled attempt must not have reached the backend: two openings of the question, one
  // call.
  expect(await backend.calls('logoutTvScreenSession')).toHaveLength(1)
})

test("a viewer's own instance without a list is led to add one", async ({page, backend}) => {
  // The same server under another host name. The app sees a different host and takes it for an
  // instance of the viewer's own.
  await visit(page, backend.origin.replace('localhost', '127.0.0.1'))
  await page.getByRole('button', {name: 'Agregar lista M3U'}).click()
  await expect(page.getByRole('heading', {name: 'Ajustes'})).toBeVisible()
})
