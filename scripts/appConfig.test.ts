import {readFileSync} from 'node:fs'
import deploy from '../src/config/deployApps.json'

function readConfig(env: Record<string, string>, version = '4.0.1') {
  jest.resetModules()
  jest.replaceProperty(process, 'env', {...process.env, ...env})
  const apps = Object.entries(deploy.apps).map(([id, app]) => [id, {...app, version}])
  jest.doMock('../src/config/deployApps.json', () => ({...deploy, apps: Object.fromEntries(apps)}))
  return require('../app.config').default
}
afterEach(() => jest.restoreAllMocks())

test('no two packaged apps share a banner', () => {
  const banners = Object.keys(deploy.apps).map(id => {
    const {plugins} = readConfig({TOVIX_APP: id})
    const [, {androidTVBanner}] = plugins.find(([name]: string[]) => name.endsWith('config-tv'))
    return readFileSync(androidTVBanner, 'base64')
  })
  expect(new Set(banners).size).toBe(banners.length)
})

test('each package has a higher code than those before it', () => {
  const codes = ['4.0.1', '4.0.99', '4.0.100', '4.1.0', '4.10.0', '10.0.0'].flatMap(version =>
    ['1', '0'].map(EXPO_TV => readConfig({EXPO_TV}, version).android.versionCode),
  )
  expect(codes).toEqual([...new Set(codes)].sort((a, b) => a - b))
  // More than stores take.
  expect(codes.at(-1)).toBeLessThan(2_100_000_000)
})

test.each(['4.1.0-beta', '4.1', '4.0.1000'])(
  'a version that has no code, such as %s, builds nothing',
  version => {
    expect(() => readConfig({}, version)).toThrow(version)
  },
)
