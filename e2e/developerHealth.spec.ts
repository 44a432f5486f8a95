/*
 * Drives the operator's catalog health page against a test backend and checks the outcome in a
 * second page that plays the viewer. The probe tests open one company, start a probe and read the
 * result rows by role and exact name; the last test works on the watchdog in the channel
 * laboratory instead. Altered answers are queued with backend.next before the press that causes
 * the request, and page.route holds requests where the moment of the answer matters. The locators
 * are small functions of a page, so one helper serves operator and viewer alike.
 */
import type {Page} from '@playwright/test'
import {openConsoleSection} from './openConsoleSection'
import {expect, letRest, test, visit} from './test'

// Which streams of a company play, and what its viewers see of it.

async function openHealth(page: Page, company: string) {
  await openConsoleSection(page, 'Salud catálogo')
  await button(page, company).click()
}

/**
 * Playwright applies exact to string names and ignores it for a regular expression, so a pattern
 * has to bring its own anchors.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', {name, exact: true})
const start = (page: Page) => button(page, '🚀 INICIAR PROBAR CATÁLOGO')
/**
 * Without the exact match, 'Canal 1' would also find 'Canal 12' and the strict locator would fail.
 */
const row = (page: Page, name: string) => page.getByRole('listitem', {name, exact: true})

/**
 * Keyed by channel name, as in {'Canal 12': 'hidden', 'Canal 13': 'shown'}.
 */
type Found = Record<string, 'shown' | 'hidden'>

/** What the company's viewers find, and what is hidden from them, once they have its latest catalog. */
async function expectInClient(client: Page, channels: Found) {
  await button(client, 'Recargar catálogo').click()
  await button(client, 'Buscar en toda la app').click()
  for (const [name, state] of Object.entries(channels)) {
    await client.getByRole('textbox', {name: 'Buscar en toda la app'}).fill(name)
    // A hidden channel is proved by the sentence that reports no results for its name. A missing
    // button alone would prove nothing, since it is missing too while the search is still at work.
    await expect(
      state === 'shown'
        ? button(client, `Canal: ${name}`)
        : client.getByText(`No hay resultados para «${name}».`),
    ).toBeVisible()
  }
  await button(client, 'Cerrar búsqueda').click()
}

test('a probe is followed to its end, published, and seen by the viewers', async ({
  page,
  context,
  backend,
}) => {
  test.slow()
  // The viewer's page stays open through the whole test, so it gets changes by its reload button
  // and not by being opened anew.
  const client = await context.newPage()
  await visit(client, '/brumal')
  await openHealth(page, 'Brumal TV')
  // A question that fails ends nothing.
  await backend.next({on: '/developer/probe/jobs', times: 0, drop: true})
  await start(page).click()
  await expect(page.getByText('PROCESANDO...')).toBeVisible()
  // More than one call to this address means that the page asked again after a dropped question.
  // The rule is taken away only then, so that the probe can be followed to its end.
  await expect.poll(async () => (await backend.calls('/developer/probe/jobs')).length).toBeGreaterThan(1)
  await backend.dropRules()
  await expect(page.getByText(/^Catálogo Detallado \(\d{3} ítems\)$/)).toBeVisible()

  // The next page opens at its top.
  await button(page, 'SIGUIENTE').click()
  await expect(page.getByText('PÁGINA 2')).not.toBeInViewport()
  await expect(row(page, 'Canal 21')).toBeInViewport()

  await button(page, '❌ CAÍDOS / DEGRADADOS').click()
  // Including a channel takes its row out of this filter. Waiting for the row to go makes sure
  // that the change has been taken in before the list is published.
  await row(page, 'Señal congelada').getByRole('button', {name: 'Incluir en las apps'}).click()
  await expect(row(page, 'Señal congelada')).toHaveCount(0)
  await expect(row(page, 'Señal caída')).toBeVisible()
  await button(page, '✅ USAR ESTA LISTA EN LAS APPS').click()
  // The pattern accepts 100 to 199 shown channels but exactly one hidden: 'Señal caída', since
  // 'Señal congelada' has just been included.
  await expect(page.getByRole('status')).toHaveText(
    /^Lista aplicada a Brumal TV: 1\d\d se verán con su codec, 1 no se verán\.$/,
  )
  await expectInClient(client, {'Canal 12': 'shown', 'Señal congelada': 'shown', 'Señal caída': 'hidden'})

  await button(page, '✅ FUNCIONANDO').click()
  // A double press hides one channel, not also the one that moves up.
  await row(page, 'Canal 12').getByRole('button', {name: 'Ocultar en las apps'}).dblclick()
  await expect(page.getByRole('status')).toHaveText('"Canal 12" no se verá en las apps de esta empresa.')
  await expectInClient(client, {'Canal 12': 'hidden', 'Canal 13': 'shown'})

  await button(page, '❌ CAÍDOS / DEGRADADOS').click()
  // The refusal serves one request: the same press succeeds further down without the rule being
  // dropped.
  await backend.next({on: '/developer/playback-transports', reply: {status: 500, body: ''}})
  await row(page, 'Canal 12').getByRole('button', {name: 'Incluir en las apps'}).click()
  await answerError(page, 'Error 500: no se pudo guardar el codec')
  // It is still among the hidden ones.
  await letRest(page)
  // A successful include would have removed this row, as it did with 'Señal congelada'. That it
  // can still be pressed after the pause shows that the refused one changed nothing.
  await row(page, 'Canal 12').getByRole('button', {name: 'Incluir en las apps'}).click()
  await expect(page.getByRole('status')).toHaveText('"Canal 12" se verá en las apps (ts-smart).')
  await expectInClient(client, {'Canal 12': 'shown'})
})

test('a probe that broke off says so and can’t be published', async ({page, backend}) => {
  await openHealth(page, 'Brumal TV')
  const stream = {name: 'Canal 1', streamUrl: 'http://tv.example/1.m3u8', streamType: 'live', status: 'ok'}
  // A job that ended in error after 1 of 90 streams, answered in the backend's place. Its one
  // result is still listed, publishing is barred, and a new probe can be started.
  const job = {id: 'x', status: 'error', checked: 1, total: 90, kinds: ['live'], results: [stream]}
  const reply = {status: 200, type: 'application/json', body: JSON.stringify({ok: true, job})}
  await backend.next({on: '/developer/probe/jobs', reply})
  await start(page).click()
  await expect(page.getByRole('alert')).toContainText('se probaron 1 de 90')
  await expect(row(page, 'Canal 1')).toBeVisible()
  await expect(button(page, '✅ USAR ESTA LISTA EN LAS APPS')).toBeDisabled()
  await expect(start(page)).toBeEnabled()
})

test('nothing of a company that was left shows on the next one’s page', async ({page}) => {
  await openHealth(page, 'Brumal TV')
  await start(page).click()
  const summary = page.getByRole('heading', {name: 'Dashboard de Resultados'})
  const alerts = page.getByRole('heading', {name: 'Alertas de Sistema'})
  // Both headings have to be there before the company is left, or their absence afterwards would
  // prove nothing.
  await expect(summary).toBeVisible()
  await expect(alerts).toBeVisible()

  // The promise's executor runs at once and puts the real resolver here; the empty function
  // satisfies the compiler until then.
  let letThrough = () => {}
  const isLeft = new Promise<void>(resolve => {
    letThrough = resolve
  })
  // Holds both kinds of request until letThrough is called. Then the start goes on to the backend
  // and the codec change is refused with 500. The start pressed later for Nubera Play passes here
  // as well, but without waiting, as the promise is resolved by then.
  await page.route(/\/(playback-transports|probe\/start)$/, async route => {
    await isLeft
    if (route.request().url().endsWith('start')) await route.continue()
    else await route.fulfill({status: 500})
  })
  // The waiting begins before the presses, because waitForResponse doesn't see answers that came
  // earlier.
  const answers = ['/playback-transports', '/probe/start'].map(path =>
    page.waitForResponse(answer => answer.url().endsWith(path)),
  )
  await page.getByRole('button', {name: 'Ocultar en las apps'}).first().click()
  await start(page).click()
  // The company is changed while both requests are still held, so both answers arrive for one that
  // is no longer open.
  await button(page, 'Nubera Play').click()
  await expect(summary).toHaveCount(0)
  await expect(alerts).toHaveCount(0)
  letThrough()
  await Promise.all(answers)
  // Its refusal is told all the same, under its name.
  const refusal = page.getByRole('alertdialog', {name: 'Error'})
  await expect(refusal).toContainText('Brumal TV: ')
  await refusal.getByRole('button', {name: 'OK'}).click()
  await expect(start(page)).toBeEnabled()
  await start(page).click()
  await expect(page.getByText(/^Catálogo Detallado/)).toBeVisible()
  await expect(row(page, 'Nubera 1')).toBeVisible()
  // The role alert is not alertdialog: this looks for a message on the page, apart from the
  // refusal dismissed above.
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('the watchdog runs when asked, is paused and narrowed; its no is no success', async ({
  page,
  backend,
}) => {
  await openConsoleSection(page, 'Laboratorio canales')
  await expect(page.getByText('● ACTIVO')).toBeVisible()
  await expect(page.getByText('LOG DE CORRIDAS (3)')).toBeVisible()
  const said = page.getByRole('status').first()

  const run = button(page, '▶ EJECUTAR AHORA')
  // The refusal comes with HTTP status 200, so the page has to read ok in the body to notice it.
  const refusal = JSON.stringify({ok: false, error: 'Ya hay una corrida en curso'})
  await backend.next({
    on: '/developer/watchdog/run',
    reply: {status: 200, type: 'application/json', body: refusal},
  })
  await run.click()
  await expect(said).toHaveText('Ya hay una corrida en curso')
  await run.click()
  await expect(said).toHaveText('Corrida del vigilante completada.')
  // Three runs were logged before and one succeeded, which makes four: the refused run left no
  // entry.
  await expect(page.getByText('LOG DE CORRIDAS (4)')).toBeVisible()

  await button(page, '🎬 PELÍCULAS').click()
  await expect(said).toHaveText('Vigilante: sondeando 🎬 películas.')
  // The chosen kind is marked in the button's own name, so the exact name without the tick no
  // longer finds it.
  await expect(button(page, '🎬 PELÍCULAS ✓')).toBeVisible()
  await button(page, '⏸ PAUSAR VIGILANTE').click()
  await expect(page.getByText('○ PAUSADO')).toBeVisible()
  // A paused watchdog still runs when it is asked to by hand.
  await run.click()
  const newest = page.getByRole('button', {name: /MANUAL/}).first()
  await expect(newest).toContainText('60 sondeados')
  await newest.click()
  await expect(page.getByText(/^Brumal TV — 60\/60 probados \(de \d+ ítems\)/)).toBeVisible()
})

async function answerError(page: Page, text: string) {
  const alert = page.getByRole('alertdialog', {name: 'Error'})
  await expect(alert).toContainText(text)
  // The dialog is expected to have a single button; with a second one the strict locator would
  // fail. Waiting for it to go keeps it from covering the next press.
  await alert.getByRole('button').click()
  await expect(alert).toHaveCount(0)
}
