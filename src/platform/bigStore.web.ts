import {del, delMany, get, keys, set} from 'idb-keyval'
import type {BigStore} from './bigStore.types'
import {withTimeout} from './withTimeout'

/** Some browsers' databases never answer at times, and the home would wait for ever. */
const LONGEST_READ_MS = 8000

/**
 * A browser copies a value in one go, in and out: 50,000 entries stop a television for seconds. So a value's long lists
 * lie in pieces beside it, and the remote's keys get their turn between two of them.
 */
const PIECE_LENGTH = 1000
const PIECE_MARK = '|piece|'

/** The value without its long lists, and where those are. */
type Stored = {[PIECE_MARK]?: Record<string, string[]>}

const read = <T>(key: string) => withTimeout(get<T>(key), LONGEST_READ_MS)

async function listPieces(key: string): Promise<string[]> {
  return (await keys()).map(String).filter(name => name.startsWith(key + PIECE_MARK))
}

let writing: Promise<unknown> = Promise.resolve()

/** One change after the other: what is removed while it is being stored would come back. */
function change(work: () => Promise<void>): Promise<void> {
  const done = writing.then(work)
  writing = done.catch(() => {})
  return done
}

async function setInPieces(key: string, value: object) {
  // They are good until the new value stands.
  const former = await listPieces(key)
  const mark = `${key}${PIECE_MARK}${Date.now()}${Math.random()}|`
  const stored: Stored & Record<string, unknown> = {...value}
  const pieces: Record<string, string[]> = {}
  try {
    for (const [member, list] of Object.entries(value)) {
      if (!Array.isArray(list) || list.length <= PIECE_LENGTH) continue
      delete stored[member]
      pieces[member] = []
      for (let at = 0; at < list.length; at += PIECE_LENGTH) {
        const name = `${mark}${member}|${at}`
        pieces[member].push(name)
        await set(name, list.slice(at, at + PIECE_LENGTH))
      }
    }
    if (Object.keys(pieces).length > 0) stored[PIECE_MARK] = pieces
    await set(key, stored)
  } catch (error) {
    await delMany(Object.values(pieces).flat()).catch(() => {})
    throw error
  }
  await delMany(former)
}

async function join(stored: Stored): Promise<object | undefined> {
  const {[PIECE_MARK]: pieces, ...value} = stored
  const whole: Record<string, unknown> = value
  for (const [member, names] of Object.entries(pieces ?? {})) {
    const list: unknown[] = []
    for (const name of names) {
      const piece = await read<unknown[]>(name)
      // Another tab has just stored a newer value.
      if (!piece) return undefined
      for (const entry of piece) list.push(entry)
    }
    whole[member] = list
  }
  return whole
}

const isObject = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
const isInPieces = (value: unknown): value is Stored => isObject(value) && PIECE_MARK in value

// A browser that forbids its storage throws at once: only an async function makes a rejection of that.
export const bigStore: BigStore = {
  get: async <T>(key: string) => {
    const stored = await read<T>(key)
    return isInPieces(stored) ? ((await join(stored)) as T | undefined) : stored
  },
  set: (key, value) => change(async () => (isObject(value) ? setInPieces(key, value) : set(key, value))),
  remove: key =>
    change(async () => {
      await del(key)
      await delMany(await listPieces(key))
    }),
  keys: async () => (await keys()).map(String).filter(name => !name.includes(PIECE_MARK)),
}
