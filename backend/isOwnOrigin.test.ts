/** @jest-environment node */
import {isOwnOrigin} from './isOwnOrigin'

/**
 * Only the host of this address counts: below, a page of the same name passes with another scheme
 * and without the port.
 */
const publicOrigin = 'http://tv.example:4100'

// The columns are the page's origin, the host it asks and the expected verdict. A private address
// passes only if page and request name the same one; ports may differ.
test.each([
  ['http://localhost:8081', 'localhost:4100', true],
  ['http://brumal.localhost:4100', 'brumal.localhost:4100', true],
  ['http://127.0.0.1:4110', 'localhost:4100', true],
  ['http://[::1]:5000', 'localhost:4100', true],
  ['https://tv.example', 'localhost:4100', true],
  ['http://192.168.1.10:8081', '192.168.1.10:4100', true],
  ['http://[fd00::a]:8081', '[fd00::a]:4100', true],
  ['http://192.168.1.10:8081', 'localhost:4100', false],
  // A name that its owner lets lead to this machine.
  ['http://elsewhere.example:4100', 'elsewhere.example:4100', false],
  ['http://localhost.elsewhere.example', 'localhost:4100', false],
  ['null', 'localhost:4100', false],
])('a page of %s may ask %s: %s', (origin, host, isOwn) =>
  expect(isOwnOrigin(origin, publicOrigin, host)).toBe(isOwn),
)
