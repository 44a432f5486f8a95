import type {Page} from '@playwright/test'
import {beTelevision, expect, press, test} from './test'

type Window = {
  name: string
  isTv?: boolean
  /** The section's name in the navigation. */
  live: string
  use: Parameters<typeof test.use>[0]
}

const windows: Window[] = [
  {
    name: 'in a phone window',
    live: 'TV',
    use: {viewport: {width: 390, height: 844}, hasTouch: true, isMobile: true},
  },
  {name: 'in a desktop window', live: 'TV en vivo', use: {viewport: {width: 1280, height: 720}}},
  {name: 'as a television', isTv: true, live: 'TV en vivo', use: {}},
]

const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

async function openSection(page: Page, {isTv, live}: Pick<Window, 'isTv' | 'live'>, section = live) {
  if (isTv) await beTelevision(page)
  await page.goto('/')
  await button(page, section).click()
}

/** The large picture moves; the muted preview above the channels doesn't count. */
async function expectPicture(page: Page) {
  const readSecond = () =>
    page.evaluate(() => {
      const videos = [...document.querySelectorAll('video')]
      const large = videos.find(({clientHeight}) => clientHeight >= innerHeight * 0.9)
      return large && !large.paused && large.videoWidth > 0 ? large.currentTime : 0
    })
  await expect.poll(readSecond).toBeGreaterThan(0)
  const second = await readSecond()
  await expect.poll(readSecond).toBeGreaterThan(second)
}

const expectChannel = async (page: Page, number: number, name: string) => {
  await expect(page.getByText(`CH ${number}`, {exact: true})).toBeVisible()
  await expect(page.getByText(name, {exact: true}).last()).toBeVisible()
}

for (const window of windows) {
  test.describe(window.name, () => {
    test.use(window.use)

    test('a step shows the next channel at once, and leaving forgets the steps that wait', async ({
      page,
      backend,
    }) => {
      await openSection(page, window)
      await button(page, 'Canal 2').first().click()
      await expectPicture(page)
      await expectChannel(page, 2, 'Canal 2')

      for (let step = 0; step < 3; step++) await button(page, 'Canal siguiente').click()
      await expectChannel(page, 3, 'Canal 3')
      await button(page, 'Volver').first().click()
      await expect(button(page, 'Canal 2').first()).toBeVisible()
      // Longer than any change of channel waits.
      await page.waitForTimeout(1500)
      await expect(page.getByText(/^CH \d+$/)).toHaveCount(0)
      const opened = (await backend.calls('/tv')).map(({path}) => path)
      expect(opened).toContain('/tv/canal-003.m3u8')
      expect(opened).not.toContain('/tv/canal-004.m3u8')
    })

    test('a search by name plays the channel that it found', async ({page}) => {
      await openSection(page, window)
      await button(page, 'Buscar canal').click()
      await page.getByRole('textbox', {name: 'Buscar canal'}).fill('nandu')
      await button(page, 'Ñandú TV').last().click()
      await expectPicture(page)
      await expect(page.getByText('Ñandú TV', {exact: true})).toBeVisible()
    })

    test('a category of the company’s own opens and plays', async ({page}) => {
      await openSection(page, window)
      await button(page, 'Selección').click()
      await expect(page.getByRole('heading', {name: 'Selección'}).last()).toBeVisible()
      await button(page, 'Satélite 2').last().click()
      await expectPicture(page)
      await expect(page.getByText('Satélite 2', {exact: true})).toBeVisible()
    })

    test('a radio station plays', async ({page}) => {
      await openSection(page, window, 'Radio')
      await button(page, 'Brisa FM').first().click()
      await expectPicture(page)
      await expectChannel(page, 1, 'Brisa FM')
    })
  })
}

test('a remote’s digits tune a channel, and a number past the end says so', async ({page}) => {
  await openSection(page, {isTv: true, live: 'TV en vivo'})
  await expect(button(page, 'Canal 1').first()).toBeFocused()
  await press(page, '1', '2')
  await expect(page.getByText('Presione OK para confirmar')).toBeVisible()
  await press(page, 'Enter')
  await expectChannel(page, 12, 'Canal 12')
  await expectPicture(page)

  await press(page, '9', '9', '9')
  await expect(page.getByText('Canal no encontrado')).toBeVisible()
  await expect(page.getByText('Canal no encontrado')).toHaveCount(0)
  await expectChannel(page, 12, 'Canal 12')
})
