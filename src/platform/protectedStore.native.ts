import {AESEncryptionKey, AESSealedData, aesDecryptAsync, aesEncryptAsync} from 'expo-crypto'
import * as SecureStore from 'expo-secure-store'
import Storage from 'expo-sqlite/kv-store'
import {decodeBase64} from './decodeBase64'
import type {ProtectedStore} from './protectedStore.types'

/** The secure store takes about 2,000 bytes: longer values lie enciphered in the database, their key in it. */
const SECURE_STORE_LIMIT = 1_800
const SEALED_PREFIX = 'sealed:'
const CIPHER_KEY = 'tovix_cipher_key'

let cipherKey: Promise<AESEncryptionKey> | undefined

async function loadCipherKey() {
  const stored = await SecureStore.getItemAsync(CIPHER_KEY)
  if (stored) return AESEncryptionKey.import(stored, 'base64')
  const made = await AESEncryptionKey.generate()
  await SecureStore.setItemAsync(CIPHER_KEY, await made.encoded('base64'))
  return made
}

function openCipherKey() {
  cipherKey ??= loadCipherKey().catch(error => {
    cipherKey = undefined
    throw error
  })
  return cipherKey
}

/** The secure store takes letters, digits, ".", "-" and "_" only. */
function toSecureName(key: string) {
  return key.replace(/[^\w-]/g, character => `.${character.codePointAt(0)?.toString(16)}.`)
}

export const protectedStore: ProtectedStore = {
  get: async key => {
    const short = await SecureStore.getItemAsync(toSecureName(key))
    if (short !== null) return short
    const sealed = await Storage.getItemAsync(SEALED_PREFIX + key)
    // A value that an earlier version left in plain is still read.
    if (sealed === null) return Storage.getItemAsync(key)
    // Android takes no text here, whatever the types say.
    const data = AESSealedData.fromCombined(decodeBase64(sealed))
    const bytes = await aesDecryptAsync(data, await openCipherKey())
    return new TextDecoder().decode(bytes)
  },
  set: async (key, value) => {
    const bytes = new TextEncoder().encode(value)
    if (bytes.length <= SECURE_STORE_LIMIT) {
      await SecureStore.setItemAsync(toSecureName(key), value)
      await Storage.removeItemAsync(SEALED_PREFIX + key)
    } else {
      const sealed = await aesEncryptAsync(bytes, await openCipherKey())
      await Storage.setItemAsync(SEALED_PREFIX + key, await sealed.combined('base64'))
      await SecureStore.deleteItemAsync(toSecureName(key))
    }
    await Storage.removeItemAsync(key)
  },
  remove: async key => {
    await SecureStore.deleteItemAsync(toSecureName(key))
    await Storage.removeItemAsync(SEALED_PREFIX + key)
    await Storage.removeItemAsync(key)
  },
}
