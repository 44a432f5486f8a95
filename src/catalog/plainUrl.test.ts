import {isPlainUrl, splitHttpUrl} from './plainUrl'

test.each([
  ['http://tv.example:8080/user/pa~ss/7.ts?a=1&b=%20#c', true],
  ['https://10.0.0.7:8443/a', true],
  ['http://localhost/a', true],
  ['http://tv.example', false],
  ['http://TV.example/a', false],
  ['http://tv.example:80/a', false],
  ['https://tv.example:443/a', false],
  ['http://tv.example:080/a', false],
  ['http://tv.example:70000/a', false],
  ['http://tv.example/a/../b', false],
  ['http://tv.example/a/%2e%2e/b', false],
  ['http://tv.example/a b', false],
  ['http://tv.example/ñ', false],
  ['http://1.2/a', false],
  ['http://300.1.1.1/a', false],
  ['http://user@tv.example/a', false],
])('%s needs no parser: %s', (url, isPlain) => {
  expect(isPlainUrl(url)).toBe(isPlain)
  if (!isPlain) return
  const parsed = new URL(url)
  expect(parsed.href).toBe(url)
  expect(splitHttpUrl(url)).toEqual({origin: parsed.origin, path: parsed.pathname})
})
