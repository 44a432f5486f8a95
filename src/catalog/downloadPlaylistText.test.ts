import {downloadPlaylistText} from './downloadPlaylistText'

jest.mock('../platform/cacheFiles', () => ({cacheFiles: null}))

const half = '#EXTM3U\n#EXTINF:-1,Uno\nhttp://a/1.ts\n'

/** As on a device: the stream tells of the end, `text()` gives what came until then. */
function answer(
  end: (body: ReadableStreamDefaultController, signal: AbortSignal) => void,
  begin: Uint8Array = new TextEncoder().encode(half),
) {
  globalThis.fetch = (async (_url: string, {signal}: RequestInit) => ({
    ok: true,
    status: 200,
    text: async () => half,
    body: new ReadableStream({
      start: body => {
        body.enqueue(begin)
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

test('a line that isn’t UTF-8 is Windows-1252, however the bytes are cut', async () => {
  const utf8 = new TextEncoder()
  const bytes = Uint8Array.from([
    ...utf8.encode('\ufeff#EXTM3U\n#EXTINF:-1 group-title="Películas",Ñandú \ufffd\nhttp://a/1.ts\n'),
    ...Buffer.from(
      '#EXTINF:-1 group-title="Pel\xedculas",Espa\xf1a \x80 \x96 \xc3\xb1\r\nhttp://a/2.ts',
      'latin1',
    ),
  ])
  for (const step of [1, 7, bytes.length]) {
    answer(
      body => {
        for (let at = 1; at < bytes.length; at += step) body.enqueue(bytes.subarray(at, at + step))
        body.close()
      },
      bytes.subarray(0, 1),
    )
    await expect(download()).resolves.toBe(
      '#EXTM3U\n#EXTINF:-1 group-title="Películas",Ñandú \ufffd\nhttp://a/1.ts\n' +
        '#EXTINF:-1 group-title="Películas",España € – Ã±\r\nhttp://a/2.ts',
    )
  }
})
