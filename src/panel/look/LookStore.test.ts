/*
 * Runs LookStore without any page against a local backend that is reset before each test.
 * openPanel signs in and gives a store of its own, so two of them for one company act as two
 * colleagues. Tests patch the edited form, start saves, and hold or delay requests to place typing
 * between them. They then compare the form that the store shows, the requests that the backend
 * listed, and the look read back from it. Alerts and the browser's copy live outside the stores,
 * so they are cleared between tests.
 */
import {
  addLiveCategory,
  removeLiveCategory,
  renameLiveCategory,
  setChannelInCategory,
} from '../../catalog/editLiveCategories'
import {groupLiveChannelsByCategory} from '../../catalog/groupLiveChannelsByCategory'
import {
  emptyLiveCategoriesConfig,
  resolvePanelLiveCategoriesConfig,
  serializeLiveCategoriesJson,
} from '../../catalog/liveCategories'
import {getSortedLiveChannels} from '../../live/getSortedLiveChannels'
import {stored} from '../../platform/stores.fake'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {answerAppAlert, openAppAlerts} from '../../ui/appAlert'
import {createTellUser} from '../../ui/console/tellUser'
import {
  type Client,
  loginPanelEmpresa,
  syncPanelTvSources,
  updatePanelChannelIntegration,
  updatePanelClientPersonalization,
} from '../companyOperations'
import {LookStore} from './LookStore'
import {knowsCatalog} from './lookState'
import {mapTemaEmpresaToThemeForm} from './themeForm'
import {fetchPanelTemaEmpresaFull, saveGuardarTemaEmpresa} from './themeOperations'

jest.mock('../../platform/device', () => ({isBrowser: true}))
jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(async () => {
  stored.clear()
  await backend.reset()
  readAlerts()
  jest.spyOn(console, 'error').mockImplementation(() => {})
})
afterAll(() => backend.close())

/** The alerts that show now; they are closed. */
function readAlerts(press?: string) {
  const alerts = openAppAlerts.get()
  for (const alert of alerts) {
    // Without press no button matches, and the alert is answered with undefined;
    // readAlerts('Borrar') answers with the button of that text, which is how the tests confirm a
    // question.
    const button = alert.buttons.find(({text}) => text === press)
    answerAppAlert(alert, button)
  }
  return alerts.map(({title}) => title)
}

async function openPanel(username: string, load = true) {
  const answer = await loginPanelEmpresa({username, password: 'demo1234'})
  const company = answer!.company!
  const told: object[] = []
  // Kept in an object that the function below reads, so a test can sign out later by setting
  // isSignedIn to false.
  const session = {isSignedIn: true}
  const host = {
    company,
    user: createTellUser(() => session.isSignedIn),
    streamReconnectDelaySecStr: '12s',
    // Both callbacks write to one array, which keeps the order in which the host heard of things.
    // The delay '12s' given above arrives there as the number 12 once a save has gone through, and
    // the tests use it to tell a finished save from a failed one.
    onCompanyUpdated: (fields: Partial<Client>) => void told.push(fields),
    onSave: (saved: object) => void told.push(saved),
    refreshGeoStatus: async () => {},
  }
  const store = new LookStore(host)
  const read = () => store.getView().edited.themeForm
  // start returns what ends the stay on the page. The look is awaited here, so tests begin with a
  // form that is filled, unless they have made the reading fail.
  const leave = load ? store.start() : () => {}
  if (load) await store.loadThemeSummary()
  return {store, read, leave, told, session, host, companyKey: company.clientKey!}
}

/**
 * The variables of each call by this name since the reset, oldest first; calls that a test makes
 * for a colleague are among them.
 */
const readChanges = async (name: string) =>
  (await backend.listCalls()).filter(({on}) => on === name).map(({variables}) => variables!)
const readSaves = () => readChanges('guardarTemaEmpresa')

test('a look that could not be loaded is not overwritten, and is asked for again', async () => {
  await backend.next({on: 'temaEmpresa', times: 3, error: 'boom'})
  const {store, read, companyKey} = await openPanel('brumal')
  expect(read().appName).toBe('')
  store.patchTheme({footerText: 'Nuevo'})
  // Saving the empty form would wipe the stored look. The logo call rejects and the submit shows
  // an alert, and neither may reach the backend.
  await expect(store.persistPanelLogoUrl(null)).rejects.toThrow('Aún se está cargando')
  store.patchTheme({logoUrl: ''})
  await store.handleSubmit()
  expect(readAlerts()).toEqual(['Espere un momento'])
  expect(await readSaves()).toEqual([])

  await store.loadThemeSummary()
  const before = await fetchPanelTemaEmpresaFull(companyKey)
  // Just the footer typed before the reading differs from the server's look, so name and
  // categories must come through unchanged.
  await store.handleSubmit()
  expect(readAlerts()).toEqual(['Guardado'])
  expect(await fetchPanelTemaEmpresaFull(companyKey)).toMatchObject({
    appName: before!.appName,
    liveCategoriesJson: before!.liveCategoriesJson,
    footerText: 'Nuevo',
  })
})

test('what is typed while a save runs stays, and goes out with the next one', async () => {
  const {store, read} = await openPanel('brumal')
  store.patchTheme({primaryColor: '#112233', splashTheme: {splashText: 'Uno'}})
  const letGo = backend.hold('updateClient')
  const save = store.handleSubmit()
  // Loops until the backend has the held updateClient, so the footer is typed between the two
  // requests of a save. The second one, guardarTemaEmpresa, must still go out without it.
  while (!(await readChanges('updateClient')).length) await null
  store.patchTheme({footerText: 'Sie'})
  letGo()
  while (!(await readSaves()).length) await null
  // Typed while the second request runs. The answer knows nothing of it, so the store has to lay
  // it over, field by field even inside splashTheme.
  store.patchTheme({textColor: '#445566', splashTheme: {splashTextColor: '#ffffff'}})
  store.patchTheme({welcomeText: 'Hola'})
  await save
  expect(read()).toMatchObject({
    primaryColor: '#112233',
    textColor: '#445566',
    splashTheme: {splashText: 'Uno', splashTextColor: '#ffffff'},
  })
  store.patchTheme({footerText: 'Siempre'})
  await store.handleSubmit()
  const saves = await readSaves()
  expect(saves[0]).not.toHaveProperty('footerText')
  expect(saves[1]).toMatchObject({textColor: '#445566', welcomeText: 'Hola', footerText: 'Siempre'})
})

test('a save that has to wait sends what stood there when it was pressed', async () => {
  const {store, read, companyKey} = await openPanel('nubera')
  const {logoUrl} = read()
  const letGo = backend.hold('guardarTemaEmpresa')
  const picked = store.persistPanelLogoUrl('https://a.b/c.png')
  while (!(await readSaves()).length) await null
  // The old logo equals what was first loaded, but not what the pick under way is about to store.
  // The waiting save has to send it, or the picked logo would win.
  store.patchTheme({footerText: 'Hola', logoUrl})
  const save = store.saveCategories()
  store.patchTheme({footerText: 'Hola v'})
  letGo()
  await Promise.all([picked, save])
  const look = mapTemaEmpresaToThemeForm(await fetchPanelTemaEmpresaFull(companyKey))
  expect(look).toMatchObject({footerText: 'Hola', logoUrl})
  expect(look.liveCategories.categories.length).toBeGreaterThan(1)
  expect(read()).toEqual({...look, footerText: 'Hola v'})
})

test('a maintenance screen and a logo that have to wait go out as they stood when they were pressed', async () => {
  const {store, read, companyKey} = await openPanel('nubera')
  const letGo = backend.hold('guardarTemaEmpresa')
  store.patchTheme({footerText: 'Hola'})
  const look = store.handleSubmit()
  while (!(await readSaves()).length) await null
  const type = (maintenanceTitle: string) => store.patchTheme({notificationsConfig: {maintenanceTitle}})
  type('Volvemos')
  // The text typed inside the callback comes after the press, so it must stay out of the save and
  // remain in the form.
  const screen = store.saveMaintenanceScreen(async () => type('Volvemos a l'))
  const logo = store.persistPanelLogoUrl('https://a.b/c.png')
  store.patchTheme({logoUrl: 'https://a.b/d'})
  letGo()
  await Promise.all([look, screen, logo])
  const saved = mapTemaEmpresaToThemeForm(await fetchPanelTemaEmpresaFull(companyKey))
  expect(saved).toMatchObject({
    logoUrl: 'https://a.b/c.png',
    notificationsConfig: {maintenanceTitle: 'Volvemos'},
  })
  expect(read()).toMatchObject({
    logoUrl: 'https://a.b/d',
    notificationsConfig: {maintenanceTitle: 'Volvemos a l'},
  })
})

test('a logo that is removed while it is still being saved is gone', async () => {
  const {store, read, companyKey} = await openPanel('cercana')
  await Promise.all([store.persistPanelLogoUrl('https://a.b/c.png'), store.persistPanelLogoUrl(null)])
  expect(read().logoUrl).toBeNull()
  expect(await fetchPanelTemaEmpresaFull(companyKey)).toMatchObject({logoUrl: null})
})

test('what is typed while the look’s deletion waits stays', async () => {
  const {store, read} = await openPanel('brumal')
  const letGo = backend.hold('guardarTemaEmpresa')
  const logo = store.persistPanelLogoUrl('https://a.b/c.png')
  store.patchTheme({appName: 'Mar'})
  store.handleBorrarPersonalizacion()
  // The question is answered while the logo's save is still held. What was typed before this
  // answer goes with the look, as 'Mar' does, and what is typed after it stays.
  readAlerts('Borrar')
  store.patchTheme({footerText: 'Nuevo'})
  letGo()
  await logo
  // The deletion is started by an alert's button and gives no promise to wait for, so the loop
  // watches loading. The timer lets the backend's answers in between.
  while (store.getView().loading) await new Promise(resolve => setTimeout(resolve, 5))
  expect(read()).toMatchObject({appName: '', logoUrl: null, footerText: 'Nuevo'})
})

test('a look that a colleague has changed since is shown before it can be deleted', async () => {
  const {store, read, companyKey} = await openPanel('brumal')
  await saveGuardarTemaEmpresa({companyKey, primaryColor: '#aa0000'})
  const remove = async () => {
    store.handleBorrarPersonalizacion()
    readAlerts('Borrar')
    while (store.getView().loading) await new Promise(resolve => setTimeout(resolve, 5))
    return readAlerts()
  }
  // The first try finds the colleague's colour, shows it and sends no deletion. With that seen,
  // the second try goes through.
  expect(await remove()).toEqual(['Error'])
  expect(read().primaryColor).toBe('#aa0000')
  expect(await readChanges('eliminarTemaEmpresa')).toEqual([])
  expect(await remove()).toEqual(['Listo'])
})

test('a page without channels reads the look alone, and a save waits for no catalog', async () => {
  const {store, read, companyKey} = await openPanel('brumal')
  await saveGuardarTemaEmpresa({companyKey, footerText: 'De otro'})
  // The catalog is let go at the very end, so anything that waited for it would hang. The one read
  // at the opening stays in view meanwhile.
  const letGo = backend.hold('channelsCatalog')
  const reading = store.readLookAnew()
  store.patchTheme({appName: 'Mar'})
  await store.handleSubmit()
  await reading
  expect(readAlerts()).toEqual(['Guardado'])
  expect(read()).toMatchObject({appName: 'Mar', footerText: 'De otro'})
  expect(store.getView().temaActual?.channelsCatalog?.length).toBeGreaterThan(100)
  letGo()
})

test('a look that was read without its catalog doesn’t say that there is none', async () => {
  await backend.next({on: 'temaEmpresa', times: 2, value: null})
  const {store} = await openPanel('brumal')
  expect(knowsCatalog(store.getView())).toBe(true)
  // By now a colleague has made a look and synchronised a list.
  await store.readLookAnew()
  expect(store.getView().temaActual).toMatchObject({appName: 'Brumal TV'})
  // The newer answer has a look but no catalog, so the earlier finding that there is none no
  // longer holds and must not be shown as fact.
  expect(knowsCatalog(store.getView())).toBe(false)
  await store.readLookAnew()
  while (store.getView().reading !== 'done') await new Promise(resolve => setTimeout(resolve, 5))
  expect(store.getView().temaActual?.channelsCatalog?.length).toBeGreaterThan(100)
})

test('a picked logo and a saved maintenance screen leave other changes as they are', async () => {
  const {store, read} = await openPanel('brumal')
  store.patchTheme({primaryColor: '#112233', notificationsConfig: {maintenanceTitle: 'Volvemos'}})
  await store.persistPanelLogoUrl(' https://a.b/c.png ')
  await store.saveMaintenanceScreen()
  // A colleague's new text must outlast the next press, which may be for the switch beside it.
  await store.saveMaintenanceScreen()
  // Three presses make two requests: the second save of the screen finds nothing changed and sends
  // none.
  const [logo, maintenance, ...others] = await readSaves()
  expect(others).toEqual([])
  expect(Object.keys(logo)).toEqual(['logoUrl', 'companyKey'])
  expect(Object.keys(maintenance)).toEqual(['notificationsConfigJson', 'companyKey'])
  expect(read()).toMatchObject({logoUrl: 'https://a.b/c.png', primaryColor: '#112233'})

  // The reset is for the look: the saved logo is its new base, the unsaved maintenance text stays,
  // and the colour goes back.
  store.patchTheme({notificationsConfig: {maintenanceMessage: 'A las 9'}})
  store.resetPersonalizationFromSaved()
  readAlerts('Restablecer')
  expect(read()).toMatchObject({
    logoUrl: 'https://a.b/c.png',
    notificationsConfig: {maintenanceTitle: 'Volvemos', maintenanceMessage: 'A las 9'},
  })
  expect(read().primaryColor).not.toBe('#112233')
})

test('what was removed elsewhere does not return from the copy of this browser', async () => {
  const {store, companyKey} = await openPanel('brumal')
  store.patchTheme({playerColor: '#112233'})
  await store.handleSubmit()
  await saveGuardarTemaEmpresa({companyKey, logoUrl: null, playerColor: null})
  // Makes sure that there is a copy at all; without it the rest would prove nothing.
  expect([...stored.keys()].some(key => key.startsWith('tovix_theme_persisted_'))).toBe(true)
  const again = await openPanel('brumal')
  expect(again.read()).toMatchObject({logoUrl: null, playerColor: ''})
  await again.store.handleSubmit()
  expect(await fetchPanelTemaEmpresaFull(companyKey)).toMatchObject({logoUrl: null, playerColor: null})
})

test('unsaved changes lie on top of a look that is loaded anew, also when that fails', async () => {
  const {store, read, companyKey} = await openPanel('brumal')
  store.patchTheme({primaryColor: '#112233'})
  await saveGuardarTemaEmpresa({companyKey, footerText: 'De otro'})
  await store.loadThemeSummary()
  expect(read()).toMatchObject({primaryColor: '#112233', footerText: 'De otro'})
  await backend.next({on: 'temaEmpresa', error: 'boom'})
  await store.loadThemeSummary()
  expect(read()).toMatchObject({primaryColor: '#112233', footerText: 'De otro'})
  expect(store.getView().isLoaded).toBe(true)
})

test('a save sends what was changed, and shows what a colleague changed meanwhile', async () => {
  const {id} = (await loginPanelEmpresa({username: 'brumal', password: 'demo1234'}))!.company!
  // Set before the panel opens, so that 'Mar' is what this panel knows when the colleague changes
  // it to 'Verano'.
  await updatePanelClientPersonalization({id, tema: 'Mar'})
  const {store, read, companyKey} = await openPanel('brumal')
  await updatePanelClientPersonalization({id, tema: 'Verano', mensaje: 'De otro'})
  await saveGuardarTemaEmpresa({companyKey, welcomeText: 'De otro', primaryColor: '#aa0000'})
  store.patchTheme({secondaryText: ' ', splashTheme: {splashText: 'Uno'}})
  await store.handleSubmit()
  // The first entry is the colleague's own save. A field of blanks goes out as null, and of the
  // fields left alone none is sent.
  const [, save] = await readSaves()
  expect(save).toEqual({companyKey, secondaryText: null, splashThemeJson: expect.stringContaining('Uno')})
  expect(read().primaryColor).toBe('#aa0000')
  expect(store.getView().edited).toMatchObject({tema: 'Verano', themeForm: {welcomeText: 'De otro'}})

  store.patchTheme({welcomeText: ''})
  await store.handleSubmit()
  await store.handleSubmit()
  // The first two are the colleague's calls. updateClient goes out with each press, with nothing
  // but the id when there is no change for it; a look without changes isn't sent at all, so three
  // presses make two saves of the look.
  expect(await readChanges('updateClient')).toEqual([
    {id, tema: 'Mar'},
    {id, tema: 'Verano', mensaje: 'De otro'},
    {id},
    {id, mensaje: null},
    {id},
  ])
  expect((await readSaves()).slice(2)).toEqual([{companyKey, welcomeText: null}])
  expect(readAlerts()).toEqual(['Guardado', 'Guardado', 'Guardado'])
})

test.each([
  ['nubera', 'Hola de nuevo'],
  // The company's own record says something else.
  ['brumal', 'Bienvenido a Brumal TV'],
])(
  'the welcome of %s is the one that viewers read, stays with a save, and can be emptied',
  async (company, welcome) => {
    const {store, read} = await openPanel(company)
    expect(read().welcomeText).toBe(welcome)
    store.patchTheme({footerText: 'Nuevo'})
    await store.handleSubmit()
    expect(read().welcomeText).toBe(welcome)
    store.patchTheme({welcomeText: ''})
    await store.handleSubmit()
    expect(read().welcomeText).toBe('')
    expect(await readSaves()).toEqual([
      expect.not.objectContaining({welcomeText: expect.anything()}),
      expect.objectContaining({welcomeText: null}),
    ])
    // A welcome left alone is missing from the request; an emptied one is sent as null, which
    // clears it in the company's record as well.
    expect((await readChanges('updateClient')).map(({mensaje}) => mensaje)).toEqual([undefined, null])
  },
)

test('what a colleague changed in the same block since the look was read stays, and so does a list', async () => {
  const morning = await openPanel('nubera')
  const noon = await openPanel('nubera')
  const rows = addLiveCategory(noon.read().liveCategories, 'Deportes')
  noon.store.patchTheme({
    loginTheme: {logoUrl: 'https://a.b/c.png', helpModalText: 'Llame al 555'},
    playerUi: {stageBg: '#112233'},
    launcherModules: {live: {...noon.read().launcherModules.live, color: '#aa0000'}},
    liveCategories: rows,
    notificationsConfig: {maintenanceMessage: 'Volvemos a las seis'},
  })
  await noon.store.handleSubmit()
  await noon.store.saveMaintenanceScreen()

  // A row that was made and taken back is no change of the list.
  const {liveCategories, launcherModules} = morning.read()
  const id = rows.categories.at(-1)!.id
  // The copy of live still has the old colour, but compared with what was read just the label
  // differs, so '#aa0000' must survive. liveCategories is a new object with the same rows, which
  // must not count as a change and overwrite the colleague's list.
  morning.store.patchTheme({
    loginTheme: {titleTv: 'Pase adelante'},
    playerUi: {playButtonBg: '#445566'},
    launcherModules: {live: {...launcherModules.live, label: 'Tele'}},
    liveCategories: {...liveCategories},
    notificationsConfig: {maintenanceTitle: 'Un momento'},
  })
  await morning.store.handleSubmit()
  await morning.store.saveMaintenanceScreen()
  expect(readAlerts()).toEqual(['Guardado', 'Guardado'])
  const saved = mapTemaEmpresaToThemeForm(await fetchPanelTemaEmpresaFull(morning.companyKey))
  expect(saved).toMatchObject({
    loginTheme: {logoUrl: 'https://a.b/c.png', helpModalText: 'Llame al 555', titleTv: 'Pase adelante'},
    playerUi: {stageBg: '#112233', playButtonBg: '#445566'},
    launcherModules: {live: {color: '#aa0000', label: 'Tele'}},
    notificationsConfig: {maintenanceMessage: 'Volvemos a las seis', maintenanceTitle: 'Un momento'},
  })
  expect(saved.liveCategories.categories.map(category => category.id)).toContain(id)
  expect(morning.read()).toEqual(saved)
})

test('rows that two people edit at once all stay, and what one of them removed is gone', async () => {
  const [morning, noon] = [await openPanel('brumal'), await openPanel('brumal')]
  const readRows = (panel: typeof noon) => panel.read().liveCategories
  const nameRows = (panel: typeof noon) =>
    readRows(panel).categories.flatMap(({name, system}) => (system ? [] : [name]))
  const [first, second, third] = readRows(noon).categories.filter(({system}) => !system)
  // Each new row starts as 'Nueva categoría' and is renamed afterwards, so the rows of two panels
  // begin alike and still have to end up with different ids.
  const addRow = (panel: typeof noon, name: string) => {
    const rows = addLiveCategory(readRows(panel), 'Nueva categoría')
    panel.store.patchTheme({liveCategories: renameLiveCategory(rows, rows.categories.at(-1)!.id, name)})
  }
  addRow(noon, 'Navidad')
  noon.store.patchTheme({liveCategories: removeLiveCategory(readRows(noon), second.id)})
  noon.store.patchTheme({
    liveCategories: setChannelInCategory(readRows(noon), first.id, 'https://a.b/1', true),
  })
  await noon.store.saveCategories()

  // Morning's rows still have the second one, which noon has removed, and lack 'Navidad'. Saving
  // them as they stand would undo noon's work, so the changes have to be merged row by row.
  addRow(morning, 'Verano')
  morning.store.patchTheme({liveCategories: renameLiveCategory(readRows(morning), first.id, 'Lo mejor')})
  morning.store.patchTheme({liveCategories: removeLiveCategory(readRows(morning), third.id)})
  await morning.store.saveCategories()
  expect(readAlerts()).toEqual(['Guardado', 'Guardado'])

  await noon.store.loadThemeSummary()
  // Of four rows at the start two are removed, and each panel adds one; the first has noon's
  // channel and morning's name. With the system row that makes five ids.
  expect(nameRows(noon)).toEqual(['Lo mejor', 'Cultura y música', 'Navidad', 'Verano'])
  expect(readRows(noon).categories.find(({id}) => id === first.id)!.channelKeys).toContain('https://a.b/1')
  expect(new Set(readRows(noon).categories.map(({id}) => id)).size).toBe(5)
  expect(readRows(morning)).toEqual(readRows(noon))
})

test('two people’s first rows both began with the list’s: what one of them removed is gone', async () => {
  const [morning, noon] = [await openPanel('nubera'), await openPanel('nubera')]
  // The company has saved no rows yet, so each panel derives its starting rows from the channel
  // list.
  const listRows = ({read, store}: typeof noon) => {
    const channels = getSortedLiveChannels(store.getView().temaActual?.channelsCatalog)
    return resolvePanelLiveCategoriesConfig(read().liveCategories, channels).config
  }
  noon.store.patchTheme({liveCategories: removeLiveCategory(listRows(noon), 'generales')})
  await noon.store.saveCategories()

  // These rows still have 'generales'. Measured against the list's rows just 'Verano' is new, so
  // morning has not put 'generales' back, and it stays removed.
  morning.store.patchTheme({liveCategories: addLiveCategory(listRows(morning), 'Verano')})
  // Its answer has the colleague's rows, too.
  await morning.store.persistPanelLogoUrl('https://a.b/c.png')
  await morning.store.saveCategories()
  const {liveCategories} = mapTemaEmpresaToThemeForm(await fetchPanelTemaEmpresaFull(morning.companyKey))
  expect(liveCategories.categories.map(({id}) => id)).toEqual([
    'todos-los-canales',
    'deportes',
    'noticias',
    'verano',
  ])
})

test('only rows of the newest list become the company’s own, and none where a colleague chose some', async () => {
  const {store, companyKey} = await openPanel('nubera')
  const {id} = (await loginPanelEmpresa({username: 'nubera', password: 'demo1234'}))!.company!
  // The list changes after the panel has read its catalog. The rows saved below have to come from
  // the new channels: grouping by them gives the same as grouping with no saved rows.
  await updatePanelChannelIntegration({id, iptvPlaylistUrl: `${backend.origin}/lists/brumal.m3u`})
  await syncPanelTvSources(companyKey)
  await store.saveCategories()
  const look = await fetchPanelTemaEmpresaFull(companyKey)
  const channels = getSortedLiveChannels(look!.channelsCatalog)
  const rows = groupLiveChannelsByCategory(channels, look!.liveCategoriesJson)
  expect(look!.liveCategoriesJson).not.toBeNull()
  expect(rows).toEqual(groupLiveChannelsByCategory(channels))

  const morning = await openPanel('cercana')
  const liveCategoriesJson = serializeLiveCategoriesJson(addLiveCategory(emptyLiveCategoriesConfig(), 'Mía'))
  await saveGuardarTemaEmpresa({companyKey: morning.companyKey, liveCategoriesJson})
  // Nothing was edited here, so the colleague's choice stays; the press is still answered as
  // saved.
  await morning.store.saveCategories()
  expect(await fetchPanelTemaEmpresaFull(morning.companyKey)).toMatchObject({liveCategoriesJson})
  expect(readAlerts()).toEqual(['Guardado', 'Guardado'])
})

test('the name that a colleague gave the look stays once the company was read anew', async () => {
  const {store, host} = await openPanel('nubera')
  await updatePanelClientPersonalization({id: host.company.id, tema: 'Verano'})
  // setHost hands in the company as it was read anew. The name in it is no edit, so the save sends
  // the id alone.
  store.setHost({...host, company: {...host.company, tema: 'Verano'}})
  expect(store.getView().edited.tema).toBe('Verano')
  store.patchTheme({footerText: 'Nuevo'})
  await store.handleSubmit()
  expect((await readChanges('updateClient')).at(-1)).toEqual({id: host.company.id})
})

test('two first looks of a company: the second is no longer saved whole', async () => {
  // Both panels are told that there is no look. By the time morning saves, one exists, and sending
  // the whole form would blank the colleague's name and colour.
  await backend.next({on: 'temaEmpresa', times: 2, value: null})
  const [morning, noon] = [await openPanel('vacia'), await openPanel('vacia')]
  noon.store.patchTheme({appName: 'De otro', primaryColor: '#aa0000'})
  await noon.store.handleSubmit()
  morning.store.patchTheme({footerText: 'Nuevo'})
  await morning.store.handleSubmit()
  expect(morning.read()).toMatchObject({appName: 'De otro', primaryColor: '#aa0000', footerText: 'Nuevo'})
})

test.each([
  ['updateClient', 'No se pudo guardar'],
  ['guardarTemaEmpresa', 'No se pudo guardar en base de datos'],
])('an empty answer to %s is no success: all of it goes out again', async (on, message) => {
  const {store, told} = await openPanel('brumal')
  store.patchTheme({footerText: 'Nuevo'})
  store.patchTheme({welcomeText: 'Hola'})
  // null arrives without an error, so the store has to check the answer itself. The changes stay
  // pending, and the second submit must send both fields, whichever request came back empty.
  await backend.next({on, value: null})
  await store.handleSubmit()
  expect(openAppAlerts.get()).toMatchObject([{title: 'Error', message}])
  readAlerts()
  expect(told).not.toContainEqual(expect.objectContaining({streamReconnectDelaySec: 12}))
  await store.handleSubmit()
  expect(readAlerts()).toEqual(['Guardado'])
  expect((await readSaves()).at(-1)).toMatchObject({footerText: 'Nuevo', welcomeText: 'Hola'})
})

test('the modules are the operator’s: a save sends none and hands on what the server says', async () => {
  const {store, told} = await openPanel('nubera')
  // With this tema, the app name typed next is what the company's theme gets called: the host
  // hears 'Mi TV'.
  store.edit({tema: 'DEFAULT'})
  store.patchTheme({appName: 'Mi TV'})
  await store.handleSubmit()
  // No permission is among the sent fields, so permitirRadio and permitirTvEnVivo in the last
  // entry can't come from the panel's request.
  expect(Object.keys((await readChanges('updateClient'))[0])).toEqual(['id', 'tema'])
  expect(told).toMatchObject([
    {tema: 'Mi TV'},
    {tema: 'Mi TV', permitirRadio: false, permitirTvEnVivo: true, streamReconnectDelaySec: 12},
  ])
  expect(store.getView().temasDisponibles).toContain('Mi TV')
})

test('answers that come after a logout reach nobody', async () => {
  const {store, leave, told, session, companyKey} = await openPanel('brumal')
  store.patchTheme({footerText: 'Tarde'})
  const save = store.handleSubmit()
  leave()
  // The save is already under way, so the backend still stores it. Leaving the page alone doesn't
  // silence a store, as the next test shows; it is the lost session that keeps alerts and
  // callbacks back.
  session.isSignedIn = false
  await save
  expect(readAlerts()).toEqual([])
  expect(told).toEqual([])
  expect(await fetchPanelTemaEmpresaFull(companyKey)).toMatchObject({footerText: 'Tarde'})
})

test('whoever left for the television during a save is told, and finds it when they come back', async () => {
  const {store, leave, told} = await openPanel('brumal')
  await backend.next({on: 'guardarTemaEmpresa', delayMs: 100})
  store.patchTheme({footerText: 'Tarde'})
  const save = store.handleSubmit()
  leave()
  const again = await openPanel('brumal')
  // The new panel opens while the first one's save may still be running, and has to show its text
  // all the same.
  expect(again.read().footerText).toBe('Tarde')
  await save
  expect(readAlerts()).toEqual(['Guardado'])
  expect(told.at(-1)).toMatchObject({streamReconnectDelaySec: 12})
})

test('one save at a time: a logo picked during a save waits for it', async () => {
  const {store, read} = await openPanel('brumal')
  await backend.next({on: 'guardarTemaEmpresa', delayMs: 50})
  store.patchTheme({primaryColor: '#112233'})
  const saves = [store.handleSubmit(), store.persistPanelLogoUrl(null), store.handleSubmit()]
  await Promise.all(saves)
  // Three calls, two requests: the last submit runs after the others and finds nothing left to
  // send.
  expect(await readSaves()).toMatchObject([{primaryColor: '#112233'}, {logoUrl: null}])
  expect(read()).toMatchObject({primaryColor: '#112233', logoUrl: null})
})

test('a picture that no save would take along is refused before anything is saved', async () => {
  const {store} = await openPanel('brumal')
  store.patchTheme({loginTheme: {logoUrl: `data:image/png;base64,${'A'.repeat(600_000)}`}})
  await store.handleSubmit()
  expect(readAlerts()).toEqual(['Archivo demasiado grande'])
  // A save sends updateClient first. A refusal after it would leave the company changed and the
  // look not.
  expect((await backend.listCalls()).map(({on}) => on)).not.toContain('updateClient')
})

test('a company without a look can be reset, saved and deleted', async () => {
  await backend.next({on: 'temaEmpresa', value: null})
  const {store, read} = await openPanel('vacia')
  store.patchTheme({appName: 'Nueva'})
  store.resetPersonalizationFromSaved()
  expect(readAlerts('Restablecer')).toEqual(['¿Restablecer cambios?'])
  expect(read().appName).toBe('')
  store.patchTheme({appName: 'Nueva'})
  await store.handleSubmit()
  expect(readAlerts()).toEqual(['Guardado'])
  // Viewers keep the colours that they had: a company that has chosen none has a dark page.
  const unchosen = {primaryColor: null, secondaryColor: null, backgroundColor: null, textColor: null}
  // The first look goes out whole, also with fields that nobody touched, such as the radius of 10,
  // and with null for colours that nobody picked.
  expect(await readSaves()).toMatchObject([
    {appName: 'Nueva', borderRadius: 10, welcomeText: null, ...unchosen},
  ])
  store.patchTheme({backgroundColor: '#FFFFFF', primaryColor: '#000000'})
  await store.handleSubmit()
  expect(readAlerts()).toEqual(['Guardado'])
  expect((await readSaves())[1]).toMatchObject({backgroundColor: '#FFFFFF', primaryColor: '#000000'})

  store.handleBorrarPersonalizacion()
  readAlerts('Borrar')
  while (store.getView().loading) await new Promise(resolve => setTimeout(resolve, 5))
  expect(readAlerts()).toEqual(['Listo'])
  // With its look gone, the company is back to the name 'default', which is also the one theme
  // left to choose.
  expect(store.getView()).toMatchObject({
    edited: {tema: 'default', themeForm: {appName: ''}},
    temasDisponibles: ['default'],
  })
})
