// How soon the operator's console shows what it has of a company with 50,000 entries, how soon a key in a search is
// answered, and whether an export says how far it is.
import {chromium} from '@playwright/test'
import {findChromium} from '../scripts/findChromium.mjs'
import {fail, findWebApp, measureRows, median, pressKey, startBackend, tell, watchPage} from './measure.mjs'

const COMPANY = 'grande__c1'
const OPENING_MS = 500
const KEY_MS = 50
/** More than any window has room for. */
const MOST_ROWS = 60

// Has to be set before the start, because the reply with many connections is planted through
// /test/next.
process.env.TEST_DOOR = '1'
const {origin, ask, stop} = await startBackend(await findWebApp())
const browser = await chromium.launch({executablePath: findChromium()})
try {
  await openManyConnections()
  const page = await openConsole()
  const button = name => page.getByRole('button', {name, exact: true})
  const close = () =>
    page
      .getByRole('dialog')
      .getByRole('button', {name: /^(✕ )?cerrar$/i})
      .click()

  await button('Estadísticas').click()
  await measureTable('companies', button('Inicio'), '[role=row]', /developerIptvOverview/)
  await measureTable('live connections', button('Conexiones'), '[role=listitem]', /connections/)

  await button('Listas M3U / IPTV').click()
  // Waits for the catalog's count, so that its loading does not run into the first measurement.
  await page.getByText(/Catálogo DB: 50000/).waitFor()
  const row = '[role=dialog] [role=cell]:first-child'
  // The second pass opens the same two dialogs again, to compare with the first opening. The keys
  // in a logo field are measured only once.
  for (const time of ['', ', again']) {
    const channels = button('Ver nombres de canales y logos').nth(5)
    await measureTable(`channels and logos${time}`, channels, row, /channelsCatalog/)
    if (!time) {
      const logo = page.getByRole('textbox', {name: /^URL logo/}).first()
      await measureKeys('a logo', logo, 'https://tv.es/a')
    }
    await close()
    const addresses = button('Ver lista de URLs').nth(5)
    await measureTable(`addresses${time}`, addresses, row, /StreamUrls/)
    await close()
  }
  for (const [list, formats] of [
    ['Ver lista de URLs', ['Excel', 'CSV', 'PDF']],
    ['Ver nombres de canales y logos', ['Excel', 'CSV', 'PDF']],
  ]) {
    // The measurement of an export ends when the dialog is gone, so each format needs the dialog
    // opened anew.
    for (const format of formats) {
      await button(list).nth(5).click()
      await measureExport(`${format}, ${list}`, button(`Exportar ${format}`))
    }
  }

  await button('Salud catálogo').click()
  await button('Grande Telecom').click()
  await page.getByLabel('Límite').fill('2000')
  await measureTable(
    'health of the catalog',
    button('🚀 INICIAR PROBAR CATÁLOGO'),
    '[role=listitem]',
    /probe.jobs/,
  )
  await measureKeys('the companies’ search', page.getByLabel('Buscar empresa'), 'grande')

  // As many verdicts as the browser can just store, and more.
  for (const count of [28_000, 50_000]) await measureLaboratory(page, count)
} finally {
  await browser.close()
  stop()
}

/**
 * Walks through the laboratory in the order an operator would, and each step needs the one before:
 * the list must exist before verdicts are taken over, and channels must be tested and picked
 * before they can be added.
 */
async function measureLaboratory(page, count) {
  const button = name => page.getByRole('button', {name, exact: true})
  const at = `laboratory, ${count} verdicts`
  // The verdicts must be with the backend before the company is chosen, since choosing it is what
  // takes them over.
  const working = await pinStreams(count)
  await button('Inicio').click()
  await button('Laboratorio canales').click()
  await page.getByPlaceholder(/^Nombre de nueva lista/).fill(at)
  await button('+ CREAR').click()
  // The number in the label shows that all verdicts have arrived. Of 28000 every tenth fails, so
  // the label has to contain (25200 ✅).
  const counted = `[aria-label*="(${working} ✅)"]`
  await measureTable(`${at}: taken over`, button('Grande Telecom'), counted, /playback-transports/)
  await page.getByLabel('Límite').fill('5000')
  await measureTable(`${at}: pool`, button('🚀 TRAER CATÁLOGO'), '[role=listitem]', /probe.jobs/)
  const pool = page.getByPlaceholder('Filtrar por nombre o grupo...')
  await measureKeys(`${at}: pool`, pool, 'puerto 12', /^Paso 2: probar canales/)
  await page
    .getByRole('button', {name: /^PROBAR /})
    .first()
    .click()
  // No answer is named here, so the time is told as counted from the press.
  await measureTable(`${at}: a verdict`, button('❌ NO VA ASÍ'), '[role=status]')
  await measureKeys(`${at}: public address`, page.getByLabel('Base HTTP para el M3U'), '/tv')

  const picker = page.getByRole('button', {name: /AGREGAR PROBADOS/})
  await measureTable(`${at}: tested channels`, picker, '[role=dialog] [role=checkbox]')
  const search = page.getByPlaceholder('Buscar por nombre, empresa o URL…')
  await measureKeys(`${at}: tested channels`, search, 'puerto 12', /en la lista$/)
  await page.getByRole('checkbox').first().click()
  await measureTable(`${at}: list`, button('＋ AGREGAR A LA LISTA'), '[role=group] [role=listitem]')
}

/** The backend knows a word on these streams: the laboratory takes them over. Answers how many work. */
async function pinStreams(count) {
  const {data} = await ask('/graphql', {
    query: `{temaEmpresa(companyKey: "${COMPANY}") {channelsCatalog {name streamUrl}}}`,
  })
  // Indexes 0, 10, 20 and so on fail and the others work. The slice gives fewer items than asked
  // if the catalog is shorter, which is why the working ones are counted afterwards.
  const items = data.temaEmpresa.channelsCatalog.slice(0, count).map(({name, streamUrl}, index) => ({
    ...{name, streamUrl},
    ...(index % 10 ? {verdict: 'ok', transport: 'direct'} : {verdict: 'fail', transport: 'hidden'}),
  }))
  await ask('/developer/playback-transports', {companyKey: COMPANY, items})
  return items.filter(({verdict}) => verdict === 'ok').length
}

/**
 * Plants a fixed reply with 5000 requests from 250 addresses, 20 for each. `times: 0` keeps the
 * rule in force, so repeated queries of the page get the same reply. It has to be in place before
 * the console asks for its connections.
 */
async function openManyConnections() {
  const requests = Array.from({length: 5000}, (_, index) => ({
    requestId: `request-${index}`,
    targetUrl: `http://tv.example/live/${index}.ts`,
    requesterIp: `203.0.113.${index % 250}`,
    startedAt: new Date().toISOString(),
  }))
  const body = JSON.stringify({ok: true, activeStreamRequests: {totalRequests: requests.length, requests}})
  const reply = {status: 200, type: 'application/json', body}
  await ask('/test/next', {on: '/developer/connections', times: 0, reply})
}

async function openConsole() {
  const page = await browser.newPage({viewport: {width: 1440, height: 900}})
  page.setDefaultTimeout(60_000)
  await page.addInitScript(watchPage)
  // Real printing would wait for a dialog that nobody answers. Init scripts also run in child
  // frames, so a print from a frame is caught too and reported to the top window.
  await page.addInitScript(() => {
    window.print = () => window.top.dispatchEvent(new Event('printed'))
  })
  await page.goto(`${origin}/developer`)
  await page.getByPlaceholder('Usuario developer').fill('demo')
  await page.getByPlaceholder('Contraseña').fill('demo1234')
  await page.keyboard.press('Enter')
  return page
}

/**
 * Checks two things: the time until rows show, and that a long list draws only a window of them.
 * 50000 entries with 61 rows drawn would fail.
 */
async function measureTable(name, button, row, answer) {
  const {ms, rows} = await measureRows(button, row, answer)
  tell(`${name}:`, ms, OPENING_MS, `after the ${answer ? 'answer' : 'press'}, ${rows} rows`)
  if (rows > MOST_ROWS) fail(`More than ${MOST_ROWS} rows.`)
}

/**
 * Each key is waited for before the next, so one slow key does not add to another's time. The
 * middle key is held against the goal, and the slowest stands in brackets. If no key has a time
 * for what it finds, that line is left out.
 */
async function measureKeys(name, field, text, count) {
  const keys = []
  for (const key of text) keys.push(await pressKey(field, key, {count}))
  for (const [what, times] of [
    ['a key', keys.map(({drawn}) => drawn)],
    ['what it finds', keys.map(({found}) => found).filter(Boolean)],
  ]) {
    if (times.length) tell(`${name}: ${what}`, median(times), KEY_MS, `(${Math.max(...times).toFixed(0)})`)
  }
}

async function measureExport(name, button) {
  // The whole loop runs inside the page, so that trips between this script and the browser do not
  // blur the frame times. The dialog must be open at the start, or the loop ends at once.
  const {ms, shares, longestMs} = await button.evaluate(async element => {
    const frame = () => new Promise(requestAnimationFrame)
    const shares = new Set()
    const start = performance.now()
    let last = start
    let longestMs = 0
    element.click()
    while (document.querySelector('[role=dialog]')) {
      const now = await frame()
      // A long gap between two frames means that the page was blocked and could not react during
      // that time.
      longestMs = Math.max(longestMs, now - last)
      last = now
      const share = document.querySelector('[role=dialog] [role=status]')?.textContent
      if (share) shares.add(share)
    }
    return {ms: performance.now() - start, shares: [...shares], longestMs}
  })
  console.log(
    `${name}: ${ms.toFixed(0)} ms, ${shares.length} steps told, the longest frame ${longestMs.toFixed(0)} ms`,
  )
  // Different texts are counted, so a repeated one adds nothing. An export of 2400 ms needs at
  // least 24 of them.
  if (shares.length < ms / 100) fail('Fewer than ten steps a second.')
}
