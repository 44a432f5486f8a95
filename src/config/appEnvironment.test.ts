import {withSettings} from './withSettings.fake'

const load = (surroundings: Parameters<typeof withSettings>[0]) =>
  withSettings(surroundings, () => require('./appEnvironment') as typeof import('./appEnvironment'))

test.each([
  ['a backend', {TOVIX_BACKEND: 'https://api.example/graphql'}, 'https://api.example/'],
  ['its other name', {TOVIX_BACKEND_ORIGIN: 'https://api.example'}, 'https://api.example/'],
  ['a path before graphql', {TOVIX_BACKEND: 'https://api.example/api/graphql//'}, 'https://api.example/api/'],
  ['the web origin', {TOVIX_WEB_ORIGIN: 'https://tv.example'}, 'https://tv.example/'],
  [
    'only an app and a domain',
    {TOVIX_DEMO_APP: 'acmetv', TOVIX_DOMAIN_BASE: '.tv.example'},
    'https://acmetv.tv.example/',
  ],
  ['nothing', {}, ''],
])('the API base comes from %s', (_, build, expected) => {
  const {API_BASE, FREE_INSTANCE_API_BASE} = load({build})
  expect([API_BASE, FREE_INSTANCE_API_BASE]).toEqual([expected, expected])
})

test('the page wins over the build, but not with blanks, and never over what the build fixed', () => {
  const build = {TOVIX_BACKEND: 'https://built.example', TOVIX_USE_LOCAL_BACKEND: '0'}
  const page = {TOVIX_BACKEND: 'https://page.example', TOVIX_USE_LOCAL_BACKEND: '1'}
  const environment = load({build, page})
  expect(environment.API_BASE).toBe('https://page.example/')
  expect(environment.BUILD_BACKEND_BASE).toBe('https://built.example/')
  expect(environment.isLocalBackendDevMode()).toBe(false)
  expect(load({build, page: {TOVIX_BACKEND: '  '}}).API_BASE).toBe('https://built.example/')
})

test('the host map keeps the hosts of companies that this edition serves', () => {
  const map = {
    ' Tv.Acme.example ': ' acme__x1 ',
    'b.example': '',
    'c.example': 0,
    'd.example': 'vantorotv__a',
  }
  const build = {TOVIX_DEMO_APP: 'pralumextv', TOVIX_DOMAIN_COMPANY_MAP: JSON.stringify(map)}
  expect(load({build}).DOMAIN_COMPANY_MAP).toEqual({'tv.acme.example': 'acme__x1'})
  expect(load({build: {TOVIX_DOMAIN_COMPANY_MAP: '["a"]'}}).DOMAIN_COMPANY_MAP).toEqual({})
  expect(load({build: {TOVIX_DOMAIN_COMPANY_MAP: '{'}}).DOMAIN_COMPANY_MAP).toEqual({})
})

test.each([
  [' On ', true, true],
  ['enabled', false, true],
  ['off', false, false],
])('the word "%s" for a switch', (word, isLocal, isDirect) => {
  const environment = load({build: {TOVIX_USE_LOCAL_BACKEND: word, TOVIX_DIRECT_PLAYBACK: word}})
  expect([environment.isLocalBackendDevMode(), environment.isDirectPlaybackEnabled()]).toEqual([
    isLocal,
    isDirect,
  ])
})

test('the settings log names no company token', () => {
  const info = jest.spyOn(console, 'info').mockImplementation(() => {})
  load({build: {TOVIX_ENV_DEBUG: '1', TOVIX_DEMO_APP: 'pralumextv', TOVIX_COMPANY_TOKEN: 'acme__x1'}})
  const lines = info.mock.calls.flat()
  expect(lines).toContain('[tovix-frontend][env] TOVIX_COMPANY_TOKEN(raw)=(set)')
  expect(lines.join()).not.toContain('acme__x1')
})
