import {fitTv, hasTvRails} from '../ui/primeCarouselMetrics'
import type {ShellLayout} from '../ui/useShellLayout'

/** The first channels have to show below it, on small televisions and on phones held sideways too. */
export function fitHeroHeight(shell: ShellLayout, tvRemote: boolean): number {
  const {width, height} = shell
  if (tvRemote || hasTvRails(shell)) return Math.min(fitTv(380, shell), Math.round(height * 0.4))
  if (height < 500) return Math.round(height * 0.45)
  return Math.min(380, Math.max(300, Math.round(width * 0.78)))
}
