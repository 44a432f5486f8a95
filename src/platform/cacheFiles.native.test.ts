import {cacheFiles} from './cacheFiles.native'

const mockFiles = new Map<string, string>()

// As Android's: of the two downloads only one tells of a connection that breaks on the way.
jest.mock('expo-file-system/legacy', () => {
  const load = (url: string, uri: string) => {
    mockFiles.set(uri, '#EXTM3U')
    return url.includes('broken') ? null : {status: 200}
  }
  return {
    cacheDirectory: 'file:///cache/',
    downloadAsync: async (url: string, uri: string) => load(url, uri) ?? new Promise(() => {}),
    createDownloadResumable: (url: string, uri: string) => ({
      downloadAsync: async () => load(url, uri) ?? Promise.reject(new Error('unexpected end of stream')),
    }),
    readAsStringAsync: async (uri: string) => mockFiles.get(uri),
    deleteAsync: async (uri: string) => void mockFiles.delete(uri),
  }
})

test('a download that breaks off ends at once, and none leaves its file behind', async () => {
  await expect(cacheFiles?.download('http://a/list', 'a.m3u')).resolves.toEqual({
    status: 200,
    text: '#EXTM3U',
  })
  await expect(cacheFiles?.download('http://a/broken', 'a.m3u')).rejects.toThrow('unexpected end')
  expect(mockFiles.size).toBe(0)
})
