import {set} from 'idb-keyval'
import {bigStore} from './bigStore.web'

const mockStored = new Map<string, unknown>()
jest.mock('idb-keyval', () => ({
  get: async (key: string) => mockStored.get(key),
  set: jest.fn(async (key: string, value: unknown) => void mockStored.set(key, value)),
  del: async (key: string) => void mockStored.delete(key),
  delMany: async (keys: string[]) => {
    for (const key of keys) mockStored.delete(key)
  },
  keys: async () => [...mockStored.keys()],
}))

const makeCatalog = (length: number, text: string) => ({
  savedAt: 5,
  channels: Array.from({length}, (_, index) => `${text} ${index}`),
  names: ['uno'],
})
const [old, next] = [makeCatalog(2500, 'old'), makeCatalog(1200, 'next')]
const longest = () =>
  Math.max(
    ...[...mockStored.values()].flatMap(value => [value, ...Object.values(value as object)]).map(readLength),
  )
const readLength = (value: unknown) => (Array.isArray(value) ? value.length : 0)

beforeEach(() => mockStored.clear())

test('a long list is never copied in one go, and comes back whole', async () => {
  await bigStore.set('catalog', old)
  expect(longest()).toBe(1000)
  expect(await bigStore.get('catalog')).toEqual(old)
  expect(await bigStore.keys()).toEqual(['catalog'])

  await bigStore.set('catalog', next)
  expect(await bigStore.get('catalog')).toEqual(next)
  expect(JSON.stringify([...mockStored])).not.toContain('old')
})

test('a value stays until the next one is whole, and leaves nothing behind when it goes', async () => {
  await bigStore.set('catalog', old)
  const before = [...mockStored.keys()]
  jest.mocked(set).mockImplementationOnce(jest.mocked(set).getMockImplementation()!)
  jest.mocked(set).mockRejectedValueOnce(new Error('full'))
  await expect(bigStore.set('catalog', next)).rejects.toThrow('full')
  expect([...mockStored.keys()]).toEqual(before)
  expect(await bigStore.get('catalog')).toEqual(old)

  // A change that is under way must not bring back what was taken away meanwhile.
  await Promise.all([bigStore.set('catalog', next), bigStore.remove('catalog')])
  expect([...mockStored]).toEqual([])
})

test('a value that an earlier version stored in one go can be read', async () => {
  mockStored.set('catalog', old)
  expect(await bigStore.get('catalog')).toEqual(old)
})
