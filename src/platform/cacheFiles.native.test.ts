import {cacheFiles} from './cacheFiles.native'

const mockFiles = new Map<string, Buffer>()

// As Android's: of the two downloads only one tells of a connection that breaks on the way.
jest.mock('expo-file-system/legacy', () => {
  const load = (url: string, uri: string) => {
    mockFiles.set(
      uri,
      Buffer.from(url.includes('latin1') ? `#EXTM3U ${'\xd1'.repeat(600_000)}` : '#EXTM3U', 'latin1'),
    )
    return url.includes('broken') ? null : {status: 200}
  }
  return {
    cacheDirectory: 'file:///cache/',
    downloadAsync: async (url: string, uri: string) => load(url, uri) ?? new Promise(() => {}),
    createDownloadResumable: (url: string, uri: string) => ({
      downloadAsync: async () => load(url, uri) ?? Promise.reject(new Error('unexpected end of stream')),
    }),
    readAsStringAsync: async (uri: string) => mockFiles.get(uri)?.toString(),
    deleteAsync: async (uri: string) => void mockFiles.delete(uri),
  }
})
jest.mock('expo-file-system', () => ({
  FileMode: {},
  File: function File(uri: string) {
    let at = 0
    const readBytes = (length: number) => {
      at += length
      return mockFiles.get(uri)?.subarray(at - length, at)
    }
    return {open: () => ({readBytes, close: () => {}})}
  },
}))

test('a download that breaks off ends at once, and none leaves its file behind', async () => {
  await expect(cacheFiles?.download('http://a/list', 'a.m3u')).resolves.toEqual({
    status: 200,
    text: '#EXTM3U',
  })
  await expect(cacheFiles?.download('http://a/broken', 'a.m3u')).rejects.toThrow('unexpected end')
  expect(mockFiles.size).toBe(0)
})

test('only what isn’t all UTF-8 is read once more, piece by piece', async () => {
  const pieces: number[] = []
  const reader = {
    decode: (bytes: Uint8Array = new Uint8Array()) => {
      pieces.push(bytes.length)
      return Buffer.from(bytes).toString('latin1')
    },
  }
  await cacheFiles?.download('http://a/list', 'a.m3u', {}, reader)
  expect(pieces).toEqual([])
  const answer = await cacheFiles?.download('http://a/latin1', 'a.m3u', {}, reader)
  expect(answer?.text).toBe(`#EXTM3U ${'Ñ'.repeat(600_000)}`)
  expect(pieces).toEqual([250_000, 250_000, 100_008, 0])
  expect(mockFiles.size).toBe(0)
})
