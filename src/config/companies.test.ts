import {withSettings} from './withSettings.fake'

type Surroundings = Parameters<typeof withSettings>[0]

const load = (surroundings: Surroundings) =>
  withSettings(surroundings, () => ({
    ...(require('./companyKeyRefsEquivalent') as typeof import('./companyKeyRefsEquivalent')),
    ...(require('./companyTokens') as typeof import('./companyTokens')),
    ...(require('./nativeBootstrapHostnames') as typeof import('./nativeBootstrapHostnames')),
    ...(require('./packagedApps') as typeof import('./packagedApps')),
    ...(require('./themeShells') as typeof import('./themeShells')),
    ...(require('./webCompanyKey') as typeof import('./webCompanyKey')),
    ...(require('./webCompanyLookup') as typeof import('./webCompanyLookup')),
  }))

const edition = {TOVIX_DEMO_APP: 'pralumextv'}
const flagship = {TOVIX_DEMO_APP: 'lumatrix'}

test.each([
  ['', '', true],
  ['', 'acme__a1', false],
  ['acme__a1', ' acme__b2 ', true],
  ['acme__a1', 'acme', true],
  ['Norte_tv__a1', 'norte_radio__b2', true],
  ['sur_tv__a1', 'sur_radio__b2', false],
  ['acme__a1', 'ACME__a1', false],
])('keys "%s" and "%s" name one company: %s', (a, b, expected) => {
  expect(load({}).companyKeyRefsEquivalent(a, b)).toBe(expected)
})

test.each([
  ['Pralumex_Sur__abc', 'pralumextv'],
  ['xx-pralumex', 'pralumextv'],
  ['lumatrix__abc', 'lumatrix'],
  ['__', ''],
  ['brumal__t1', ''],
])('the packaged app of company %s is "%s"', (key, expected) => {
  expect(load({}).matchPackagedAppIdByCompanyKey(key)).toBe(expected)
})

test('an edition takes any company but those of other apps; the flagship only its own', () => {
  const accepts = (build: Record<string, string>, token: string) =>
    load({build}).deployCompanyTokenMatchesPackagedApp(token)
  expect(['vantoro__a', 'brumal__t1', ''].map(token => accepts(edition, token))).toEqual([false, true, true])
  expect(accepts(flagship, 'brumal__t1')).toBe(false)
  expect(accepts({...flagship, TOVIX_COMPANY_TOKEN: 'brumal__c9'}, 'brumal__t1')).toBe(true)
  expect(load({build: flagship}).resolveDeployCompanyTokenForPackagedApp(' brumal__t1 ')).toBe('brumal__t1')
})

test('a company without a packaged app of its own gets the look of an edition, not of the flagship', () => {
  expect(load({build: flagship}).resolveCompanyThemeShell('brumal__t1')).toEqual({})
  expect(load({build: edition}).resolveCompanyThemeShell('')).toEqual({})
  expect(load({build: edition}).resolveCompanyThemeShell('brumal__t1')).toMatchObject({appName: 'PralumexTv'})
  expect(load({build: edition}).resolveCompanyThemeShell('lumatrix')).toMatchObject({textColor: '#EAF2FF'})
})

test.each([
  [{hostname: 'tv.example', companyKeyFromSync: 'brumal__t1'}, false, true],
  [{hostname: 'localhost'}, true, false],
  [{hostname: ''}, true, false],
  [{hostname: 'tv.example'}, true, true],
  [{hostname: '', companyKeyFromSync: 'vantoro__a'}, false, false],
])('a page %j looks its company up: edition %s, flagship %s', (page, inEdition, inFlagship) => {
  expect(load({build: edition}).needsAsyncHostnameCompanyResolve(page)).toBe(inEdition)
  expect(load({build: flagship}).needsAsyncHostnameCompanyResolve(page)).toBe(inFlagship)
})

test.each([
  ['/otra?companyKey=acme__x1', 'acme__x1'],
  ['/brumal?companyKey=%20&companyToken=acme', 'brumal'],
  ['/a%20b/c', 'a b'],
  ['/%E0%A', '%E0%A'],
  ['/Panel', 'mapped__t1'],
  ['/empresa/acme/api-crm/wizard', 'mapped__t1'],
])('the address %s names company "%s"', (path, expected) => {
  const build = {...edition, TOVIX_DOMAIN_COMPANY_MAP: '{"tv.example": "mapped__t1"}'}
  const [pathname, searchParams] = path.split('?')
  const page = {pathname, searchParams, hostname: 'TV.example'}
  expect(load({build}).resolveCompanyKeyFromWebSync(page)).toBe(expected)
})

test('a company has its public address by the host map, else by its name', () => {
  const build = {
    TOVIX_DEMO_APP: 'pralumextv',
    TOVIX_DOMAIN_BASE: 'tv.example',
    TOVIX_DOMAIN_COMPANY_MAP: '{"own.example": "acme__x1"}',
  }
  const {resolveCompanyPublicOrigin, deriveCompanyHostSlug} = load({build})
  expect(resolveCompanyPublicOrigin({companyToken: 'acme__x1'})).toBe('https://own.example')
  expect(resolveCompanyPublicOrigin({clientKey: 'shop_tv__k3'})).toBe('https://pralumextv-shop-tv.tv.example')
  expect(resolveCompanyPublicOrigin({name: 'Acme'})).toBe('')
  expect(deriveCompanyHostSlug('cmp_42__x9', 'Señal Única TV')).toBe('senal-unica-tv')
})

test('a device asks for its company under these host names', () => {
  const build = {
    TOVIX_DEMO_APP: 'acmetv',
    TOVIX_DOMAIN_BASE: 'tv.example',
    TOVIX_NATIVE_COMPANY_HOSTNAME: 'https://Own.example/',
  }
  expect(load({build}).resolveNativeBootstrapHostnames()).toEqual([
    'own.example',
    'acmetv.tv.example',
    'acmetv',
    'tovix-acme.tv.example',
    'tovix-acme',
    'tovix-demo-acme.tv.example',
    'tovix-demo-acme',
    'tovix-acmetv.tv.example',
    'tovix-acmetv',
    'tovix-demo-acmetv.tv.example',
    'tovix-demo-acmetv',
  ])
})
