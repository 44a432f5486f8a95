/*
 * Starts the local backend with settings from the environment; a failed start prints its error and
 * exits with code 1.
 */
import {readSettings} from './settings'
import {startBackend} from './startBackend'

async function main() {
  const settings = readSettings(process.env)
  const {origin} = await startBackend(settings)
  console.log(`Local backend: ${origin}${settings.testDoor ? ' (test door open)' : ''}`)
}

main().catch(error => {
  console.error(error instanceof Error ? error.message : error)
  process.exit(1)
})
