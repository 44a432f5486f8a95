/*
 * Checks how a page address becomes the state the web app starts with, and how theme layers are
 * merged. The address reader is a mock while the rest of the start logic runs for real, so a test
 * that asks for a start state sets its page first, through `openPage` or by returning null.
 */
import {APP_BRAND_NAME} from '../config/brand'
import {readPageAddress} from '../platform/pageAddress'
import {mergeThemeLayers} from '../theme/mergeThemeLayers'
import {resolveCompanyKeyFromWizardPath, resolveRouteFromPath} from './webRoute'
import {resolveInitialWebAppState} from './webStartState'

jest.mock('../platform/pageAddress', () => ({readPageAddress: jest.fn()}))

/**
 * The local base lets a test pass just a path and a query: `/acme__x1?tovix_preview=1` splits into
 * the pathname `/acme__x1` and the search `?tovix_preview=1`.
 */
function openPage(path: string) {
  const {hostname, origin, protocol, pathname, search} = new URL(path, 'http://localhost:4100')
  jest.mocked(readPageAddress).mockReturnValue({hostname, origin, protocol, pathname, search})
  return resolveInitialWebAppState()
}

// The wizard pattern ignores case and needs at least one character for the company, so the doubled
// slash falls through to home. The other two paths are compared exactly, which is why `/Panel` is
// home as well.
test.each([
  ['/panel/', 'panel'],
  ['/developer', 'developer'],
  ['/EMPRESA/acme/API-CRM/wizard/', 'crm_wizard'],
  ['/empresa//api-crm/wizard', 'home'],
  ['/Panel', 'home'],
])('%s opens %s', (path, route) => expect(resolveRouteFromPath(path)).toBe(route))

test('the wizard works on the company of its path, not on any other that the address names', () => {
  expect(openPage('/empresa/vantoro__x1/api-crm/wizard?companyKey=otra')).toMatchObject({
    route: 'crm_wizard',
    companyKey: 'vantoro__x1',
    companyKeyPending: false,
  })
  expect(resolveCompanyKeyFromWizardPath('/empresa/a%20b/api-crm/wizard')).toBe('a b')
  // `%E0%A` is a broken escape that can't be decoded, so the raw text is kept instead of an error.
  expect(resolveCompanyKeyFromWizardPath('/empresa/%E0%A/api-crm/wizard')).toBe('%E0%A')
})

test('a known company starts without the colours of anybody else', () => {
  const {initialTheme, accessPreviewMode} = openPage('/acme__x1?tovix_preview=1')
  expect(accessPreviewMode).toBe(true)
  expect(initialTheme).toMatchObject({channelsTitle: 'Canales'})
  expect(initialTheme).not.toHaveProperty('primaryColor')
  expect(openPage('/?tovix_preview=true').accessPreviewMode).toBe(false)
})

test('without a page the company is still to be found', () => {
  jest.mocked(readPageAddress).mockReturnValue(null)
  expect(resolveInitialWebAppState()).toMatchObject({route: 'home', companyKey: '', companyKeyPending: true})
})

test.each([
  ['a name never chosen keeps the base', {appName: 'Vavur'}, {appName: 'DEFAULT'}, 'Vavur'],
  ['a chosen one wins', {appName: 'Vavur'}, {appName: ' Mi TV '}, 'Mi TV'],
  ['an empty base name stays empty', {appName: ''}, {appName: ' '}, ''],
  ['without any it is the app its own', {}, {}, APP_BRAND_NAME],
])('%s', (_, base, layer, appName) => expect(mergeThemeLayers(base, null, layer).appName).toBe(appName))

test('layers replace whole fields and leave the base alone', () => {
  const base = {appName: 'A', textColor: '#111', splashTheme: {splashText: 'a'}}
  // Merging is shallow: the layer's `splashTheme` takes the place of the whole base one, and
  // `splashText` is gone from the result.
  expect(mergeThemeLayers(base, {splashTheme: {logoSize: 50}})).toEqual({
    appName: 'A',
    textColor: '#111',
    splashTheme: {logoSize: 50},
  })
  expect(base.splashTheme).toEqual({splashText: 'a'})
})
