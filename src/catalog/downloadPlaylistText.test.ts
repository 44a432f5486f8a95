import {downloadPlaylistText} from './downloadPlaylistText'

jest.mock('../platform/cacheFiles', () => ({cacheFiles: null}))

const half = '#EXTM3U\n#EXTINF:-1,Uno\nhttp://a/1.ts\n'

/** As on a device: the stream tells of the end, `text()` gives what came until then. */
function answer(end: (body: ReadableStreamDefaultController, signal: AbortSignal) => void) {
  globalThis.fetch = (async (_url: string, {signal}: RequestInit) => ({
    ok: true,
    status: 200,
    text: async () => half,
    body: new ReadableStream({
      start: body => {
        body.enqueue(new TextEncoder().encode(half))
        end(body, signal!)
      },
    }),
  })) as unknown as typeof fetch
}
const download = () =>
  downloadPlaylistText('http://a/list', 1000, {isProxied: false, targetUrl: 'http://a/list', proxyBases: []})

test('half a list is no list', async () => {
  answer(body => setTimeout(() => body.error(new Error('unexpected end of stream'))))
  await expect(download()).rejects.toThrow(/por red \(unexpected end/)

  answer((body, signal) => {
    signal.addEventListener('abort', () =>
      body.error(new DOMException('The operation was aborted.', 'AbortError')),
    )
  })
  await expect(download()).rejects.toThrow(/tardó demasiado/)

  answer(body => body.close())
  await expect(download()).resolves.toBe(half)
})
