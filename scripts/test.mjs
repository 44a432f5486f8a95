// npm test: everything that must hold before a change lands. Ends with "N passed, N failed".
import {spawnSync} from 'node:child_process'
import {cpSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {findChromium} from './findChromium.mjs'
import {findNewSyntax} from './findNewSyntax.mjs'
import {findPasswords} from './findPasswords.mjs'
import {checkNode, exportApp, giveUp, installPackages, prepareSettings, root, run} from './prepare.mjs'

checkNode()
installPackages()
installBrowser()
await prepareSettings()

const results = mkdtempSync(join(tmpdir(), 'tovix-test-'))
let passed = 0
let failed = 0
let retried = []

await step('Types, browser files', () => run('typescript/bin/tsc', ['-p', 'tsconfig.json']))
await step('Types, device files', () => run('typescript/bin/tsc', ['-p', 'tsconfig.device.json']))
await step('Format and lint', () => run('@biomejs/biome/bin/biome', ['check', '--error-on-warnings']))
await tests('Rules and screens', countJest)
await step('Web bundle', async () => (await exportApp('web', 'dist')) || findNewSyntax('dist'))
await step('Android bundle', () => exportApp('android', join(results, 'android')))
await step('No password in the bundles', () => findPasswords(['dist', join(results, 'android')]))
await step('Android project, phone', () => prebuild('0'))
await step('Android project, TV', () => prebuild('1'))
await tests('Journeys in the browser', countPlaywright)

rmSync(results, {recursive: true, force: true})
for (const name of retried) console.log(`• Passed only at its second try: ${name}`)
console.log(`${passed} passed, ${failed} failed`)
process.exit(failed > 0 || passed === 0 ? 1 : 0)

async function step(name, work) {
  const started = Date.now()
  const isGood = (await work()) === 0
  if (isGood) passed++
  else failed++
  tell(name, isGood ? 'passed' : 'FAILED', started)
}

async function tests(name, count) {
  const started = Date.now()
  const counts = await count()
  passed += counts.passed
  failed += counts.failed
  tell(name, `${counts.passed} passed, ${counts.failed} FAILED`.replace(', 0 FAILED', ''), started)
}

function tell(name, result, started) {
  console.log(`• ${name}: ${result} (${Math.round((Date.now() - started) / 1000)} s)`)
}

async function countJest() {
  const file = join(results, 'jest.json')
  const code = await run('jest/bin/jest.js', ['--silent', '--json', `--outputFile=${file}`], {quiet: true})
  if (!existsSync(file)) return {passed: 0, failed: 1}
  const {numPassedTests, numFailedTests, numRuntimeErrorTestSuites} = JSON.parse(readFileSync(file, 'utf8'))
  const isSilentFailure = code !== 0 && numFailedTests + numRuntimeErrorTestSuites === 0
  return {
    passed: numPassedTests,
    failed: numFailedTests + numRuntimeErrorTestSuites + (isSilentFailure ? 1 : 0),
  }
}

async function countPlaywright() {
  const file = join(results, 'playwright.json')
  const code = await run('@playwright/test/cli.js', ['test', '--reporter=list,json'], {
    env: {PLAYWRIGHT_JSON_OUTPUT_NAME: file},
  })
  if (!existsSync(file)) return {passed: 0, failed: 1}
  const {stats, suites} = JSON.parse(readFileSync(file, 'utf8'))
  retried = suites.flatMap(listRetried)
  return {
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected + (code !== 0 && !stats.unexpected ? 1 : 0),
  }
}

function listRetried({specs, suites = []}) {
  const names = specs
    .filter(({tests}) => tests.some(({status}) => status === 'flaky'))
    .map(({file, line, title}) => `e2e/${file}:${line} › ${title}`)
  return [...names, ...suites.flatMap(listRetried)]
}

/** In a copy: the native project isn't kept here. */
async function prebuild(isTv) {
  const copy = mkdtempSync(join(results, 'prebuild-'))
  for (const name of ['app.config.ts', 'babel.config.js', 'package.json', 'assets', 'src']) {
    cpSync(join(root, name), join(copy, name), {recursive: true})
  }
  symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'))
  const code = await run('expo/bin/cli', ['prebuild', copy, '--platform', 'android', '--no-install'], {
    env: {EXPO_TV: isTv, CI: '1'},
    quiet: true,
  })
  return code || countMissing(join(copy, 'android/app'))
}

/** What app.config.ts makes of the template. A plugin that runs later may write over it. */
function countMissing(folder) {
  const additions = [
    ['main/AndroidManifest.xml', /configChanges="[^"]*\bnavigation\b/],
    ['main/AndroidManifest.xml', /<activity [^>]*android:theme="@style\/AppTheme"/],
    ['values/styles.xml', /name="AppTheme"[\s\S]*?windowBackground">@color\/activityBackground</],
    ['values/colors.xml', /"activityBackground">#000000</],
    ['build.gradle', /versionCode \d{8}/],
    ['MainApplication.kt', /enableKeyDownEvents = true/],
    ['MainActivity.kt', /override fun onKeyDown\(/],
  ]
  const files = readdirSync(folder, {recursive: true})
  const missing = additions.filter(([name, added]) => {
    const file = files.find(path => path.endsWith(name))
    return !file || !added.test(readFileSync(join(folder, file), 'utf8'))
  })
  for (const [name, added] of missing) console.error(`${name} lacks what app.config.ts adds to it: ${added}`)
  return missing.length
}

function installBrowser() {
  const named = process.env.CHROMIUM
  if (named && !existsSync(named)) giveUp(`CHROMIUM must be the path of a browser, not "${named}".`)
  if (findChromium() && hasEmoji()) return
  const isRoot = process.getuid?.() === 0
  const hasApt = spawnSync('apt-get', ['--version']).status === 0
  if (isRoot && hasApt) {
    console.log('Installing Chromium and an emoji font …')
    const env = {...process.env, DEBIAN_FRONTEND: 'noninteractive'}
    spawnSync('apt-get', ['update', '-q'], {env})
    const names = ['chromium', 'fonts-noto-color-emoji']
    spawnSync('apt-get', ['install', '-y', '-q', '--no-install-recommends', ...names], {env})
  }
  if (!findChromium()) {
    giveUp(
      'The browser tests need Chromium: install it (Debian: apt install chromium) or name it in CHROMIUM.',
    )
  }
}

function hasEmoji() {
  if (process.platform !== 'linux') return true
  const {status, stdout} = spawnSync('fc-list', [':lang=und-zsye'], {encoding: 'utf8'})
  return status !== 0 || stdout.trim() !== ''
}
