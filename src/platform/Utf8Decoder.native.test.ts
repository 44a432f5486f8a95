import {Utf8Decoder} from './Utf8Decoder.native'

test.each([
  ['letters of every length, after a byte order mark', '\ufeffCaño «ñandú» 漢字 😀 100 % \ufeff+%20'],
  ['more than one slice', 'Señal '.repeat(2000)],
  ['bytes that are no UTF-8', new Uint8Array([0x43, 0xe9, 0x20, 0xc3, 0xb1, 0xff, 0x80, 0xe6])],
])('%s, however the bytes are cut', (_, given) => {
  const bytes = typeof given === 'string' ? new TextEncoder().encode(given) : given
  for (const step of [1, 3, 7, 5000, bytes.length]) {
    const decoder = new Utf8Decoder()
    let text = ''
    for (let start = 0; start < bytes.length; start += step) {
      text += decoder.decode(bytes.subarray(start, start + step), {stream: true})
    }
    expect(text + decoder.decode()).toBe(new TextDecoder().decode(bytes))
  }
})
