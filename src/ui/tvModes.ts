import {detectWebTv} from '../platform/detectWebTv'
import {clearForceTvPreview, isBrowser, isForceTvPreview, isTvDevice} from '../platform/device'
import {isTenFootWindow} from './getFormFactor'

export {clearForceTvPreview, isForceTvPreview}

/** What the switches read of a `ShellLayout`. */
type TvShell = {
  isTVLike?: boolean
  shortest?: number
  longest?: number
  isLandscape?: boolean
}

export function detectNativeLeanbackTv(layout?: TvShell | null): boolean {
  return isTvDevice() || isTenFootWindow(layout ?? {})
}

export function isNativeTvExperience(shell?: TvShell | null): boolean {
  return detectNativeLeanbackTv(shell) || shell?.isTVLike === true
}

export const isNativeTvFullBleed = isNativeTvExperience
export const resolveNativeCinemaMode = isNativeTvExperience

/** Whether keys of a remote steer the app. */
export function resolveTvRemote(flag?: unknown): boolean {
  return isTvDevice() || flag === true || isForceTvPreview()
}

export function resolveTvRemoteFromShell(shell?: TvShell | null): boolean {
  return isNativeTvExperience(shell) || isForceTvPreview()
}

export function resolveTvPlayerChromeEnabled({
  tvRemote = false,
  shell = {},
  cinemaMode,
}: {
  tvRemote?: boolean
  shell?: TvShell | null
  cinemaMode?: unknown
} = {}): boolean {
  return !!cinemaMode && (tvRemote === true || isNativeTvExperience(shell) || isForceTvPreview())
}

export function shouldUseTvFocusRing(
  tvRemote: unknown = false,
  {tvPlayerMode, shell}: {tvPlayerMode?: unknown; shell?: TvShell | null} = {},
): boolean {
  if (tvPlayerMode === true || resolveTvRemote(tvRemote)) return true
  return !!shell && isTenFootWindow(shell)
}

/** Whether the TV login brings its own keyboard. */
export function shouldUseNativeTvLoginIme({
  tvRemote = false,
  width = 0,
  height = 0,
}: {
  tvRemote?: boolean
  width?: number
  height?: number
} = {}): boolean {
  if (isTvDevice()) return true
  // Without a window's size only the device could tell, and it just said that it is no television.
  if (!(width > 0 && height > 0)) return false
  const isLandscape = width > height
  const layout = {shortest: Math.min(width, height), longest: Math.max(width, height), isLandscape}
  return isTenFootWindow(layout) || (tvRemote === true && isLandscape)
}

export const shouldUseTvLoginOnScreenKeyboard = shouldUseNativeTvLoginIme

export function shouldUseTvLetterGridSearch(_flag: unknown = false): boolean {
  return false
}

export function isWebSmartTvUa(): boolean {
  return isBrowser && detectWebTv(globalThis.navigator?.userAgent)
}

/** Lets the page's own styles know that a television shows it. */
export function applyTvDocumentFlag(isTv: unknown): void {
  if (!isBrowser) return
  const {documentElement: page} = document
  if (isTv === true) page.setAttribute('data-tovix-tv', '')
  else page.removeAttribute('data-tovix-tv')
}
