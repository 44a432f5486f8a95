import type {Page} from '@playwright/test'
import {beTelevision, expect, press, test} from './test'

/** The large picture, not the muted preview above the channels. */
const readPicture = (page: Page) =>
  page.evaluate(() => {
    const video = [...document.querySelectorAll('video')].find(
      ({clientWidth, clientHeight}) => clientWidth >= innerWidth * 0.9 && clientHeight >= innerHeight * 0.9,
    )
    return video && !video.paused && video.videoWidth > 0 ? video.currentTime : -1
  })

async function expectPicture(page: Page) {
  await expect.poll(() => readPicture(page)).toBeGreaterThanOrEqual(0)
  const second = await readPicture(page)
  await expect.poll(() => readPicture(page)).toBeGreaterThan(second)
}

const tab = (page: Page, name: string) => page.getByRole('banner').getByRole('button', {name, exact: true})
const channel = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).first()
const openHome = async (page: Page, path = '/') => {
  await page.goto(path)
  await expect(page.getByRole('banner')).toBeVisible()
  // The welcome lies over the home at first; it alone tells the version in this corner.
  await expect(page.getByText('v4.0.1')).toHaveCount(1)
}

test.describe('on a phone', () => {
  test.use({viewport: {width: 390, height: 844}, hasTouch: true, isMobile: true})

  test('two presses lead from the start to a channel', async ({page}) => {
    await openHome(page)
    await tab(page, 'TV').tap()
    await channel(page, 'Canal 2').tap()
    await expectPicture(page)
  })
})

test('the browser’s back button leaves the channel, then the section, then the page', async ({page}) => {
  await page.goto('about:blank')
  await openHome(page)
  await tab(page, 'TV en vivo').click()
  await channel(page, 'Canal 2').click()
  await expectPicture(page)

  await page.goBack()
  await expect(channel(page, 'Canal 2')).toBeVisible()
  await expect.poll(() => readPicture(page)).toBe(-1)
  await page.goBack()
  await expect(page.getByRole('heading', {name: 'Bienvenido a Brumal TV'})).toBeVisible()
  await page.goBack()
  expect(page.url()).toBe('about:blank')
})

test('Escape goes the same way, and leaves nothing behind for the back button', async ({page}) => {
  await page.goto('about:blank')
  await openHome(page)
  await tab(page, 'TV en vivo').click()
  await channel(page, 'Canal 2').click()
  await expectPicture(page)
  await press(page, 'Escape')
  await expect(channel(page, 'Canal 2')).toBeVisible()
  await press(page, 'Escape')
  await expect(page.getByRole('heading', {name: 'Bienvenido a Brumal TV'})).toBeVisible()
  await page.goBack()
  expect(page.url()).toBe('about:blank')
})

test('three keys of a remote bring a channel up, and it asks before it leaves the app', async ({page}) => {
  await beTelevision(page)
  await openHome(page)
  await expect(tab(page, 'Inicio')).toBeFocused()
  await press(page, 'ArrowDown', 'Enter')
  await expect(channel(page, 'Canal 1')).toBeFocused()
  await press(page, 'Enter')
  await expectPicture(page)

  await press(page, 'Escape')
  await expect(channel(page, 'Canal 1')).toBeVisible()
  await press(page, 'Escape')
  await expect(tab(page, 'Inicio')).toBeFocused()
  await press(page, 'Escape')
  const question = page.getByRole('alertdialog', {name: 'Salir de la aplicación'})
  await expect(question).toBeVisible()
  await press(page, 'Escape')
  await expect(question).toHaveCount(0)
  await expect(tab(page, 'Inicio')).toBeVisible()
})

test('the preview of a company’s look passes its login, but plays nothing', async ({page, backend}) => {
  await openHome(page, '/nubera?tovix_preview=1')
  await tab(page, 'TV en vivo').click()
  await page
    .getByRole('button', {name: /^Canal|^Nubera/})
    .first()
    .click()
  await page.waitForTimeout(2000)
  expect(
    await page.evaluate(() => [...document.querySelectorAll('video')].filter(video => video.src).length),
  ).toBe(0)
  expect(await backend.calls('/live')).toEqual([])
  expect(await backend.calls('/tv')).toEqual([])
})

test('a company with a login shows nothing of its home before it', async ({page}) => {
  await page.goto('/nubera')
  await expect(page.getByRole('heading', {name: 'Acceso con usuario'})).toBeVisible()
  await expect(tab(page, 'TV en vivo')).toHaveCount(0)
})
