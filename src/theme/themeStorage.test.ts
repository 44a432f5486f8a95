/*
 * Checks how drafts, saved themes and configurations go into browser storage and come back, with a
 * map in place of the real store. The tests share that map, so it is emptied after each one.
 * Several of them write raw text straight to the store, to show what the readers make of damaged
 * or mistyped data.
 */
import {DEFAULT_CONFIG} from '../config/defaultConfig'
import {keyValueStore} from '../platform/keyValueStore'
import {buildPanelThemeDraft} from './buildPanelThemeDraft'
import {
  clearThemeDraftForCompany,
  loadConfig,
  readPersistedTheme,
  readThemeDraft,
  readThemeDraftAny,
  saveConfig,
  writePersistedTheme,
  writeThemeDraftForCompany,
} from './themeStorage'

// themeStorage picks its store once, while it loads. Without this value it could have none, and
// writes would do nothing.
jest.mock('../platform/device', () => ({isBrowser: true}))
jest.mock('../platform/keyValueStore', () => {
  // The map is made inside the factory because Jest lifts jest.mock above the imports, before
  // outer variables have their values.
  const items = new Map<string, string>()
  return {
    keyValueStore: {
      get: (key: string) => items.get(key) ?? null,
      // Map.set returns the map, so this is true, which writeThemeDraft takes as stored.
      set: (key: string, value: string) => Boolean(items.set(key, value)),
      remove: (key: string) => items.delete(key),
      keys: () => [...items.keys()],
    },
  }
})

afterEach(() => {
  for (const key of keyValueStore.keys()) keyValueStore.remove(key)
})

test('a draft is kept once under each key of its company', () => {
  // Trimmed, the first two names are equal and the third is empty, so one key remains.
  const company = {companyToken: 'acme__x1', clientKey: ' acme__x1 ', claveEmpresa: ''}
  writeThemeDraftForCompany(company, buildPanelThemeDraft({appName: 'Acme'}))
  expect(keyValueStore.keys()).toEqual(['tovix_theme_draft_acme__x1'])
  expect(readThemeDraftAny('', 'other', ' acme__x1 ')).toMatchObject({appName: 'Acme'})
  clearThemeDraftForCompany('acme__x1')
  expect(readThemeDraft('acme__x1')).toBeNull()
})

test('an unreadable draft is none, and the log says why', () => {
  const error = jest.spyOn(console, 'error').mockImplementation()
  keyValueStore.set('tovix_theme_draft_acme', '{broken')
  expect(readThemeDraft('acme')).toBeNull()
  expect(error).toHaveBeenCalledWith('readThemeDraft error', expect.anything())
  error.mockRestore()
})

test('the copy of a saved theme holds neither catalog nor passwords', () => {
  const theme = {
    appName: 'Acme',
    splashThemeJson: '{"splashText":"Hola"}',
    channelsCatalog: [{name: 'Uno', streamUrl: 'http://tv.example/live/ana/secreto/1.ts'}],
    channelsList: ['Uno'],
    epgPrograms: [],
    iptvPlaylistUrl: 'http://tv.example/get.php?username=ana&password=secreto',
    epgUrl: 'http://tv.example/xmltv.php?username=ana&password=secreto',
  }
  writePersistedTheme('acme', theme)
  expect(keyValueStore.get('tovix_theme_persisted_acme')).not.toMatch(/secreto|channels|epgPrograms/)
  // The caller's theme must keep its catalog; only the stored copy goes without.
  expect(theme.channelsCatalog).toHaveLength(1)
  expect(readPersistedTheme('acme')).toMatchObject({appName: 'Acme', splashText: 'Hola'})
})

// The first four parse but are no records, the last one throws. toBe asks for the default object
// itself, not a copy.
test.each(['null', '5', '[]', '"text"', '{broken'])('a stored configuration of %s is the default', stored => {
  keyValueStore.set('tovix_config_acme', stored)
  expect(loadConfig(DEFAULT_CONFIG, 'acme')).toBe(DEFAULT_CONFIG)
})

test('stored values of a wrong type count as absent', () => {
  keyValueStore.set('tovix_config_acme', '{"companyKey": 5, "tema": "uno"}')
  // The number 5 is dropped and the default companyKey stays, while the text "uno" replaces the
  // default tema.
  expect(loadConfig(DEFAULT_CONFIG, 'acme')).toEqual({...DEFAULT_CONFIG, tema: 'uno'})
  keyValueStore.set('tovix_theme_draft_acme', '{"logoUrl": {}, "channelsCatalog": 5, "appName": "Acme"}')
  expect(readThemeDraft('acme')).toEqual({appName: 'Acme'})
})

test('each company has its configuration', () => {
  saveConfig({...DEFAULT_CONFIG, tema: 'uno'}, ' acme ')
  // Without a company the configuration goes under the bare key, which the empty string below
  // reads again.
  saveConfig({...DEFAULT_CONFIG, tema: 'sin clave'})
  expect(loadConfig(DEFAULT_CONFIG, 'acme').tema).toBe('uno')
  expect(loadConfig(DEFAULT_CONFIG, '').tema).toBe('sin clave')
})
