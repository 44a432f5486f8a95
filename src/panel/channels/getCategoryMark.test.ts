import {getCategoryMark} from './getCategoryMark'

test.each([
  [' noticias', 'N'],
  ['⚽ Deportes', '⚽'],
  ['🎬 Cine', '🎬'],
  ['🇨🇴 Colombia', '🇨🇴'],
  [' ', 'C'],
])('the mark of %p is %p', (name, mark) => expect(getCategoryMark(name)).toBe(mark))
