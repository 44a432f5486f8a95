// What each command needs before its work: a fitting Node, the packages, the build's settings. Node's own modules only.
import {spawn, spawnSync} from 'node:child_process'
import {existsSync, readFileSync, writeFileSync} from 'node:fs'
import {fileURLToPath} from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** Ends the command with one line that says what to do. */
export function giveUp(line) {
  console.error(line)
  process.exit(1)
}

export function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    giveUp(`Node ${process.versions.node} is too old: install Node 20.19 or newer.`)
  }
}

/** Installs the packages when they are missing or the lock file has changed since. */
export function installPackages() {
  const lock = readFileSync(`${root}package-lock.json`, 'utf8')
  const mark = `${root}node_modules/.installed-lock`
  if (existsSync(mark) && readFileSync(mark, 'utf8') === lock) return
  console.log('Installing the packages …')
  const {status} = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0)
    giveUp('The packages could not be installed: check the network and run the command again.')
  writeFileSync(mark, lock)
}

export async function prepareSettings() {
  const {writeBuildSettings} = await import('./buildSettings.mjs')
  try {
    return writeBuildSettings(process.env.TOVIX_APP, process.env.TOVIX_PROFILE)
  } catch (error) {
    giveUp(error.message)
  }
}

/** Runs a tool of the project; answers its exit code. `quiet` shows its output only when it fails, `silent` only its errors. */
export function run(tool, args, {env = {}, quiet = false, silent = false} = {}) {
  return new Promise(resolve => {
    const child = spawn(process.execPath, [`${root}node_modules/${tool}`, ...args], {
      cwd: root,
      env: {...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env},
      stdio: ['ignore', silent ? 'ignore' : quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
    })
    let output = ''
    child.stdout?.on('data', text => (output += text))
    child.stderr?.on('data', text => (output += text))
    child.on('close', code => {
      if (quiet && code !== 0) console.error(output)
      resolve(code ?? 1)
    })
  })
}

export function exportApp(platform, folder) {
  return run('expo/bin/cli', ['export', '--platform', platform, '--output-dir', folder], {
    env: {CI: '1', NODE_ENV: 'production'},
    quiet: true,
  })
}
