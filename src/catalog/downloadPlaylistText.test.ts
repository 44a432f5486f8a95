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

/** Each letter stands for the byte of its number. */
const cut = (text: string, bytes: number) => Buffer.from(text).subarray(0, -bytes).toString('latin1')
const utf8 = (text: string) => cut(`${text} `, 1)

test.each([
  [
    'letters cut in two, beside whole ones',
    `tvg-name="${cut('Acción y aventura telé', 1)}" group-title="${utf8('España')}",${cut('Año 😀', 2)}`,
    'tvg-name="Acción y aventura tel\ufffd" group-title="España",Año \ufffd',
  ],
  ['a “�” of the list’s own', utf8('Canal \ufffd'), 'Canal \ufffd'],
  ['one beside a cut letter', `${utf8('Se\ufffdal')} ${cut('telé', 1)}`, 'Se\ufffdal tel\ufffd'],
  [
    'Windows-1252 after a byte order mark',
    `${utf8('\ufeff')}#EXTM3U Espa\xf1a \x80 Per\xfa`,
    '#EXTM3U España € Perú',
  ],
])('of a list that is not quite UTF-8 every line is read by itself: %s', async (_, line, expected) => {
  answer(body => body.close(), Buffer.from(`${line}\n${utf8('Ñandú')}\nPer\xfa`, 'latin1'))
  await expect(download()).resolves.toBe(`${expected}\nÑandú\nPerú`)
})
