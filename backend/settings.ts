import {resolve} from 'node:path'

export interface BackendSettings {
  /** 0 takes any free port. */
  port: number
  host: string
  /** Stands in front of every address that an answer holds; the backend's own address when empty. */
  publicOrigin: string
  testDoor: boolean
  webFolder: string
}

export const defaultPort = 4100

export const defaultSettings: BackendSettings = {
  port: defaultPort,
  host: '127.0.0.1',
  publicOrigin: '',
  testDoor: false,
  webFolder: resolve(__dirname, '../dist'),
}

/** Fails with one line that names the wrong setting. */
export function readSettings(env: Record<string, string | undefined>): BackendSettings {
  const read = (name: string) => env[name]?.trim() ?? ''

  const port = read('PORT') || String(defaultPort)
  if (!/^\d{1,5}$/.test(port) || Number(port) > 65_535) {
    throw new Error(`PORT must be a number from 0 to 65535, not "${port}".`)
  }

  const publicOrigin = read('PUBLIC_ORIGIN').replace(/\/+$/, '')
  if (publicOrigin && !isOrigin(publicOrigin)) {
    throw new Error(`PUBLIC_ORIGIN must look like http://192.168.1.10:4100, not "${publicOrigin}".`)
  }

  const testDoor = read('TEST_DOOR') || '0'
  if (!/^[01]$/.test(testDoor)) throw new Error(`TEST_DOOR must be 1 or 0, not "${testDoor}".`)

  return {
    port: Number(port),
    host: read('HOST') || defaultSettings.host,
    publicOrigin,
    testDoor: testDoor === '1',
    webFolder: read('WEB_FOLDER') ? resolve(read('WEB_FOLDER')) : defaultSettings.webFolder,
  }
}

function isOrigin(text: string) {
  return URL.canParse(text) && /^https?:$/.test(new URL(text).protocol) && new URL(text).origin === text
}
