import {toNoticeLink} from './toNoticeLink'

test.each([
  [' nubera.example/ofertas ', 'https://nubera.example/ofertas'],
  ['señal.example', 'https://señal.example'],
  ['http://nubera.example', 'http://nubera.example'],
  ['whatsapp://send?phone=58123', 'whatsapp://send?phone=58123'],
  ['JavaScript:alert(1)', ''],
  ['java\nscript:alert(1)', ''],
  ['\u0001javascript:alert(1)', ''],
  ['data:text/html,hola', ''],
  ['file:///etc/hosts', ''],
  ['/panel', ''],
  ['hola', ''],
])('%j opens %j', (text, link) => expect(toNoticeLink(text)).toBe(link))
