// Writes the settings of one build: node scripts/buildSettings.mjs [edition] [profile]
// The build's own environment wins over the profile, so TOVIX_PERF_LOG=1 before the command is enough for a try.
import {randomBytes, scryptSync} from 'node:crypto'
import {readFileSync, writeFileSync} from 'node:fs'
import {fileURLToPath} from 'node:url'

const configFolder = new URL('../src/config/', import.meta.url)
const localBackend = 'http://localhost:4100'
const readJson = (name, folder) => JSON.parse(readFileSync(new URL(name, folder), 'utf8'))
const {apps} = readJson('deployApps.json', configFolder)
/** Far from the app's code: every viewer gets what that imports, and profiles hold the console's password. */
const {profiles} = readJson('builds.json', import.meta.url)

const otherSettings = ['API_BASE', 'DEFAULT_COMPANY_TOKEN', 'LEGACY_CUSTOMER_SCHEMA']
const isSetting = name => /^(TOVIX|TMDB|DEVELOPER_GATE)_/.test(name) || otherSettings.includes(name)

export function readBuildSettings(edition = 'pralumextv', profile, environment = process.env) {
  if (!Object.hasOwn(apps, edition)) {
    throw new Error(`Unknown edition "${edition}". There are: ${Object.keys(apps).join(', ')}.`)
  }
  const own = profiles[edition]
  const profileName = profile ?? ('development' in own ? 'development' : 'production')
  if (!Object.hasOwn(own, profileName)) {
    const known = Object.keys(own).join(', ')
    throw new Error(`Unknown profile "${profileName}" of ${edition}. There are: ${known}.`)
  }
  // The app configuration names an edition too, but a native build reads that again without TOVIX_APP.
  const settings = {TOVIX_APP_ID: edition, TOVIX_APP_NAME: apps[edition].name, ...own[profileName].env}
  for (const [name, value] of Object.entries(environment)) if (isSetting(name)) settings[name] = value
  const {DEVELOPER_GATE_PASSWORD: gatePassword, ...shipped} = settings
  if (gatePassword) shipped.DEVELOPER_GATE_DIGEST = digestPassword(String(gatePassword))
  return Object.fromEntries(
    Object.entries(shipped).map(([name, value]) => [
      name,
      typeof value === 'string' ? value : JSON.stringify(value),
    ]),
  )
}

/** Whoever opens the client gets its bundle, and with it every setting. */
function digestPassword(password) {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`
}

/** `backend` takes the place of the local backend's usual address. */
export function writeBuildSettings(edition, profile, backend = localBackend) {
  const settings = JSON.stringify(readBuildSettings(edition, profile), null, 2)
  const file = new URL('buildSettings.generated.ts', configFolder)
  const text = settings.replaceAll(localBackend, backend)
  writeFileSync(file, `export const buildSettings: Record<string, string> = ${text}\n`)
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  try {
    writeBuildSettings(process.argv[2], process.argv[3])
  } catch (error) {
    console.error(error.message)
    process.exitCode = 1
  }
}
