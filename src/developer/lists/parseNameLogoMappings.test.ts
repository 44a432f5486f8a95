/*
 * Sends single lines through the parser, wrapped in spaces and Windows line ends, and expects one
 * mapping, or none where undefined stands.
 */
import {parseNameLogoMappings} from './parseNameLogoMappings'

const url = 'https://cdn.example/a.png'

// The space before the address decides about commas: with it uno.ve becomes the tvgId, without it
// 'Uno,uno.ve' is one name.
test.each([
  [`Uno,${url}`, {name: 'Uno', logoUrl: url}],
  [`"Uno, dos y tres",${url}`, {name: 'Uno, dos y tres', logoUrl: url}],
  [`Uno, uno.ve, ${url}`, {name: 'Uno', logoUrl: url, tvgId: 'uno.ve'}],
  [`Uno,uno.ve,${url}`, {name: 'Uno,uno.ve', logoUrl: url}],
  [`Uno;${url};uno.ve`, {name: 'Uno', logoUrl: url, tvgId: 'uno.ve'}],
  [`"Uno"\t"${url}"`, {name: 'Uno', logoUrl: url}],
  [`Nombre del canal,${url}`, {name: 'Nombre del canal', logoUrl: url}],
  [`Nombre ;${url}`, undefined],
  [`Uno;uno.ve;${url}`, undefined],
  ['Uno,ftp://cdn.example/a.png', undefined],
  [url, undefined],
])('%s', (line, mapping) => {
  expect(parseNameLogoMappings(`\r\n ${line} \r\n`)).toEqual(mapping ? [mapping] : [])
})
