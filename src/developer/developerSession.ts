/*
 * Checks the developer's credentials against the build's settings and keeps the session as a value
 * in the tab's store. The caller validates first and then sets the session; neither does the
 * other.
 */
import {scryptAsync} from '@noble/hashes/scrypt'
import {bytesToHex, hexToBytes} from '@noble/hashes/utils'
import {envFirst} from '../config/envFirst'
import {tabStore} from '../platform/tabStore'

export const DEVELOPER_GATE_SESSION_KEY = 'tovix_developer_gate_session'

const readUsername = () => envFirst(['DEVELOPER_GATE_USERNAME'])
/**
 * The user name is part of the value, so a build with another name ends the old sessions.
 */
const readSessionValue = () => `v1:${readUsername()}`

export const isDeveloperSessionActive = (): boolean =>
  readUsername() !== '' && tabStore.get(DEVELOPER_GATE_SESSION_KEY) === readSessionValue()

export const setDeveloperSession = (): void => tabStore.set(DEVELOPER_GATE_SESSION_KEY, readSessionValue())

export const clearDeveloperSession = (): void => tabStore.remove(DEVELOPER_GATE_SESSION_KEY)

/**
 * The build holds a salted digest of the password. It is compared without the browser's own cryptography, which pages
 * without HTTPS don't have.
 */
export async function validateDeveloperCredentials(user: unknown, password: unknown): Promise<boolean> {
  const username = readUsername()
  const [salt, digest] = envFirst(['DEVELOPER_GATE_DIGEST']).split(':')
  // Only the typed name is lowercased, so the configured one must be lower case already.
  if (!username || !digest || toText(user).trim().toLowerCase() !== username) return false
  // These parameters must equal those the digest was made with, or no password matches.
  const found = await scryptAsync(toText(password), hexToBytes(salt), {N: 16384, r: 8, p: 1, dkLen: 32})
  return bytesToHex(found) === digest
}

const toText = (value: unknown) => String(value ?? '')
