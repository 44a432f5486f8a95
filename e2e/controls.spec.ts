/*
 * Tries the shared controls in a browser, without the app around them: dialogs, remote keys,
 * search, player buttons and the image field. Each test opens one section of the gallery page, on
 * request as a television, and moves through it with keys or clicks. What counts is mostly where
 * the focus ends up, and otherwise the small texts in which the page notes keys and presses.
 */
import type {BrowserContext, Page} from '@playwright/test'
import {openBundledPage} from '../bench/openBundledPage.mjs'
import {expect, letPass, letRest, press, test} from './test'

// The controls alone, on the page that shows them all.

const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})
const dialog = (page: Page) => page.getByRole('alertdialog')

/**
 * The television flag has to be in the context before the page opens, since an init script doesn't
 * act on pages that have loaded already.
 */
async function openSection(context: BrowserContext, origin: string, section: string, isTv = false) {
  if (isTv) await context.addInitScript(() => localStorage.setItem('tovix_force_tv', '1'))
  return openBundledPage(context, origin, 'e2e/pages/galleryPage.tsx', `?section=${section}`)
}

// Registers the same test twice, as the focus must behave alike with a remote and with a keyboard.
for (const isTv of [false, true]) {
  test(`a dialog keeps the focus and gives it back, ${isTv ? 'on a television' : 'on a desk'}`, async ({
    context,
    backend,
  }) => {
    const page = await openSection(context, backend.origin, 'alerts', isTv)
    await button(page, 'Sobre una ventana').focus()
    // After an arrow the next OK is no echo of this one.
    await press(page, 'Enter', 'ArrowDown')
    // The window takes it itself, once it knows whom to give it back to.
    await expect(button(page, 'Preguntar')).toBeFocused()
    await press(page, 'Enter')
    await expect(button(page, 'Cancelar')).toBeFocused()
    // The dialog has two buttons. Tab goes from "Cancelar" to "Eliminar", round to "Cancelar" and
    // on again, never out to the window behind.
    for (const next of ['Eliminar', 'Cancelar', 'Eliminar']) {
      await press(page, 'Tab')
      await expect(button(page, next)).toBeFocused()
    }

    // Each Escape closes one layer: the first the question, the second the window below it. The
    // focus goes back to the button that opened each.
    await press(page, 'Escape')
    await expect(dialog(page)).toHaveCount(0)
    await expect(button(page, 'Preguntar')).toBeFocused()
    await press(page, 'Escape')
    await expect(button(page, 'Sobre una ventana')).toBeFocused()
  })
}

test('what is typed into a field never steers the app', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'remote', true)
  const keys = page.getByText(/^Teclas:/)
  await page.getByRole('textbox').focus()
  // A letter, a space and digits, which outside a field could be taken for keys of the remote.
  // Backspace then removes just the 2, so "r 1" remains and no key is noted.
  await page.keyboard.type('r 12')
  await press(page, 'Backspace')
  await expect(page.getByRole('textbox')).toHaveValue('r 1')
  await expect(keys).toHaveText('Teclas:')

  // The arrow leaves the field, and now the keys do reach the app.
  await press(page, 'ArrowUp', 'r', ' ', '1')
  await expect(keys).toHaveText('Teclas: playPause digit1')
})

test('a held OK is one press, and two presses are two', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'remote', true)
  await button(page, 'row').focus()
  // Further `down` calls without an `up` are sent as repeats of a held key, so five of them and
  // one release make a single press. The two whole presses below raise the count from 1 to 3.
  for (let repeat = 0; repeat < 5; repeat++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await expect(button(page, 'row')).toHaveText('row 1')
  await press(page, 'Enter', 'Enter')
  await expect(button(page, 'row')).toHaveText('row 3')
})

test('holding Enter on a desk’s button presses it once', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'search')
  await button(page, 'Siguiente').focus()
  for (let repeat = 0; repeat < 5; repeat++) {
    await page.keyboard.down('Enter')
    // Five times 300 ms holds the key for 1.5 seconds. One press leads from 1 to 2; if each repeat
    // counted, the text would say 6 / 7.
    await letPass(page, 300)
  }
  await page.keyboard.up('Enter')
  await expect(page.getByText('2 / 7')).toBeVisible()
})

test('arrows reach every row and stay at its end', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'search', true)
  await page.getByRole('textbox').focus()
  await press(page, 'ArrowDown')
  await expect(button(page, 'Buscar canal')).toBeFocused()
  // Nothing lies further right, so the focus stays instead of jumping to another row.
  await press(page, 'ArrowRight')
  await expect(button(page, 'Buscar canal')).toBeFocused()
  await press(page, 'ArrowDown')
  await expect(button(page, 'Siguiente')).toBeFocused()
})

test('a search keeps its field, and closing it brings the button back', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'search', true)
  await button(page, 'Buscar canal').focus()
  await press(page, 'Enter')
  const field = page.getByPlaceholder('Buscar canal por nombre, categoría o número...')
  await expect(field).toBeFocused()
  await page.keyboard.type('faro')
  await press(page, 'Enter')
  // Leaves time for a late loss of the focus to show.
  await letPass(page, 200)
  await expect(field).toBeFocused()
  // A television's field selects its text when it gets the focus.
  await press(page, 'End', 'ArrowRight')
  await expect(button(page, 'Cerrar búsqueda')).toBeFocused()
  await press(page, 'Enter')
  await expect(button(page, 'Buscar canal')).toBeFocused()
})

test('a click counts soon after OK has opened a text field', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'search', true)
  await button(page, 'Buscar canal').focus()
  await press(page, 'Enter')
  await expect(page.getByPlaceholder('Buscar canal por nombre, categoría o número...')).toBeFocused()
  // Within half a second of its release a press may still be OK's own.
  await letRest(page)
  await button(page, 'Cerrar búsqueda').click()
  await expect(button(page, 'Buscar canal')).toBeVisible()
})

test('hidden controls of a player take no focus, and come back with it', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'player', true)
  await button(page, 'Reproducir').focus()
  await press(page, 'Enter')
  await expect(button(page, 'Pausar')).toBeFocused()
  await press(page, 'ArrowRight')
  await expect(button(page, 'Siguiente')).toBeFocused()
  // Nothing is pressed in between: when the controls hide, the focus passes by itself to the
  // button that shows them.
  await expect(button(page, 'Mostrar controles del reproductor')).toBeFocused()
  // This arrow is spent on bringing the controls back, so the focus returns to "Siguiente" and
  // doesn't move on to "Pausar".
  await press(page, 'ArrowLeft')
  await expect(button(page, 'Siguiente')).toBeFocused()
})

test('a phone photo stored on its side is embedded upright and small', async ({context, backend}) => {
  const page = await openSection(context, backend.origin, 'forms')
  await page.getByRole('menuitem', {name: 'Aspecto'}).click()
  const buffer = await page.evaluate(drawSidewaysPhoto)
  // Waiting starts before the click, or the event could be missed.
  const choosing = page.waitForEvent('filechooser')
  await button(page, 'Cargar imagen').click()
  await (await choosing).setFiles({name: 'foto.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(buffer)})

  const logo = page.getByRole('img', {name: 'Logo'}).locator('img')
  await expect(logo).toHaveAttribute('src', /^data:image\/png/)
  // Turned upright, 1000 by 500 becomes 500 by 1000. Scaled by 0.32 that gives 160 by 320.
  expect(await logo.evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight])).toEqual(
    [160, 320],
  )
})

/** 1000 wide and 500 high, with the note that it must be turned by a quarter. */
async function drawSidewaysPhoto() {
  const canvas = Object.assign(document.createElement('canvas'), {width: 1000, height: 500})
  canvas.getContext('2d')!.fillRect(0, 0, 500, 500)
  const file = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg'))
  const photo = [...new Uint8Array(await file!.arrayBuffer())]
  const turn = [0x12, 0x01, 3, 0, 1, 0, 0, 0, 6, 0, 0, 0]
  const note = [0x45, 0x78, 0x69, 0x66, 0, 0, 0x49, 0x49, 0x2a, 0, 8, 0, 0, 0, 1, 0, ...turn, 0, 0, 0, 0]
  // The note is put in behind the file's first two bytes. Its stated length includes the two bytes
  // of the length itself: 32 + 2 = 34, which fits into the lower one.
  return [...photo.slice(0, 2), 0xff, 0xe1, 0, note.length + 2, ...note, ...photo.slice(2)]
}
