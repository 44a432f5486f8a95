import {keyValueStore} from '../platform/keyValueStore'
import {readTime} from '../theme/readTime'
import type {HomeData} from './homeData.types'

const HOUR_MS = 3_600_000

const storageKey = (companyKey: string) => `tovix_catalog_renewed_v1:${companyKey}`

/**
 * Whether the company has changed something since the catalog on screen came, by the time that the backend tells of its
 * last change. A company that changes all day long is followed once an hour.
 */
export function isNewCatalogDue(
  {companyKey, homeTheme, catalogSavedAt}: Pick<HomeData, 'companyKey' | 'homeTheme' | 'catalogSavedAt'>,
  updatedAt: string | null | undefined,
): boolean {
  if (!companyKey || !updatedAt) return false
  // Two clocks may differ by days: the device's counts only where a catalog came without the backend's time.
  const hasChanged = homeTheme.updatedAt
    ? homeTheme.updatedAt !== updatedAt
    : readTime(updatedAt) > catalogSavedAt
  const lastAt = Number(keyValueStore.get(storageKey(companyKey)))
  if (!hasChanged || Math.abs(Date.now() - lastAt) < HOUR_MS) return false
  keyValueStore.set(storageKey(companyKey), String(Date.now()))
  return true
}
