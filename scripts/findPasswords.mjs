import {readdirSync, readFileSync} from 'node:fs'
import {join} from 'node:path'

const builds = JSON.parse(readFileSync(new URL('builds.json', import.meta.url), 'utf8'))
const settings = Object.values(builds.profiles).flatMap(own => Object.values(own).map(({env}) => env))
const passwords = new Set(settings.flatMap(({DEVELOPER_GATE_PASSWORD: password}) => password || []))

/** Answers an exit code: 0 where none of the folders holds a password of the developer console. */
export function findPasswords(folders) {
  const texts = folders.map(folder => readFiles(folder).join('\n'))
  // Settings are in every bundle: where even they can't be found, nothing could.
  const isReadable = texts.every(text => text.includes('TOVIX_APP_ID'))
  const isFound = texts.some(text => [...passwords].some(password => text.includes(password)))
  return isReadable && !isFound ? 0 : 1
}

const readFiles = folder =>
  readdirSync(folder, {recursive: true, withFileTypes: true})
    .filter(entry => entry.isFile())
    .map(({parentPath, name}) => readFileSync(join(parentPath, name), 'latin1'))
