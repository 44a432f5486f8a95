import {sortByTitle} from './spanishOrder'

test('titles stand as the Spanish collator puts them', () => {
  const {compare} = new Intl.Collator('es', {sensitivity: 'base', numeric: true})
  const words = [
    'Ñu',
    'nube',
    'NUBE',
    'núbe',
    'n',
    'Ö',
    'oz',
    '(500) días',
    '24',
    '9-1-1',
    '007',
    '7',
    '10',
    '2',
    '¡Ay!',
  ]
  const more = [
    '',
    ' ',
    'a b',
    'a-b',
    'ab',
    'A 10',
    'a 9',
    'a',
    'S.O.S',
    'сезон',
    '漢',
    '😀',
    'e\u0301a',
    'éb',
    '100 años',
    '1000',
  ]
  const titles = [...words, ...more].flatMap(first => words.map(second => `${first} ${second}`.trim()))

  const sorted = sortByTitle(titles.map(title => ({title}))).map(({title}) => title)
  expect(sorted).toEqual([...titles].sort(compare))
})
