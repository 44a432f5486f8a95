/*
 * Leaves two sections and the search with Escape, then asks the browser over its debugging
 * protocol how many DOM nodes it still holds. Nodes outside the document must stay below 300, so a
 * screen that something keeps alive after it was left fails the test.
 */
import {expect, expectHome, expectHomeLeft, press, test, visit} from './test'

// A trace holds on to the elements that it has drawn.
test.use({trace: 'off'})

test('the sections and the search that were left stay in no memory', async ({page}) => {
  await visit(page, '/')
  await expectHome(page)
  const picture = page.getByRole('button').locator('img:not([style*="hidden"])').nth(5)
  const goBack = async () => {
    await expect(picture).toBeVisible()
    await press(page, 'Escape')
    await expect(page.getByRole('button', {name: 'Reproducir'})).toBeVisible()
  }
  for (const name of ['Películas', 'Series']) {
    await page.getByRole('banner').getByRole('button', {name, exact: true}).click()
    await expectHomeLeft(page)
    await goBack()
  }
  await page.getByRole('button', {name: 'Buscar en toda la app'}).click()
  await page.keyboard.type('canal')
  await expect(page.getByRole('button', {name: 'Canal: Canal 2', exact: true})).toBeVisible()
  await goBack()

  const devtools = await page.context().newCDPSession(page)
  const countLeftNodes = async () => {
    // Collecting first leaves out nodes that merely wait for collection. The XPath count then
    // takes off those still in the document.
    await devtools.send('HeapProfiler.collectGarbage')
    const {nodes} = await devtools.send('Memory.getDOMCounters')
    return nodes - (await page.evaluate(() => document.evaluate('count(//node())', document).numberValue))
  }
  await expect.poll(countLeftNodes).toBeLessThan(300)
})
