import {toLoadableImage} from './pickCoverUrl'
import type {TitleCard} from './titleCards'
import {useTitleArt} from './useTitleArt'

/** The pictures of a card in view: the metadata service's before the catalog's, but a half-seen title keeps its own. */
export function useCardArt({kind, title, coverUrl, continueFrom}: TitleCard, apiBase?: string) {
  const {poster, backdrop} = useTitleArt(kind, continueFrom ? '' : title)
  return {
    coverUrl: toLoadable(poster || coverUrl || backdrop, apiBase),
    backdropUrl: toLoadable(backdrop || poster || coverUrl, apiBase),
  }
}

function toLoadable(url: string, apiBase?: string) {
  return url && toLoadableImage(url, apiBase)
}
