import {openPicture} from '../../platform/openPicture'
import {isInlineImageTooLong} from '../../theme/pickLogoUrl'
import type {PictureRule} from './formField.types'

const SMALLEST_SIDE = 64

/** The picture upright, embedded, and shrunk until it may be saved; null when even its smallest copy is too long. */
export async function embedPicture(
  url: string,
  {format = 'png', longestSide = 320, maxLength}: PictureRule = {},
): Promise<string | null> {
  const picture = await openPicture(url)
  try {
    for (
      let side = longestSide;
      side >= Math.min(longestSide, SMALLEST_SIDE);
      side = Math.floor(side * 0.8)
    ) {
      const embedded = await picture.embed(side, format)
      if (!isInlineImageTooLong(embedded, maxLength)) return embedded
    }
    return null
  } finally {
    picture.close()
  }
}
