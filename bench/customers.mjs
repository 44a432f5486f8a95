// How soon a company's 50,000 customers can be used, with 50 ms for each answer of the server: the first page, a key
// in the search, and the message of a registration.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {findWebApp, measureRows, median, pressKey, startBackend, tell, watchPage} from './measure.mjs'

const ANSWER_MS = 50
/** The search waits so long for the next key. */
const PAUSE_MS = 150

process.env.TEST_DOOR = '1'
const {origin, ask, stop} = await startBackend(await findWebApp())
const browser = await chromium.launch({executablePath: findChromium()})
try {
  // The sample customers are made when they are asked for first.
  await ask('/graphql', {query: '{customerRecords(companyKey: "grande", limit: 1) {id}}'})
  await ask('/test/next', {on: '*', times: 0, delayMs: ANSWER_MS})
  const page = await openPanel()

  const list = page.getByRole('button', {name: 'Clientes', exact: true})
  // The dashboard may have asked for the same page just before: then both get one answer.
  const opening = await measureRows(list, '[role=row] [role=cell]', /customerRecords.*"offset":0/s)
  tell('the first page can be used', opening.ms, 200, 'after its answer')
  await page.getByText('50000 clientes registrados').waitFor()
  await page.getByText('Cargando clientes').waitFor({state: 'detached'})
  await page.waitForTimeout(2000)

  const keys = []
  const search = page.getByLabel('Buscar clientes')
  for (const key of 'valentina vega') {
    keys.push(await pressKey(search, key, {count: / clientes/, pauseMs: PAUSE_MS}))
  }
  const slowest = Math.max(...keys.map(({drawn}) => drawn))
  tell('a key is drawn', median(keys.map(({drawn}) => drawn)), 50, `(${slowest.toFixed(0)})`)
  const found = keys.map(({found}) => found).filter(Boolean)
  const answered = `after the pause of ${PAUSE_MS} ms (${Math.max(...found).toFixed(0)})`
  tell('what it finds is drawn', median(found), 50, answered)

  await page.getByRole('button', {name: '+ Registrar cliente'}).click()
  await page.getByRole('radio', {name: 'Login'}).click()
  await page.getByRole('alertdialog').getByRole('button').click()
  await page.getByLabel('Nombre completo', {exact: true}).fill('Eva Mora')
  // Check, customer, login: three answers, and none of them a list.
  await page.getByLabel('Usuario login', {exact: true}).fill('eva')
  await page.getByLabel('Clave del cliente', {exact: true}).fill('demo1234')
  const start = Date.now()
  await page.getByRole('button', {name: 'Agregar registro'}).click()
  await page.getByRole('alertdialog', {name: 'Cliente creado'}).waitFor()
  tell('a registration is told', Date.now() - start, 1000, 'after the press')
} finally {
  await browser.close()
  stop()
}

async function openPanel() {
  const page = await browser.newPage({viewport: {width: 1440, height: 900}})
  page.setDefaultTimeout(120_000)
  await page.addInitScript(watchPage)
  await page.goto(`${origin}/panel`)
  await page.getByLabel('Usuario', {exact: true}).fill('grande')
  await page.getByLabel('Contraseña', {exact: true}).fill('demo1234')
  await page.keyboard.press('Enter')
  // The panel first reads the company's look, and with it a catalog of 50,000 entries.
  await page.getByText(/^Lista cargada/).waitFor()
  await page.getByText('20000', {exact: true}).first().waitFor()
  return page
}
