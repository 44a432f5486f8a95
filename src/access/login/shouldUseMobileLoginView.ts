import {isTvDevice} from '../../platform/device'

/** Upright windows and small ones; a television never. */
export function shouldUseMobileLoginView(width: number, height: number): boolean {
  return !isTvDevice() && (Math.min(width, height) <= 520 || height >= width)
}
