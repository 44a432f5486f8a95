/*
 * Keeps one catalog for each company in the big store, so that a start can show it before the
 * network answers. Writing prepares small catalogs, strips the theme and stamps the time; reading
 * checks each part, puts the catalog back into the theme and marks what is outdated. Storage
 * errors are caught here: a failed read looks like nothing stored, a failed write answers false.
 */
import {nameFewChannels} from '../catalog/listChannelNames'
import {redactUrlCredentials} from '../catalog/redactUrlCredentials'
import {log} from '../config/log'
import {bigStore} from '../platform/bigStore'
import {readAge} from '../platform/readAge'
import {catalogLocalCacheTtlMs, prepareCatalogForLocalCache} from '../playback/prepareCatalogForLocalCache'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme, ModuleSwitches} from '../theme/homeTheme'
import {keepReadableEntries, keepReadableTheme} from '../theme/keepReadable'
import {isRecord} from '../theme/readValue'

/** The last good catalog of a company, with what came along. */
export type LocalCatalogSnapshot = {
  channelsCatalog: CatalogChannel[]
  channelsList: string[]
  /**
   * In milliseconds; 0 when the stored value is no usable number.
   */
  savedAt: number
  theme: HomeTheme | null
  modules: ModuleSwitches | null
  maintenanceModeActive: boolean
  companyName: string
  /** Of which of the viewer's lists it was made. Earlier versions didn't tell. */
  lists?: string
  /** Too old, or of another schema: to be shown all the same, and refreshed. */
  expired?: true
}

export const CATALOG_LOCAL_CACHE_TTL_MS = catalogLocalCacheTtlMs()

/**
 * A snapshot with another number is still read, but comes back marked as expired.
 */
const SCHEMA = 3
/**
 * 800 entries are still prepared while writing; 801 are stored as given, so whoever passes more
 * must have prepared them before.
 */
const PREPARE_LIMIT = 800

/**
 * Trimmed, so that a key with spaces around it finds the same snapshot.
 */
const storageKey = (companyKey: string) => `tovix_catalog_cache_v1:${companyKey.trim()}`

export async function readCatalogLocalCache(companyKey: string): Promise<LocalCatalogSnapshot | null> {
  if (!companyKey.trim()) return null
  const stored = await bigStore
    .get<Partial<LocalCatalogSnapshot> & {schema?: number}>(storageKey(companyKey))
    .catch(() => undefined)
  const catalog = keepReadableEntries(stored?.channelsCatalog)
  // A snapshot without one readable entry counts as none, even if its theme could be read.
  if (!stored || catalog.length === 0) return null

  const savedAt = Number(stored.savedAt) || 0
  // Without a known time the age is not judged; only the schema can then mark the snapshot as
  // expired.
  const isOld = savedAt > 0 && readAge(savedAt) > CATALOG_LOCAL_CACHE_TTL_MS
  const channelsList = Array.isArray(stored.channelsList) ? stored.channelsList : nameFewChannels(catalog)
  return {
    channelsCatalog: catalog,
    channelsList,
    savedAt,
    theme: isRecord(stored.theme)
      ? {...keepReadableTheme(stripHeavyThemeFields(stored.theme)), channelsCatalog: catalog, channelsList}
      : null,
    modules: isRecord(stored.modules) ? stored.modules : null,
    maintenanceModeActive: Boolean(stored.maintenanceModeActive),
    companyName: String(stored.companyName ?? '').trim(),
    lists: stored.lists,
    ...((isOld || stored.schema !== SCHEMA) && {expired: true}),
  }
}

/** Tells whether it is stored now. */
export async function writeCatalogLocalCache(
  companyKey: string,
  catalog: CatalogChannel[] | null | undefined,
  list?: string[] | null,
  options: {
    theme?: HomeTheme | null
    modules?: ModuleSwitches | null
    maintenanceModeActive?: boolean
    companyName?: string | null
    lists?: string
    /**
     * Skips the preparation for small catalogs too.
     */
    alreadyPrepared?: boolean
    /** When the backend sent the catalog, if not just now. */
    savedAt?: number
  } = {},
): Promise<boolean> {
  const given = Array.isArray(catalog) ? catalog : []
  const isPrepared = options.alreadyPrepared === true || given.length > PREPARE_LIMIT
  // Preparation is skipped for these, but empty places in the list are still taken out.
  const channelsCatalog = isPrepared ? given.filter(Boolean) : prepareCatalogForLocalCache(given)
  // Returns before the store is touched, so an empty answer doesn't replace the last good catalog.
  if (!companyKey.trim() || channelsCatalog.length === 0) return false
  try {
    await bigStore.set(storageKey(companyKey), {
      schema: SCHEMA,
      channelsCatalog,
      channelsList: list?.length ? list : nameFewChannels(channelsCatalog),
      savedAt: options.savedAt ?? Date.now(),
      theme: stripHeavyThemeFields(options.theme),
      modules: isRecord(options.modules) ? options.modules : null,
      maintenanceModeActive: Boolean(options.maintenanceModeActive),
      companyName: String(options.companyName ?? '').trim(),
      lists: options.lists,
    })
    // Reached only after the store has finished writing.
    return true
  } catch (error) {
    log.warn('The catalog could not be stored: the next start has to wait for the network', error)
    return false
  }
}

export async function removeCatalogLocalCache(companyKey: string): Promise<void> {
  try {
    await bigStore.remove(storageKey(companyKey))
  } catch (error) {
    log.warn('The stored catalog could not be removed', error)
  }
}

/** A catalog is stored once, beside its theme, and the theme's own addresses without their credentials. */
function stripHeavyThemeFields(theme: HomeTheme | null | undefined): HomeTheme | null {
  if (!isRecord(theme)) return null
  // The rest is a new object, so the redaction below doesn't change the theme that the caller
  // still uses. The two catalog fields are taken out here and put back by the reader from the
  // snapshot's own.
  const {channelsCatalog, channelsList, epgPrograms, ...look} = theme as HomeTheme & Record<string, unknown>
  for (const name of ['iptvPlaylistUrl', 'iptvEpgUrl', 'epgUrl', 'channelLogosUrl', 'urlLogosCanales']) {
    if (look[name]) look[name] = redactUrlCredentials(String(look[name]))
  }
  return look
}
