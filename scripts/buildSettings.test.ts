import {spawnSync} from 'node:child_process'
import {profiles} from './builds.json'

test.each([
  ['vantoro', 'production', 'Unknown edition "vantoro". There are: lumatrix, pralumextv, vantorotv.\n'],
  ['vantorotv', 'beta', 'Unknown profile "beta" of vantorotv. There are: preview, production, local.\n'],
])('a build of %s with %s ends with one line', (edition, profile, line) => {
  const build = spawnSync('node', ['scripts/buildSettings.mjs', edition, profile], {encoding: 'utf8'})
  expect([build.status, build.stderr]).toEqual([1, line])
})

test('a build knows its edition by its settings alone; its environment wins over the profile', () => {
  const code = `import('./scripts/buildSettings.mjs').then(({readBuildSettings}) =>
    console.log(JSON.stringify(readBuildSettings('vantorotv', 'preview', {TOVIX_BACKEND: 'http://a', DEVELOPER_GATE_USERNAME: 'b', LEGACY_CUSTOMER_SCHEMA: '1', PATH: '/'}))))`
  const settings = JSON.parse(spawnSync('node', ['-e', code], {encoding: 'utf8'}).stdout)
  expect(settings).toMatchObject({
    TOVIX_APP_ID: 'vantorotv',
    TOVIX_BACKEND: 'http://a',
    DEVELOPER_GATE_USERNAME: 'b',
    LEGACY_CUSTOMER_SCHEMA: '1',
  })
  expect(settings).not.toHaveProperty('PATH')
})

test('whoever tries an edition with the local backend gets into its console', () => {
  const all = Object.values(profiles).flatMap(own => Object.values<{env: object}>(own))
  const local = all.map(({env}) => env).filter(env => JSON.stringify(env).includes('//localhost:'))
  const gate = {DEVELOPER_GATE_USERNAME: 'demo', DEVELOPER_GATE_PASSWORD: 'demo1234'}
  expect(local).toEqual(local.map(() => expect.objectContaining(gate)))
})
