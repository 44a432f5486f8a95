/*
 * Sorts a window into one of five kinds, each with its scale for the interface. The checks run
 * from the largest kind to the smallest and the first match wins, so their order matters. Apart
 * from the sofa check, only the longest side counts, whichever way the window is turned.
 */
import {isBrowser, isTvDevice} from '../platform/device'
import {clamp} from '../theme/readValue'

export type FormFactor = {
  kind: 'tv10ft' | 'tv' | 'desktop' | 'tablet' | 'phone'
  uiScale: number
  shortest: number
  longest: number
  isTVLike: boolean
}

type WindowSides = {shortest?: number; longest?: number; isLandscape?: boolean}

/** A landscape window this large is used from the sofa; in a browser it is somebody's desktop. */
export function isTenFootWindow({shortest = 0, longest = 0, isLandscape = false}: WindowSides): boolean {
  return !isBrowser && isLandscape && shortest >= 540 && longest >= 960
}

export function getFormFactor(width: number, height: number): FormFactor {
  const shortest = Math.min(width, height)
  const longest = Math.max(width, height)
  const sides = {shortest, longest, isTVLike: false}

  if (isTvDevice() || isTenFootWindow({shortest, longest, isLandscape: width > height})) {
    // The scale follows the longest side within limits: 1920 / 1280 = 1.5 stands, while 960 / 1280
    // = 0.75 is raised to 1.2.
    return {...sides, kind: 'tv10ft', uiScale: clamp(longest / 1280, 1.2, 1.6), isTVLike: true}
  }
  // Left for large native windows that are upright or too low for the sofa check, such as 1200 by
  // 1920.
  if (longest >= 1440 && !isBrowser) return {...sides, kind: 'tv', uiScale: clamp(longest / 1280, 1.25, 1.55)}
  if (longest >= 1025) return {...sides, kind: 'desktop', uiScale: 1.08}
  if (longest >= 768) return {...sides, kind: 'tablet', uiScale: 1.04}
  return {...sides, kind: 'phone', uiScale: 1}
}
