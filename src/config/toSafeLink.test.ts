/*
 * Checks which typed texts become links. "a.example:8080" is a host with a port, whereas
 * "javascript.x:alert(1)" is refused because digits must follow a host's colon.
 */
import {toSafeLink} from './toSafeLink'

test.each([
  [' https://a.example/x ', 'https://a.example/x'],
  ['HTTP://a.example', 'HTTP://a.example'],
  ['mailto:a@b.example', 'mailto:a@b.example'],
  ['tel:+581234', 'tel:+581234'],
  ['ofertas.example/hoy?x=1', 'https://ofertas.example/hoy?x=1'],
  ['a.example:8080', 'https://a.example:8080'],
  ['javascript:alert(1)', ''],
  ['intent://scan', ''],
  ['file:///etc/hosts', ''],
  ['javascript.x:alert(1)', ''],
  ['hola', ''],
  [null, ''],
])('%p opens %p', (text, link) => expect(toSafeLink(text)).toBe(link))
