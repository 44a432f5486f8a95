import {randomBytes} from 'node:crypto'
import {protectedStore} from './protectedStore.native'

const mockSecure = new Map<string, string>()
const mockDatabase = new Map<string, string>()

jest.mock('expo-secure-store', () => ({
  getItemAsync: async (key: string) => mockSecure.get(key) ?? null,
  deleteItemAsync: async (key: string) => void mockSecure.delete(key),
  setItemAsync: async (key: string, value: string) => {
    if (!/^[\w.-]+$/.test(key) || value.length > 2048) throw new Error(`Refused: ${key}`)
    mockSecure.set(key, value)
  },
}))
jest.mock('expo-sqlite/kv-store', () => ({
  __esModule: true,
  default: {
    getItemAsync: async (key: string) => mockDatabase.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void mockDatabase.set(key, value),
    removeItemAsync: async (key: string) => mockDatabase.delete(key),
  },
}))
// As strict about its arguments as the Android module, which is stricter than its types.
jest.mock('expo-crypto', () => {
  const bytesOnly = (bytes: unknown) => {
    if (!ArrayBuffer.isView(bytes)) throw new TypeError('Cannot convert to ByteArray')
    return bytes as Uint8Array
  }
  const flip = (bytes: Uint8Array, key: Uint8Array) => bytes.map((byte, at) => byte ^ key[at % key.length])
  return {
    AESEncryptionKey: {
      generate: async () => ({
        bytes: mockKey,
        encoded: async () => Buffer.from(mockKey).toString('base64'),
      }),
      import: async (text: string) => ({bytes: new Uint8Array(Buffer.from(text, 'base64'))}),
    },
    AESSealedData: {fromCombined: (combined: unknown) => ({bytes: bytesOnly(combined)})},
    aesEncryptAsync: async (plain: unknown, key: {bytes: Uint8Array}) => ({
      combined: async () => Buffer.from(flip(bytesOnly(plain), key.bytes)).toString('base64'),
    }),
    aesDecryptAsync: async (sealed: {bytes: Uint8Array}, key: {bytes: Uint8Array}) =>
      flip(sealed.bytes, key.bytes),
  }
})
const mockKey = new Uint8Array(randomBytes(32))

test('values too long for the secure store come back, and nobody reads them in the database', async () => {
  const key = 'tovix_tv_jwt_ñandú:1'
  const long = JSON.stringify(
    Array.from({length: 60}, (_, at) => `http://tv.example/get.php?password=señal${at}`),
  )

  for (const value of ['short', long, 'short again']) {
    await protectedStore.set(key, value)
    expect(await protectedStore.get(key)).toBe(value)
    expect([...mockDatabase.values()].join()).not.toMatch(/short|password/)
  }
  await protectedStore.remove(key)
  expect(await protectedStore.get(key)).toBeNull()
  expect(mockDatabase.size).toBe(0)
})
