import {describeFound, pickPage} from './searchGridPages'

const list = (count: number) => Array.from({length: count}, (_, at) => at)

test.each([
  ['the first page', list(1200), 0, false, '1–24 de 1200'],
  ['a last page of one', list(25), 1, false, '25–25 de 25'],
  ['a page beyond the end of a list that shrank', list(30), 7, false, '25–30 de 30'],
  ['a search', list(3), 0, true, '1–3 de 3 (de 1300)'],
  ['a search without a match', [], 0, true, 'Sin resultados'],
  ['an empty list', [], 0, false, '0 canales'],
])('%s reads %#', (_, found, page, isSearching, text) => {
  const range = pickPage(found, page)
  expect(describeFound({...range, isSearching}, 1300, 'canales')).toBe(text)
  expect(range.items).toHaveLength(range.shown)
})
