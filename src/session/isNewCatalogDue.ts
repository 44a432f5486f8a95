import {readTime} from '../theme/readTime'
import type {HomeData} from './homeData.types'

const HOUR_MS = 3_600_000

/**
 * Whether the company has changed something since the catalog on screen came, by the time that the backend tells of its
 * last change. A company that changes all day long is followed once an hour.
 */
export function isNewCatalogDue(
  {homeTheme, catalogSavedAt}: Pick<HomeData, 'homeTheme' | 'catalogSavedAt'>,
  updatedAt: string | null | undefined,
  sinceLastMs: number,
): boolean {
  if (!updatedAt || Math.abs(sinceLastMs) < HOUR_MS) return false
  // Two clocks may differ by days: the device's counts only where a catalog came without the backend's time.
  return homeTheme.updatedAt ? homeTheme.updatedAt !== updatedAt : readTime(updatedAt) > catalogSavedAt
}
