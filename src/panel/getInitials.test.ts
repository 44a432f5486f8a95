import {getInitials} from './getInitials'

test.each([
  ['Brumal TV de la Costa', 'BT'],
  [' nubera ', 'NU'],
  ['ñ', 'Ñ'],
  ['  ', 'P'],
])('the initials of %p are %p', (name, initials) => expect(getInitials(name)).toBe(initials))
