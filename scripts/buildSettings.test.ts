import {spawnSync} from 'node:child_process'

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
