/*
 * Checks the developer login against settings that the real build script makes, run in a Node
 * process of its own with the credentials in its environment.
 */
import {spawnSync} from 'node:child_process'

/** The settings of a build with these credentials, as they reach every visitor. */
function buildWith(username: string, password: string): Record<string, string> {
  const code = `import('./scripts/buildSettings.mjs').then(({readBuildSettings}) =>
    console.log(JSON.stringify(readBuildSettings('vantorotv', 'preview'))))`
  const env = {...process.env, DEVELOPER_GATE_USERNAME: username, DEVELOPER_GATE_PASSWORD: password}
  // The script's output must be the JSON alone, or the parse fails.
  return JSON.parse(spawnSync('node', ['-e', code], {encoding: 'utf8', env}).stdout)
}

test('lets in who knows the password, of which the build holds only a digest', async () => {
  const settings = buildWith('demo', 'Geheim ñ1')
  expect(JSON.stringify(settings)).not.toContain('Geheim')
  jest.doMock('../config/buildSettings.generated', () => ({buildSettings: settings}))
  // Required only here, after the mock is in place; an import at the top would load the real
  // settings.
  const {validateDeveloperCredentials}: typeof import('./developerSession') = require('./developerSession')

  // Case and outer spaces don't count in the user name, but in the password they do.
  expect(await validateDeveloperCredentials(' DEMO ', 'Geheim ñ1')).toBe(true)
  expect(await validateDeveloperCredentials('demo', 'Geheim ñ1 ')).toBe(false)
  expect(await validateDeveloperCredentials('otro', 'Geheim ñ1')).toBe(false)
})

test('without credentials in its settings nobody gets in', async () => {
  // Forgets the module loaded by the first test, which still holds that test's settings.
  jest.resetModules()
  jest.doMock('../config/buildSettings.generated', () => ({buildSettings: {}}))
  const {validateDeveloperCredentials}: typeof import('./developerSession') = require('./developerSession')
  expect(await validateDeveloperCredentials('', '')).toBe(false)
})
