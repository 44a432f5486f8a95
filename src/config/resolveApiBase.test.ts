/*
 * Checks which backend, panel and proxy addresses come out of the build settings and the place
 * where the app runs. Each test calls load with its surroundings: a url stands for a browser page,
 * its absence for a device, and devServer for the machine that serves the app in development. The
 * functions that load returns are then called with the test's inputs.
 */
import {withSettings} from './withSettings.fake'

type Surroundings = Parameters<typeof withSettings>[0]

/**
 * The modules are required inside the callback because constants are computed from the settings
 * while they load, as publicPlaylistProxy is; an import at the top would run before the settings
 * are in place.
 */
const load = (surroundings: Surroundings) =>
  withSettings(surroundings, () => ({
    ...(require('./resolveApiBase') as typeof import('./resolveApiBase')),
    ...(require('./deriveBackendOriginFromWebOrigin') as typeof import('./deriveBackendOriginFromWebOrigin')),
    ...(require('./proxyOrigins') as typeof import('./proxyOrigins')),
  }))

const demo = 'https://tovix-backend-demo.tovix.example/'
const local = {TOVIX_BACKEND: 'http://localhost:4100'}
const localMode = {...local, TOVIX_USE_LOCAL_BACKEND: '1'}

test.each<[string, Surroundings, string]>([
  ['a device without a backend', {}, demo],
  ['a device with a backend on "localhost"', {build: local}, demo],
  [
    'a device with one in its network',
    {build: {TOVIX_BACKEND: 'http://192.168.1.10:4100'}},
    'http://192.168.1.10:4100/',
  ],
  ['a device in local mode', {build: localMode, devServer: '192.168.1.5:8081'}, 'http://192.168.1.5:4100/'],
  ['an emulator in local mode', {build: localMode}, 'http://10.0.2.2:4100/'],
  ['a page on localhost', {url: 'http://localhost:8081'}, 'http://localhost:4100/'],
  ['a page by address', {url: 'http://192.168.1.20:8081'}, 'http://192.168.1.20:4100/'],
  [
    'a public page with a local backend',
    {build: local, url: 'https://tv.acme.example'},
    'https://tv.acme.example/',
  ],
])('%s finds its backend', (_, surroundings, expected) => {
  const {resolveApiBase} = load({
    ...surroundings,
    build: {TOVIX_DOMAIN_BASE: 'tv.example', ...surroundings.build},
  })
  // Asked with and without a company key, since the key must make no difference to the base.
  expect([resolveApiBase('acme__x1'), resolveApiBase()]).toEqual([expected, expected])
})

// A demo host leads to the shared demo backend whatever company follows it, a backend host stays
// as it is, and a mapped host gets TOVIX_BACKEND.
test.each([
  ['https://tovix.tv.example', 'https://tovix-backend.tv.example/'],
  ['https://tovix-demo.tv.example', 'https://tovix-backend-demo.tv.example/'],
  ['https://tovix-demo-acme.tv.example/', 'https://tovix-backend-demo.tv.example/'],
  ['tovix-acme.tv.example', 'https://tovix-backend-acme.tv.example/'],
  ['https://tovix.shop.example', 'https://tovix-backend.shop.example/'],
  ['https://tovix-backend-acme.tv.example', 'https://tovix-backend-acme.tv.example/'],
  ['https://mapped.example', 'https://api.example/'],
  ['https://other.example', ''],
])('the backend of the web app at %s', (origin, expected) => {
  const build = {
    TOVIX_DOMAIN_BASE: 'tv.example',
    TOVIX_BACKEND: 'https://api.example',
    TOVIX_DEMO_APP: 'pralumextv',
    TOVIX_DOMAIN_COMPANY_MAP: '{"mapped.example": "acme__x1"}',
  }
  expect(load({build}).deriveBackendOriginFromWebOrigin(origin)).toBe(expected)
})

test('the panel talks to its page, and on a local page to the panel backend', () => {
  // Both backends are set, so the local page also shows that the panel's own goes before the
  // general one.
  const build = {TOVIX_BACKEND: 'https://api.example', TOVIX_PANEL_BACKEND: 'https://panel.example'}
  expect(load({build, url: 'https://x.example/panel'}).resolvePanelApiBase('')).toBe('https://x.example/')
  expect(load({build, url: 'http://localhost:8081/panel'}).resolvePanelApiBase('')).toBe(
    'https://panel.example/',
  )
})

test('a proxy address on "localhost" is made usable on devices only', () => {
  const address = 'http://localhost:4100/stream?url=x#y'
  // This device has its backend on "localhost" and isn't in local mode, so the fallback address
  // replaces the origin.
  expect(load({build: local}).rewriteNativeLoopbackUrl(address)).toBe(`${demo}stream?url=x#y`)
  expect(load({build: local, url: 'http://localhost'}).rewriteNativeLoopbackUrl(address)).toBe(address)
})

test('streams go through the public playlist proxy, in local mode through the local backend', () => {
  const build = {TOVIX_PLAYLIST_PROXY_ORIGIN: 'https://proxy.example/'}
  expect(load({build}).resolveStreamProxyOrigin('http://10.0.0.2')).toBe('https://proxy.example/')
  expect(load({build: {...build, ...localMode}}).resolveStreamProxyOrigin('http://10.0.0.2')).toBe(
    'http://10.0.0.2/',
  )
})
