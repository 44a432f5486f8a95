import {decodeBase64} from '../platform/decodeBase64'
import {keyValueStore} from '../platform/keyValueStore'
import {protectedStore} from '../platform/protectedStore'

const rememberedKey = (companyKey: string) => `tovix_tv_jwt_${companyKey}`
const sessionKey = (companyKey: string) => `tovix_tv_jwt_${companyKey}__session`
const flagKey = (companyKey: string) => `tovix_tv_remember_${companyKey}`

const isRemembered = (companyKey: string) => keyValueStore.get(flagKey(companyKey)) === '1'

type CompanyKey = string | null | undefined

/** Reads wait for the writes before them, or a login would find the token that it has just replaced. */
let writing: Promise<unknown> = Promise.resolve()

function write(work: () => Promise<unknown>): Promise<void> {
  const written = writing.then(work).then(
    () => {},
    () => {},
  )
  writing = written
  return written
}

/** A token that can't be read counts as good: the server has the last word. */
export function jwtNotExpired(token: string): boolean {
  const expiresAtSec = Number(readPayload(token)?.exp)
  if (!Number.isFinite(expiresAtSec) || expiresAtSec <= 0) return true
  return expiresAtSec * 1000 > Date.now() + 5000
}

/** The login name of the TV user. */
export function parseTvClientJwtSub(token: string): string {
  return String(readPayload(token)?.sub ?? '').trim()
}

function readPayload(token: string): {exp?: unknown; sub?: unknown} | null {
  try {
    const base64 = token.split('.')[1].replaceAll('-', '+').replaceAll('_', '/')
    const bytes = decodeBase64(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='))
    return JSON.parse(new TextDecoder().decode(bytes))
  } catch {
    return null
  }
}

/** The first usable token under any of the keys, with the key that it lay under; on request one that seems too old, too. */
export async function readTvClientJwtAsync(
  companyKey: CompanyKey,
  furtherKeys: CompanyKey[] = [],
  {isOldToo = false}: {isOldToo?: boolean} = {},
): Promise<{token: string; storageCompanyKey: string}> {
  await writing
  const read = isOldToo ? readStoredToken : readToken
  for (const key of listKeys(companyKey, furtherKeys)) {
    // A browser's tab stays with its own viewer, whoever chose to be remembered in another one meanwhile.
    const token = (await read(sessionKey(key))) || (isRemembered(key) && (await read(rememberedKey(key))))
    if (token) return {token, storageCompanyKey: key}
  }
  return {token: '', storageCompanyKey: ''}
}

async function readToken(key: string) {
  const token = await readStoredToken(key)
  return jwtNotExpired(token) ? token : ''
}

const readStoredToken = async (key: string) => (await protectedStore.get(key).catch(() => null))?.trim() ?? ''

export async function readTvRememberSessionAsync(companyKey: CompanyKey): Promise<boolean> {
  const key = companyKey?.trim()
  return Boolean(key) && isRemembered(key!)
}

export function writeTvRememberSession(companyKey: CompanyKey, isOn: boolean): void {
  const key = companyKey?.trim()
  if (!key) return
  if (isOn) keyValueStore.set(flagKey(key), '1')
  else keyValueStore.remove(flagKey(key))
}

/** Without `remember`, a browser forgets the token when it closes. An empty token clears what is stored. */
export function writeTvClientJwt(
  companyKey: CompanyKey,
  token: string,
  {remember = false}: {remember?: boolean} = {},
): Promise<void> {
  const key = companyKey?.trim()
  if (!key) return Promise.resolve()
  if (!token.trim()) return clearTvClientJwt(key)

  writeTvRememberSession(key, remember)
  const [target, other] = remember
    ? [rememberedKey(key), sessionKey(key)]
    : [sessionKey(key), rememberedKey(key)]
  return write(async () => {
    await protectedStore.set(target, token.trim(), {sessionOnly: !remember})
    await protectedStore.remove(other)
  })
}

export function clearTvClientJwt(companyKey: CompanyKey, furtherKeys: CompanyKey[] = []): Promise<void> {
  const keys = listKeys(companyKey, furtherKeys)
  for (const key of keys) keyValueStore.remove(flagKey(key))
  return write(() =>
    Promise.allSettled(
      keys.flatMap(key => [rememberedKey(key), sessionKey(key)]).map(name => protectedStore.remove(name)),
    ),
  )
}

/** What lies under other names of the company moves to its own: who signs out at one address has done so at all. */
export function gatherTvClientJwt(companyKey: CompanyKey, otherKeys: CompanyKey[]): Promise<void> {
  const [own, ...others] = listKeys(companyKey, otherKeys)
  return write(async () => {
    for (const other of others) {
      const session = await readStoredToken(sessionKey(other))
      if (session) {
        const isTaken = await readToken(sessionKey(own))
        if (!isTaken) await protectedStore.set(sessionKey(own), session, {sessionOnly: true})
        await protectedStore.remove(sessionKey(other))
      }
      const remembered = isRemembered(other) && (await readStoredToken(rememberedKey(other)))
      if (remembered) {
        const isTaken = isRemembered(own) && (await readToken(rememberedKey(own)))
        if (!isTaken) await protectedStore.set(rememberedKey(own), remembered)
        writeTvRememberSession(own, true)
        await protectedStore.remove(rememberedKey(other))
        writeTvRememberSession(other, false)
      }
    }
  })
}

/** After the server closed a session. Whoever has signed in since, in another tab, stays so. */
export function forgetClosedTvClientJwt(
  token: string,
  companyKey: CompanyKey,
  furtherKeys: CompanyKey[] = [],
): Promise<void> {
  return write(async () => {
    for (const key of listKeys(companyKey, furtherKeys)) {
      for (const name of [rememberedKey(key), sessionKey(key)]) {
        if ((await readStoredToken(name)) !== token) continue
        await protectedStore.remove(name)
        if (name === rememberedKey(key)) keyValueStore.remove(flagKey(key))
      }
    }
  })
}

function listKeys(companyKey: CompanyKey, furtherKeys: CompanyKey[]) {
  const keys = [companyKey, ...furtherKeys].map(key => key?.trim() ?? '')
  return [...new Set(keys.filter(Boolean))]
}
