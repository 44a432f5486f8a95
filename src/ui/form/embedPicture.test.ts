/*
 * Checks the shrinking against a fake picture whose embedded text is side × side characters long,
 * so the square root of the answer's length is the side that was accepted.
 */
import {embedPicture} from './embedPicture'

jest.mock('../../platform/openPicture', () => ({
  openPicture: async () => ({
    embed: async (side: number, format: string) => `data:image/${format};base64,`.padEnd(side * side, 'A'),
    close: () => {},
  }),
}))

test.each([
  ['as large as asked where it fits', {longestSide: 960, maxLength: 921_600}, 960],
  ['shrunk until it fits', {longestSide: 960, maxLength: 400_000}, 614],
  ['refused when even a small one is too long', {maxLength: 3000}, null],
])('a picture is embedded %s', async (_, rule, side) => {
  // With a limit of 400,000, sides 960 and 768 give 921,600 and 589,824 characters; 614 gives
  // 376,996 and is returned.
  const picture = await embedPicture('photo.jpg', rule)
  expect(picture && Math.sqrt(picture.length)).toBe(side)
})
