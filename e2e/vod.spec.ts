import type {Locator, Page} from '@playwright/test'
import {
  beTelevision,
  expect,
  expectHome,
  expectHomeLeft,
  expectPlaying,
  holdRequests,
  leaveHalfSeen,
  letRest,
  press,
  pressRested,
  readPicture,
  test,
  visit,
} from './test'

// Films and series from the section's rails to the player and back.

/** Its port is the one that the build was made for. */
const metadata = 'http://localhost:*/{3,t/p}/**'

test.beforeEach(async ({page, backend}) => {
  // Whole journeys, with a player in the middle.
  test.slow()
  // This worker's own backend answers as well.
  await page.route(metadata, route => {
    const url = route.request().url()
    return route.continue({url: url.replace(/^http:\/\/localhost:\d+/, backend.origin)})
  })
})

/** The page that lies on top: a genre, or a title. */
const onTop = (page: Page) => page.getByRole('dialog')
const button = (place: Page | Locator, name: string | RegExp) =>
  place.getByRole('button', {name, exact: true})
const title = (page: Page, name: string) => onTop(page).getByRole('heading', {name, exact: true})

async function openSection(page: Page, name: 'Películas' | 'Series') {
  await visit(page, '/brumal')
  await button(page.getByRole('banner'), name).click()
  await expectHomeLeft(page)
}

for (const [device, options] of [
  ['phone', {viewport: {width: 390, height: 844}, hasTouch: true, isMobile: true}],
  ['desktop', {viewport: {width: 1280, height: 720}}],
] as const) {
  test.describe(`on a ${device}`, () => {
    test.use(options)

    test('a film found on a genre’s second page leads to another one, to the player and back to that page', async ({
      page,
    }) => {
      await openSection(page, 'Películas')
      await button(page, 'Acción').click()
      await button(onTop(page), 'Página siguiente').click()
      await button(onTop(page), 'Tierra quemada').click()
      await expect(title(page, 'Tierra quemada')).toBeVisible()

      await button(onTop(page), 'Más títulos').click()
      await button(onTop(page), 'Bajo cero').click()
      await expect(title(page, 'Bajo cero')).toBeVisible()
      await button(onTop(page), 'Reproducir').click()
      await expectPlaying(page)

      await page.goBack()
      await expect(title(page, 'Bajo cero')).toBeVisible()
      await page.goBack()
      await expect(onTop(page).getByText('25–30 de 30')).toBeVisible()
      await page.goBack()
      await expect(button(page, 'Buscar película')).toBeVisible()
      await expect(onTop(page)).toHaveCount(0)
    })
  })
}

test('the remote goes the same way, and stands each time where it left', async ({page}) => {
  await beTelevision(page)
  await visit(page, '/brumal')
  await expectHome(page)
  await expect(button(page.getByRole('banner'), 'Inicio')).toBeFocused()
  await press(page, 'ArrowRight')
  await pressRested(page)
  await expectHomeLeft(page)
  const genre = button(page, 'Acción')
  await expect(genre).toBeVisible()
  await goTo(page, 'ArrowDown', button(page, 'Todas'))
  await press(page, 'ArrowRight')
  await pressRested(page)

  await expect(button(onTop(page), 'Bajo cero')).toBeFocused()
  const longTitle = onTop(page).getByText('Los siete del muelle', {exact: true})
  expect(await longTitle.evaluate(text => text.scrollWidth - text.clientWidth)).toBe(0)
  await goTo(page, 'ArrowDown', button(onTop(page), 'Página siguiente'))
  await pressRested(page)
  await expect(button(onTop(page), 'Página anterior')).toBeFocused()
  await press(page, 'ArrowUp')
  const film = button(onTop(page), 'Tierra quemada')
  await goTo(page, 'ArrowLeft', film)
  await pressRested(page)

  await expect(title(page, 'Tierra quemada')).toBeVisible()
  await expect(button(onTop(page), 'Reproducir')).toBeFocused()
  await pressRested(page)
  await expectPlaying(page)
  await press(page, 'Escape')
  await expect(button(onTop(page), 'Reproducir')).toBeFocused()
  await press(page, 'Escape')
  await expect(film).toBeFocused()
  await press(page, 'Escape')
  await expect(genre).toBeFocused()
})

test('on a television, the next episode stands under the one that was left', async ({page}) => {
  await beTelevision(page)
  await openSection(page, 'Series')
  await button(page, 'Todas').focus()
  await pressRested(page)
  await expect(button(onTop(page), 'Barrio Alto')).toBeFocused()
  await press(page, 'ArrowUp')
  await pressRested(page)
  await expect(onTop(page).getByRole('textbox')).toBeFocused()
  await page.keyboard.type('alt')
  await expect(button(onTop(page), 'Línea Norte')).toHaveCount(0)
  // Where nothing is found the next key still reaches the field.
  await page.keyboard.type('x')
  await expect(onTop(page).getByText('No hay títulos que coincidan con “altx”.')).toBeVisible()
  await letRest(page)
  await press(page, 'Backspace')
  await expect(onTop(page).getByRole('textbox')).toHaveValue('alt')
  await expect(button(onTop(page), 'Barrio Alto')).toBeVisible()
  // However wide the field is.
  await press(page, 'ArrowDown')
  await expect(button(onTop(page), 'Barrio Alto')).toBeFocused()
  await press(page, 'ArrowUp')
  await expect(onTop(page).getByRole('textbox')).toBeFocused()
  await press(page, 'ArrowRight')
  await pressRested(page)
  // An emptied search goes on in its field.
  await expect(button(onTop(page), 'Línea Norte')).toBeVisible()
  await page.keyboard.type('norte')
  await expect(button(onTop(page), 'Barrio Alto')).toHaveCount(0)
  await button(onTop(page), 'Línea Norte').focus()
  await pressRested(page)
  await expect(button(onTop(page), 'Reproducir')).toBeFocused()
  await pressRested(page)
  await expectPlaying(page)
  await expect(page.getByText('Línea Norte 1x01')).toBeVisible()

  await button(page, 'Capítulos').focus()
  await pressRested(page)
  await expect(button(onTop(page), 'Episodio 1, Temporada 1')).toBeFocused()
  await press(page, 'ArrowDown')
  await pressRested(page)
  await expect(page.getByText('Línea Norte 1x02')).toBeVisible()
  await expectPlaying(page)
  await expect(button(page, 'Reproducir o pausar')).toBeFocused()
  await press(page, 'Escape')
  await expect(button(onTop(page), 'Episodio 2, Temporada 1')).toBeFocused()

  const season = button(onTop(page), 'Temporada 10')
  await season.focus()
  await pressRested(page)
  // The ring is as white as the chosen season.
  const findGap = (chip: Element) => {
    const left = (part: Element) => part.getBoundingClientRect().left
    return left(chip.children[0]) - left(chip) - Number.parseFloat(getComputedStyle(chip).borderLeftWidth)
  }
  expect(await season.evaluate(findGap)).toBeGreaterThan(2)
  await button(onTop(page), 'Episodio 1, Temporada 10').focus()
  await pressRested(page)
  await expectPlaying(page)
  await press(page, 'Escape')
  await expect(button(onTop(page), 'Episodio 1, Temporada 10')).toBeFocused()
})

test('a half-seen film asks, goes on at its minute, and leaves the viewer in its genre', async ({
  page,
  backend,
}) => {
  await leaveHalfSeen(page, backend, 'Tierra quemada')
  await openSection(page, 'Películas')
  await button(page, 'Acción').click()
  await button(onTop(page), 'Página siguiente').click()
  await button(onTop(page), 'Tierra quemada').click()
  await button(onTop(page), 'Reproducir').click()
  const question = page.getByRole('alertdialog', {name: '¿Continuamos?'})
  await expect(question).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(question).toHaveCount(0)
  await expect(title(page, 'Tierra quemada')).toBeVisible()

  await button(onTop(page), 'Reproducir').click()
  await expect(button(question, 'Continuar')).toBeFocused()
  await pressRested(page)
  await expectPlaying(page)
  expect((await readPicture(page))?.second).toBeGreaterThan(299)
  await page.goBack()
  await expect(onTop(page).getByText('25–30 de 30')).toBeVisible()
})

test('a film that comes back by the browser’s way back goes on where it was', async ({openWithout}) => {
  const page = await openWithout('--disable-back-forward-cache')
  await openSection(page, 'Películas')
  await button(page, 'Acción').click()
  await button(onTop(page), 'Bajo cero').click()
  await expect(title(page, 'Bajo cero')).toBeVisible()
  await letRest(page)
  await button(onTop(page), 'Reproducir').click()
  await expectPlaying(page)
  await page.keyboard.press('ArrowRight')
  await expect.poll(async () => (await readPicture(page))?.second).toBeGreaterThan(15)
  await page.evaluate(() => Object.assign(window, {wasHere: true}))
  await visit(page, '/art/La marea-poster.png')
  await page.goBack({waitUntil: 'commit'})
  expect(await page.evaluate(() => 'wasHere' in window)).toBe(true)
  await expectPlaying(page)
  expect((await readPicture(page))?.second).toBeGreaterThan(15)
})

test('a remote that has seen a film to its end goes on in its section, and begins the next one at play', async ({
  page,
  backend,
}) => {
  await beTelevision(page)
  await leaveHalfSeen(page, backend, 'Tierra quemada')
  await openSection(page, 'Películas')
  const halfSeen = button(page, 'Tierra quemada')
  await halfSeen.focus()
  await pressRested(page)
  await pressRested(page)
  await expectPlaying(page)
  await goTo(page, 'ArrowRight', button(page, 'Avanzar 15 segundos'))
  await page.evaluate(() => {
    for (const video of document.querySelectorAll('video')) video.currentTime = 590
  })
  await expect.poll(async () => (await readPicture(page))?.second).toBeGreaterThan(591)
  await press(page, 'Escape')
  await expect(halfSeen).toHaveCount(0)
  await expect(page.locator(':focus')).toBeInViewport({ratio: 1})
  await expect(page.getByRole('banner').locator(':focus')).toHaveCount(0)

  await button(page, 'La marea (2019)').focus()
  await pressRested(page)
  await expect(button(onTop(page), 'Reproducir')).toBeFocused()
  await pressRested(page)
  await expectPlaying(page)
  await expect(button(page, 'Reproducir o pausar')).toBeFocused()
})

test('a series’ longer list that comes late opens nothing, and is there after the first episode', async ({
  page,
}) => {
  const holdList = () => holdRequests(page, '**/graphql', 'companySeriesEpisodes')
  const first = await holdList()
  await openSection(page, 'Series')
  const openSeries = () => button(page, 'Puerto Gris').click()
  const episodes = onTop(page).getByRole('button', {name: /^Episodio \d/})
  await openSeries()
  await expect(episodes).toHaveCount(2)
  await button(onTop(page), 'Cerrar').click()
  await expect(onTop(page)).toHaveCount(0)
  await first.letGo()
  await letRest(page)
  await expect(onTop(page)).toHaveCount(0)

  const second = await holdList()
  await openSeries()
  await expect(episodes).toHaveCount(2)
  await button(onTop(page), 'Reproducir').click()
  await expect(page.getByText('Puerto Gris S01E01')).toBeVisible()
  await expectPlaying(page)
  await second.letGo()
  await letRest(page)
  await expectPlaying(page)
  await page.goBack()
  await expect(episodes).toHaveCount(8)
  await button(onTop(page), 'Temporada 2').click()
  await expect(episodes).toHaveCount(4)
})

test.describe('on a tall phone', () => {
  test.use({viewport: {width: 412, height: 1150}, hasTouch: true, isMobile: true})

  test('a half-seen film that is pressed twice asks where to begin, and doesn’t start over', async ({
    page,
    backend,
  }) => {
    await page.clock.install()
    await leaveHalfSeen(page, backend, 'Tierra quemada')
    await openSection(page, 'Películas')
    const card = button(page, 'Tierra quemada').first()
    await expect(card).toBeVisible()
    const restart = page.getByRole('alertdialog').getByRole('button', {name: 'Desde 0'})
    const isUnder = (x: number, y: number) =>
      restart.evaluate((element, point) => element.contains(document.elementFromPoint(...point)), [
        x,
        y,
      ] as const)
    // Only a clock that waits for the test makes the second press quick on a slow machine too.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 2000))
    const {x, y} = (await card.boundingBox())!
    const place = [x + 84, y + 36] as const
    const ways = {
      finger: () => page.touchscreen.tap(...place),
      mouse: async (clickCount: number) => {
        await page.mouse.move(...place)
        await page.mouse.down({clickCount})
        await page.mouse.up({clickCount})
      },
    }
    for (const press of Object.values(ways)) {
      await press(1)
      await page.clock.runFor(200)
      await expect(restart).toBeVisible()
      expect(await isUnder(...place)).toBe(true)
      await press(2)
      await page.clock.runFor(1000)
      await expect(restart).toBeVisible()
      await page.keyboard.press('Escape')
      await page.clock.runFor(1000)
      await expect(restart).toHaveCount(0)
    }
  })
})

test('a slow metadata service tells nothing of another title, and one that is away takes nothing', async ({
  page,
}) => {
  await openSection(page, 'Películas')
  // The second click marks no word of the page that the first one opened.
  await button(page, 'Acción').dblclick()
  await expect(button(onTop(page), 'Bajo cero')).toBeVisible()
  expect(await page.evaluate(() => String(getSelection()))).toBe('')
  await button(onTop(page), 'Bajo cero').click()
  const credits = onTop(page).getByText(/^Directores: /)
  await expect(credits).toBeVisible()

  const answers = await holdRequests(page, metadata, '/3/')
  await button(onTop(page), 'Más títulos').click()
  await button(onTop(page), 'Cien metros').click()
  await expect(title(page, 'Cien metros')).toBeVisible()
  await expect(onTop(page).getByText('Cargando metadatos...')).toBeVisible()
  await expect(credits).toHaveCount(0)
  await answers.letGo()
  await expect(credits).toBeVisible()
  await expect(title(page, 'Cien metros')).toBeVisible()

  await page.route(metadata, route => route.abort())
  await button(onTop(page), 'Más títulos').click()
  await button(onTop(page), 'Doble fondo').click()
  await expect(title(page, 'Doble fondo')).toBeVisible()
  await expect(onTop(page).getByText('Sinopsis no disponible para este título.')).toBeVisible()
  await button(onTop(page), 'Reproducir').click()
  await expectPlaying(page)
})

test('a film’s cover stays until the metadata service’s has come', async ({page}) => {
  const answers = await holdRequests(page, metadata, '/3/')
  const posters = await holdRequests(page, metadata, '/t/p/')
  await openSection(page, 'Películas')
  const cover = button(page, 'La marea (2019)').locator('img').first()
  await expect(cover).toHaveJSProperty('complete', true)
  await expect(cover).toHaveAttribute('src', /art/)
  await expect(cover).toBeVisible()

  await answers.letGo()
  await expect(cover).toHaveAttribute('src', /\/t\/p\//)
  await expect(cover).toBeVisible()
  await posters.letGo()
})

test.describe('a company without films', () => {
  // From an address that this company lets in.
  test.use({extraHTTPHeaders: {'x-forwarded-for': '203.0.113.7'}})

  test('has no such section, nor do they turn up elsewhere', async ({page}) => {
    await visit(page, '/cercana')
    await expect(button(page.getByRole('banner'), 'Series')).toBeVisible()
    await expect(button(page, 'Películas')).toHaveCount(0)
    await expect(page.getByRole('heading', {name: 'Lo más visto · Películas'})).toHaveCount(0)
  })
})

test('a catalog without films says so, and its search opens nothing', async ({page}) => {
  await page.route('**/graphql', async route => {
    const response = await route.fetch()
    const json = JSON.parse(await response.text(), (member, value) =>
      member === 'channelsCatalog' && Array.isArray(value)
        ? value.filter(({streamType}) => streamType !== 'movie')
        : value,
    )
    await route.fulfill({response, json})
  })
  await openSection(page, 'Películas')
  await expect(page.getByText('No hay peliculas disponibles en el catalogo.')).toBeVisible()
  await button(page, 'Buscar película').click()
  await letRest(page)
  await expect(onTop(page)).toHaveCount(0)
})

/** Presses an arrow until the remote is there. */
async function goTo(page: Page, key: string, target: Locator) {
  await expect(async () => {
    const isThere = () => target.evaluate(element => element === document.activeElement)
    if (await isThere()) return
    await press(page, key)
    expect(await isThere()).toBe(true)
  }).toPass({intervals: [100]})
}
