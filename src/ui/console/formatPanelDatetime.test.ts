import {formatPanelDatetime} from './formatPanelDatetime'

test.each([
  [null, '—'],
  ['pronto', 'pronto'],
])('%s reads %s', (value, text) => expect(formatPanelDatetime(value)).toBe(text))
