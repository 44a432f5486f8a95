// What each command needs before its work: a fitting Node, the packages, the build's settings. Node's own modules only.
import {spawn, spawnSync} from 'node:child_process'
import {existsSync, readFileSync, writeFileSync} from 'node:fs'
import {fileURLToPath} from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

// Ended from outside, a process runs no "exit" handler, and the tools that it started would go on.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(1))

// npm passes its end on to the shell between them, which keeps it to itself.
const shell = process.ppid
if (process.env.npm_lifecycle_event) {
  setInterval(() => process.ppid !== shell && process.exit(1), 500).unref()
}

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
  // Without the tools that build the app, somebody had npm install or keep only what a server needs.
  const hasTools = existsSync(`${root}node_modules/tsx`)
  if (hasTools && existsSync(mark) && readFileSync(mark, 'utf8') === lock) return
  console.log('Installing the packages …')
  // Without a network npm would ask for each package again and again; what it has kept may do.
  const source = npm(['ping', '--fetch-retries=0', '--fetch-timeout=15000'], 'pipe')
  const isAway = source.status !== 0 && !/code E\d/.test(source.stderr)
  const options = isAway ? ['--offline', '--silent'] : ['--loglevel=error']
  const {status} = npm(['ci', '--no-audit', '--no-fund', ...options], 'inherit')
  if (status !== 0)
    giveUp('The packages could not be installed: check the network and run the command again.')
  writeFileSync(mark, lock)
}

const npm = (args, stdio) =>
  spawnSync('npm', args, {cwd: root, stdio, encoding: 'utf8', shell: process.platform === 'win32'})

/** `backend` takes the place of the local backend's usual address. */
export async function prepareSettings(backend) {
  const {writeBuildSettings} = await import('./buildSettings.mjs')
  try {
    return writeBuildSettings(process.env.TOVIX_APP, process.env.TOVIX_PROFILE, backend)
  } catch (error) {
    giveUp(error.message)
  }
}

/** Runs in this process. Its own message says what is wrong with a setting or the port. */
export async function startLocalBackend() {
  const {require: load} = await import('tsx/cjs/api')
  const {readSettings} = load('../backend/settings.ts', import.meta.url)
  const {startBackend} = load('../backend/startBackend.ts', import.meta.url)
  try {
    return await startBackend(readSettings(process.env))
  } catch (error) {
    giveUp(error.message)
  }
}

/** Runs a tool of the project; answers its exit code. `quiet` shows its output only when it fails. */
export function run(tool, args, {env = {}, quiet = false} = {}) {
  return new Promise(resolve => {
    const child = spawn(process.execPath, [`${root}node_modules/${tool}`, ...args], {
      cwd: root,
      env: {...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env},
      stdio: ['ignore', quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
    })
    const end = () => child.kill()
    process.once('exit', end)
    let output = ''
    child.stdout?.on('data', text => (output += text))
    child.stderr?.on('data', text => (output += text))
    child.on('close', code => {
      process.off('exit', end)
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
