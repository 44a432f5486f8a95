import {isTvDevice} from '../platform/device'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'

/** Of a title's page, whatever the company's own is. */
export const DETAILS_GROUND = '#070708'

/** Sizes that the parts of the details page share. */
export function useDetailsLayout() {
  const shell = useShell()
  const resize = (size: number) => fitTv(size, shell)
  // A tablet and a desk have room for what a television shows.
  const isRoomy = isTvDevice() || shell.shortest >= 600
  return {
    isRoomy,
    resize,
    padding: resize(isRoomy ? 40 : 16),
    // On the low window of a TV box the texts below would else begin at its edge.
    heroHeight: isRoomy ? Math.min(resize(420), Math.round(shell.height * 0.6)) : 280,
    fontTitle: resize(isRoomy ? 42 : 26),
    fontText: resize(isRoomy ? 16 : 14),
    fontSmall: resize(isRoomy ? 14 : 12),
  }
}
