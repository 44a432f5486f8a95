/*
 * Keeps three things per company in the browser's key-value store as JSON: the unsaved theme
 * draft, a reduced copy of the saved theme, and the app configuration. Each kind has its own key
 * prefix. Reading a theme goes from parsing through keepReadableTheme to enrichThemeWithSplash,
 * and bad data ends as null or the default instead of an exception. Where there is no browser,
 * reads find nothing and writes do nothing.
 */
import type {AppConfig} from '../config/defaultConfig'
import {log} from '../config/log'
import {maskUrls} from '../config/maskUrls'
import {isBrowser} from '../platform/device'
import {keyValueStore} from '../platform/keyValueStore'
import type {HomeTheme} from './homeTheme'
import {keepReadableTheme} from './keepReadable'
import type {PanelThemeDraft} from './panelThemeDraft'
import {asText, isRecord} from './readValue'
import {enrichThemeWithSplash} from './splashTheme'

export const THEME_DRAFT_PREFIX = 'tovix_theme_draft_'
const PERSISTED_PREFIX = 'tovix_theme_persisted_'

/** What a panel and its preview keep in the browser. A device keeps none of it. */
const store = isBrowser ? keyValueStore : null

type CompanyRef =
  | string
  | {companyToken?: string | null; clientKey?: string | null; claveEmpresa?: string | null}
  | null
  | undefined

/**
 * Trims the names, drops empty ones and removes duplicates, so "a", " a " and "" give just "a". A
 * plain string counts as a single name.
 */
function listCompanyKeys(company: CompanyRef): string[] {
  const names = isRecord(company)
    ? [company.companyToken, company.clientKey, company.claveEmpresa]
    : [company]
  return [...new Set(names.map(name => asText(name).trim()).filter(Boolean))]
}

/**
 * A missing or empty entry parses as null. Broken JSON throws, so callers must catch.
 */
function readStoredRecord(key: string): Record<string, unknown> | null {
  const parsed: unknown = JSON.parse(store?.get(key) || 'null')
  return isRecord(parsed) ? parsed : null
}

/**
 * The key is used as given. Drafts written for a company lie under trimmed keys, so a key with
 * spaces around it misses them; readThemeDraftAny trims first.
 */
export function readThemeDraft(companyKey: string | null | undefined): PanelThemeDraft | null {
  if (!companyKey) return null
  try {
    return enrichThemeWithSplash(keepReadableTheme(readStoredRecord(THEME_DRAFT_PREFIX + companyKey)))
  } catch (error) {
    log.error('readThemeDraft error', error)
    return null
  }
}

/**
 * The order of the keys is their priority: the first that has a readable draft wins.
 */
export function readThemeDraftAny(...companyKeys: (string | null | undefined)[]): PanelThemeDraft | null {
  for (const companyKey of companyKeys) {
    const draft = readThemeDraft(asText(companyKey).trim())
    if (draft) return draft
  }
  return null
}

export function writeThemeDraft(
  companyKey: string | null | undefined,
  draft: PanelThemeDraft | null | undefined,
): void {
  if (!store || !companyKey || !draft) return
  // The store reports a refusal by its result, so without this check a lost draft would go
  // unnoticed.
  const isStored = store.set(THEME_DRAFT_PREFIX + companyKey, JSON.stringify(draft))
  if (!isStored) log.error('writeThemeDraft error', new Error('The browser refused to store the draft'))
}

export function writeThemeDraftForCompany(
  company: CompanyRef,
  draft: PanelThemeDraft | null | undefined,
): void {
  for (const companyKey of listCompanyKeys(company)) writeThemeDraft(companyKey, draft)
}

export function clearThemeDraft(companyKey: string | null | undefined): void {
  if (companyKey) store?.remove(THEME_DRAFT_PREFIX + companyKey)
}

/**
 * Uses the same key list as writing does, so no copy stays behind under another of the company's
 * names.
 */
export function clearThemeDraftForCompany(company: CompanyRef): void {
  for (const companyKey of listCompanyKeys(company)) clearThemeDraft(companyKey)
}

export function readPersistedTheme(companyKey: string | null | undefined): HomeTheme | null {
  if (!companyKey) return null
  try {
    return enrichThemeWithSplash(keepReadableTheme(readStoredRecord(PERSISTED_PREFIX + companyKey)))
  } catch {
    return null
  }
}

/** Without the catalog: it wouldn't fit, and its URLs carry the provider's passwords. */
export function writePersistedTheme(
  companyKey: string | null | undefined,
  theme: HomeTheme | null | undefined,
): void {
  if (!store || !companyKey || !theme) return
  // The rest pattern makes a new object, so masking the URLs below leaves the caller's theme
  // untouched.
  const {channelsCatalog, channelsList, epgPrograms, ...look} = theme
  for (const name of ['iptvPlaylistUrl', 'epgUrl'] as const) if (look[name]) look[name] = maskUrls(look[name])
  store.set(PERSISTED_PREFIX + companyKey, JSON.stringify(enrichThemeWithSplash(look)))
}

function configKey(companyKey: string | null | undefined) {
  const key = asText(companyKey).trim()
  return key ? `tovix_config_${key}` : 'tovix_config'
}

export function loadConfig(defaultConfig: AppConfig, companyKey?: string | null): AppConfig {
  try {
    const stored = readStoredRecord(configKey(companyKey))
    if (!stored) return defaultConfig
    // A value counts only if its type equals that of the default with the same name. Names the
    // default doesn't have are dropped too, as no JSON value has the type "undefined".
    const isReadable = ([name, value]: [string, unknown]) =>
      typeof value === typeof defaultConfig[name as keyof AppConfig]
    return {...defaultConfig, ...Object.fromEntries(Object.entries(stored).filter(isReadable))}
  } catch {
    return defaultConfig
  }
}

export function saveConfig(config: AppConfig, companyKey?: string | null): void {
  store?.set(configKey(companyKey), JSON.stringify(config))
}
