import {listOversizedImages} from './listOversizedImages'
import {createDefaultLoginThemeForm} from './loginTheme'

test('names the images that a save would lose', () => {
  const tooLong = 'DATA:image/png;base64,'.padEnd(512_001, 'A')
  const loginTheme = {...createDefaultLoginThemeForm(), logoUrl: tooLong}
  expect(listOversizedImages({logoUrl: `http://a/${tooLong}`, loginTheme})).toEqual(['loginTheme.logoUrl'])
})
