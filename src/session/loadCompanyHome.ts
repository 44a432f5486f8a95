import type {GraphqlError} from '../config/GraphqlError'
import {log} from '../config/log'
import {perfBegin, perfEnd, perfEvent} from '../config/perfMarks'
import {keyValueStore} from '../platform/keyValueStore'
import {rememberCompanyLook} from '../theme/companyLook'
import type {HomeTheme, ModuleSwitches} from '../theme/homeTheme'
import type {PanelThemeDraft} from '../theme/panelThemeDraft'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'
import {
  mergeCompanyThemeFromPayload,
  withModulesFilteredCatalog,
  withPreparedCatalog,
} from './buildCompanyHomeTheme'
import {type LocalCatalogSnapshot, readCatalogLocalCache, writeCatalogLocalCache} from './catalogLocalCache'
import {ALL_MODULES, haveSameModules, toCompanyModules} from './companyModules'
import {
  fetchCompanyStatus,
  fetchCompanyThemeAppearance,
  fetchHomeContext,
  fetchProgrammeGuide,
  type HomeContext,
} from './fetchHomeContext'
import {type HomeLoad, type HomeMaintenance, READY} from './homeData.types'
import {isNewCatalogDue} from './isNewCatalogDue'
import {buildAwaitedCompanyTheme} from './webStartState'

export type CompanyLoad = HomeLoad & {
  /** The panel's unsaved look; only in its preview. */
  readDraft: () => PanelThemeDraft | null
  /** Ask for the look even when the stored catalog is fresh. */
  syncAppearance: boolean
}

const CATALOG_AWAITED =
  'Lista IPTV configurada en Developer; el catálogo se está cargando. Si no aparece contenido, sincronice la lista en el panel Developer.'
const NO_PLAYLIST =
  'Esta empresa no tiene lista IPTV configurada en el panel Developer. Un administrador debe añadirla y sincronizar.'
const LOAD_FAILED =
  'No se pudo cargar la configuración de esta empresa. Compruebe el enlace o inténtelo más tarde.'

/** The stored catalog first, the backend behind it; without a stored one the backend alone. */
export async function loadCompanyHome(load: CompanyLoad): Promise<void> {
  const {companyKey} = load
  const mark = perfBegin('home_load_company', {companyKey})
  const snapshot = await readCatalogLocalCache(companyKey)
  if (load.isAbandoned()) return
  // Whoever had it fetched anew meanwhile sees that one.
  if (load.now().catalogSavedAt > 0) {
    load.send({type: 'refreshing', isRefreshingLive: false})
    perfEnd(mark, {status: 'ok', mode: 'network-first'})
    return
  }
  if (snapshot && showSnapshot(load, snapshot)) {
    perfEvent('home_load_company_local_hit', {
      companyKey,
      cacheFresh: !snapshot.expired,
      catalogSize: snapshot.channelsCatalog.length,
    })
    const mode = snapshot.expired ? await renewSnapshot(load) : await confirmSnapshot(load)
    perfEnd(mark, {status: 'ok', mode, catalogSize: snapshot.channelsCatalog.length})
    return
  }

  try {
    load.send({type: 'refreshing', isRefreshingLive: true})
    const catalogSize = await syncCompanyCatalogFromNetwork(load, {timeoutMs: 60_000, idleDelayMs: 600})
    perfEnd(mark, {status: 'ok', mode: 'network-first', catalogSize})
  } catch (error) {
    perfEnd(mark, {status: 'error', error: readMessage(error) || 'loadHomeTheme'})
    if (load.isAbandoned()) return
    log.error('loadHomeTheme error', error)
    load.send({
      type: 'loaded',
      content: {
        homeTheme: buildAwaitedCompanyTheme(companyKey),
        companyModules: ALL_MODULES,
        homeMaintenance: {mode: 'company_load_error', message: readMessage(error) || LOAD_FAILED},
        missing: 'home',
      },
    })
  } finally {
    load.send({type: 'refreshing', isRefreshingLive: false})
  }
}

/** An old catalog is on screen: the backend's takes its place, and stays away when it can't be had. */
export async function renewSnapshot(load: CompanyLoad, onStored?: () => void): Promise<string> {
  try {
    const options = {timeoutMs: 90_000, idleDelayMs: 400, isBackground: true, onStored}
    await syncCompanyCatalogFromNetwork(load, options)
    return 'local-stale-synced'
  } catch (error) {
    if (!load.isAbandoned()) log.warn('home background catalog sync failed; keeping local', error)
    load.send({type: 'missed', missing: 'catalog'})
    return 'local-stale-offline'
  }
}

/**
 * A fresh catalog is on screen. What may have changed since is small: whether the company is in maintenance, and which
 * modules it has. Modules that came back, and a maintenance that ended, bring a new catalog.
 */
export async function confirmSnapshot(load: CompanyLoad): Promise<string> {
  const appearance = load.syncAppearance ? syncThemeAppearanceFromNetwork(load) : undefined
  scheduleIdleTask(() => showProgrammeGuide(load), {fallbackDelayMs: 2200})
  await checkCompanyStatus(load)
  if (!appearance) return 'local-fresh-static-only'
  return appearance.then(
    () => 'local-fresh-theme-synced',
    error => {
      if (!load.isAbandoned()) log.warn('home theme appearance sync failed; keeping local colors', error)
      return 'local-fresh'
    },
  )
}

export async function checkCompanyStatus(load: CompanyLoad): Promise<void> {
  const company = await fetchCompanyStatus(load.companyKey).catch(() => undefined)
  if (company === undefined) load.send({type: 'missed', missing: 'status'})
  if (!company || load.isAbandoned()) return

  const now = load.now()
  const modules = toCompanyModules(company)
  const maintenanceModeActive = Boolean(company.maintenanceModeActive)
  const hasNewModules = !haveSameModules(now.companyModules, modules)
  // What the company says while it is closed is part of its look, which may have been written since.
  if (maintenanceModeActive && !now.maintenanceModeActive) {
    await syncThemeAppearanceFromNetwork(load).catch(() => {})
  }
  load.send({type: 'statusTold', companyModules: modules, maintenanceModeActive})
  if (hasNewModules || (now.maintenanceModeActive && !maintenanceModeActive)) await renewSnapshot(load)
}

/** When a change of the company last brought a new catalog. */
const renewedKey = (companyKey: string) => `tovix_catalog_renewed_v1:${companyKey}`

/**
 * Stored catalogs come without the guide, and it ends before they do. Its answer also tells whether the company has
 * changed something since: then the new catalog is fetched.
 */
export async function showProgrammeGuide(load: CompanyLoad) {
  if (load.isAbandoned()) return
  try {
    const {epgPrograms, updatedAt} = await fetchProgrammeGuide(load.companyKey)
    load.send({type: 'guideTold', epgPrograms})
    // biome-ignore lint/plugin: the rule below minds a clock that was wrong
    const sinceLastMs = Date.now() - Number(keyValueStore.get(renewedKey(load.companyKey)))
    if (load.isAbandoned() || !isNewCatalogDue(load.now(), updatedAt, sinceLastMs)) return
    // Not before: whoever closes the app too early finds the former one at the next start.
    await renewSnapshot(load, () => keyValueStore.set(renewedKey(load.companyKey), String(Date.now())))
  } catch (error) {
    // A backend that refuses the question has no guide yet, or never will: it isn't pressed.
    const isRefused = (error as GraphqlError).graphqlMessage !== undefined
    load.send(isRefused ? {type: 'guideTold', epgPrograms: []} : {type: 'guideMissed'})
  }
}

type SyncOptions = {
  timeoutMs: number
  idleDelayMs: number
  isBackground?: boolean
  isManual?: boolean
  onStored?: () => void
}

/** Answers the size of the catalog that the backend sent. */
export async function syncCompanyCatalogFromNetwork(
  load: CompanyLoad,
  options: SyncOptions,
): Promise<number> {
  const {companyKey} = load
  const {isBackground = false} = options
  try {
    const context = await fetchHomeContext(companyKey, {timeoutMs: options.timeoutMs})
    const isCatalogShown = () => Boolean(load.now().homeTheme.channelsCatalog?.length)
    if (context.isListLost && isCatalogShown()) throw new Error('list-lost')
    const hasChannels = Boolean(context.theme?.channelsCatalog?.length)
    // The server is still reading the company's list: what is on screen, and plays, stays.
    if (isBackground && !hasChannels && hasPlaylist(context) && isCatalogShown()) {
      await checkCompanyStatus(load)
      load.send({type: 'missed', missing: 'channels'})
      return 0
    }
    const told = context.runtime?.modules ?? context.company
    const switches = told ?? (options.isManual ? load.now().companyModules : null)
    const theme = context.theme && withModulesFilteredCatalog(context.theme, switches)
    const payload = theme && (await withPreparedCatalog(theme))
    const name = context.company?.name
    const homeTheme = mergeCompanyThemeFromPayload(payload, load.readDraft(), companyKey, name)
    const catalog = homeTheme.channelsCatalog ?? []
    load.send({
      type: 'loaded',
      content: {
        homeTheme,
        companyModules: toCompanyModules(switches),
        maintenanceModeActive: Boolean(context.maintenanceModeActive),
        homeMaintenance: options.isManual ? READY : describeCatalog(homeTheme, context),
        catalogSavedAt: hasChannels ? Date.now() : 0,
        missing: context.isListLost ? 'catalog' : hasChannels ? '' : 'channels',
      },
    })
    if (catalog.length > 0) {
      const store = async () => {
        if (await persistHomeSnapshot(load, homeTheme, context, switches)) options.onStored?.()
      }
      scheduleIdleTask(store, {fallbackDelayMs: options.idleDelayMs})
    }
    perfEvent('home_load_company_fetchHomeContext_ok', {
      companyKey,
      background: isBackground,
      catalogSize: catalog.length,
    })
    return catalog.length
  } catch (error) {
    perfEvent('home_load_company_fetchHomeContext_fail', {
      companyKey,
      background: isBackground,
      error: readMessage(error) || 'sync',
    })
    throw error
  }
}

const hasPlaylist = ({theme, company}: HomeContext) =>
  Boolean(theme?.iptvPlaylistUrl?.trim() || company?.iptvPlaylistUrl?.trim())

function describeCatalog(theme: HomeTheme, context: HomeContext): HomeMaintenance {
  if (theme.channelsCatalog?.length) return READY
  return hasPlaylist(context) || context.isListLost
    ? {mode: 'ready', message: CATALOG_AWAITED}
    : {mode: 'company_no_playlist', message: NO_PLAYLIST}
}

async function syncThemeAppearanceFromNetwork(load: CompanyLoad) {
  const {companyKey} = load
  const look = await fetchCompanyThemeAppearance(companyKey, {timeoutMs: 25_000})
  if (!look || load.isAbandoned()) throw new Error('theme-sync')
  // The look comes without these.
  const {channelsCatalog, channelsList, epgPrograms, liveCategoriesJson, updatedAt, appName} =
    load.now().homeTheme
  const payload = {...look, channelsCatalog, channelsList, epgPrograms, liveCategoriesJson, updatedAt}
  const homeTheme = mergeCompanyThemeFromPayload(payload, load.readDraft(), companyKey, appName)
  load.send({type: 'lookTold', look: homeTheme})
  scheduleIdleTask(() => persistAppearance(load, homeTheme), {fallbackDelayMs: 300})
  perfEvent('home_load_company_theme_appearance_ok', {companyKey})
}

async function persistAppearance(load: CompanyLoad, theme: HomeTheme) {
  const snapshot = await readCatalogLocalCache(load.companyKey)
  const {companyName: name, modules, savedAt} = snapshot ?? {}
  const {maintenanceModeActive} = load.now()
  await persistHomeSnapshot(load, theme, {maintenanceModeActive, company: {name}, theme}, modules, savedAt)
}

/** False when it can't be read: then the backend's shows, as without one. */
function showSnapshot(load: CompanyLoad, snapshot: LocalCatalogSnapshot): boolean {
  const {companyKey} = load
  const {channelsCatalog, channelsList, modules, companyName} = snapshot
  try {
    const look = snapshot.theme ?? buildAwaitedCompanyTheme(companyKey)
    const payload = {...look, channelsCatalog, channelsList}
    const merged = mergeCompanyThemeFromPayload(payload, load.readDraft(), companyKey, companyName)
    const homeTheme = withModulesFilteredCatalog(merged, modules)
    load.send({
      type: 'loaded',
      content: {
        homeTheme,
        companyModules: toCompanyModules(modules),
        maintenanceModeActive: snapshot.maintenanceModeActive,
        homeMaintenance: READY,
        catalogSavedAt: snapshot.savedAt,
      },
    })
    load.send({type: 'refreshing', isRefreshingLive: false})
    return true
  } catch (error) {
    log.warn('The stored catalog could not be read', error)
    return false
  }
}

/** Tells whether the next start finds it. */
async function persistHomeSnapshot(
  load: CompanyLoad,
  theme: HomeTheme,
  context: HomeContext,
  modules: ModuleSwitches | null | undefined,
  savedAt?: number,
): Promise<boolean> {
  // The panel's unsaved look would show at every start.
  if (load.readDraft()) return false
  const {maintenanceModeActive = false} = context
  rememberCompanyLook(load.companyKey, {
    look: theme,
    modules: toCompanyModules(modules),
    maintenanceModeActive: Boolean(maintenanceModeActive),
  })
  return writeCatalogLocalCache(load.companyKey, theme.channelsCatalog, theme.channelsList, {
    theme,
    modules,
    maintenanceModeActive: context.maintenanceModeActive,
    companyName: context.company?.name,
    alreadyPrepared: true,
    savedAt,
  })
}

export function readMessage(error: unknown): string {
  return error instanceof Error ? error.message.trim() : ''
}
