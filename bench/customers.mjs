// How soon a company's 50,000 customers can be used, with 50 ms for each answer of the server: the first page, a key
// in the search, and the message of a registration.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {fail, findWebApp, median, startBackend} from './measure.mjs'

const ANSWER_MS = 50
/** The search waits so long for the next key. */
const PAUSE_MS = 150

process.env.TEST_DOOR = '1'
const {origin, stop} = await startBackend(await findWebApp())
const browser = await chromium.launch({executablePath: findChromium()})
try {
  // The sample customers are made when they are asked for first.
  await ask('/graphql', {query: '{customerRecords(companyKey: "grande", limit: 1) {id}}'})
  await ask('/test/next', {on: '*', times: 0, delayMs: ANSWER_MS})
  const page = await openPanel()

  tell('the first page can be used', await page.evaluate(openList), 200, 'after its answer')
  await page.getByText('50000 clientes registrados').waitFor()
  await page.getByText('Cargando clientes').waitFor({state: 'detached'})
  await page.waitForTimeout(2000)

  const keys = []
  for (const key of 'valentina vega') keys.push(await pressKey(page, key === ' ' ? 'Space' : key))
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

async function ask(path, body) {
  const answer = await fetch(origin + path, {method: 'POST', body: JSON.stringify(body)})
  if (!answer.ok) throw new Error(`${path}: ${answer.status} ${await answer.text()}`)
}

async function openPanel() {
  const page = await browser.newPage({viewport: {width: 1440, height: 900}})
  page.setDefaultTimeout(120_000)
  await page.addInitScript(noteFirstPage)
  await page.goto(`${origin}/panel`)
  await page.getByLabel('Usuario', {exact: true}).fill('grande')
  await page.getByLabel('Contraseña', {exact: true}).fill('demo1234')
  await page.keyboard.press('Enter')
  // The panel first reads the company's look, and with it a catalog of 50,000 entries.
  await page.getByText(/^Lista cargada/).waitFor()
  await page.getByText('20000', {exact: true}).first().waitFor()
  return page
}

function tell(what, ms, most, when = '') {
  console.log(`${what} ${ms.toFixed(0)} ms ${when}`.trim())
  if (ms > most) fail(`More than ${most} ms.`)
}

/** The dashboard may have asked for the same page just before: then both get one answer. */
function noteFirstPage() {
  const send = window.fetch
  window.fetch = async (...request) => {
    const answer = await send(...request)
    const body = String(request[1]?.body)
    if (body.includes('customerRecords') && body.includes('"offset":0')) window.answeredAt = performance.now()
    return answer
  }
}

/** From the answer with the first customers until they are on screen. */
async function openList() {
  const frame = () => new Promise(requestAnimationFrame)
  document.querySelector('[role=button][aria-label=Clientes]').click()
  while (!document.querySelector('[role=row] [role=cell]')) await frame()
  await frame()
  return performance.now() - window.answeredAt
}

/** How long until the key itself is drawn, and until what it finds is, if that is other than before. */
async function pressKey(page, key) {
  const times = page.evaluate(async pause => {
    const count = [...document.querySelectorAll('div')].find(
      ({children, textContent}) => !children.length && / clientes/.test(textContent),
    )
    const frame = () => new Promise(requestAnimationFrame)
    const before = count.textContent
    const pressed = await new Promise(resolve => {
      addEventListener('keydown', ({timeStamp}) => resolve(timeStamp), {once: true, capture: true})
    })
    await frame()
    // The frame that holds it ends before the next one begins.
    await frame()
    const drawn = performance.now() - pressed
    while (count.textContent === before && performance.now() - pressed < pause + 500) await frame()
    await frame()
    return {drawn, found: count.textContent === before ? 0 : performance.now() - pressed - pause}
  }, PAUSE_MS)
  await page.getByLabel('Buscar clientes').press(key)
  return times
}
