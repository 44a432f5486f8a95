import {listChannelNames} from '../catalog/listChannelNames'
import {assertGraphql} from '../config/assertGraphql'
import type {GraphqlError} from '../config/GraphqlError'
import {graphqlRequest} from '../config/graphqlRequest'
import type {CatalogChannel, EpgProgram} from '../theme/catalogTypes'
import type {HomeTheme, ModuleSwitches, TemaEmpresa} from '../theme/homeTheme'
import {CATALOG_ENTRY, channelsPanelColumns, lookColumns} from '../theme/lookColumns'
import {enrichThemeWithSplash} from '../theme/splashTheme'
import {applyPinnedTransports} from './applyPinnedTransports'
import {
  fetchDeveloperPlaybackTransports,
  type PinnedPlaybackTransports,
} from './fetchDeveloperPlaybackTransports'

export type HomeCompany = ModuleSwitches & {
  name?: string | null
  iptvPlaylistUrl?: string | null
  maintenanceModeActive?: boolean | null
}

export type CompanyRuntimeConfig = {
  companyKey?: string | null
  companyToken?: string | null
  company?: HomeCompany | null
  maintenanceModeActive?: boolean | null
  theme?: TemaEmpresa | null
  modules?: ModuleSwitches | null
}

export type HomeContext = {
  company: HomeCompany | null
  theme: HomeTheme | null
  maintenanceModeActive?: boolean
  /** Only from a backend of today. */
  runtime?: CompanyRuntimeConfig
  /** An older backend, whose list comes apart, has told the rest. */
  isListLost?: boolean
}

export const HOME_CONTEXT_TIMEOUT_MS = 60_000

const PINS_TIMEOUT_MS = 10_000

const SWITCHES = 'permitirTvEnVivo permitirSeries permitirPeliculas permitirRadio'
const BASIC_THEME = `appName welcomeText secondaryText primaryColor secondaryColor backgroundColor textColor
  showBorders borderRadius logoUrl logoPosition headerText footerText`

function themeFields({withCatalog = true, withGuide = true, withLiveCategories = true, withTime = true}) {
  const columns = Object.keys({...lookColumns, ...channelsPanelColumns})
  return `${columns.filter(name => withLiveCategories || name !== 'liveCategoriesJson').join(' ')}
    ${withCatalog ? `channelsList channelsCatalog {${CATALOG_ENTRY}}` : ''}
    ${withCatalog && withTime ? 'updatedAt' : ''}
    ${withGuide ? 'epgPrograms {channel start stop title}' : ''}
    iptvPlaylistUrl epgUrl`
}

type Ask = <Data extends object>(selection: string) => Promise<Partial<Data>>

function askAbout(companyKey: string, timeoutMs: number): Ask {
  return async <Data extends object>(selection: string) => {
    const query = `query ($companyKey: String!) {${selection}}`
    return assertGraphql<Data>(await graphqlRequest(query, {companyKey}, {companyKey, timeoutMs}))
  }
}

const inFlight = new Map<string, Promise<HomeContext>>()

/** A company's record, look, catalog and programme guide. Who asks while an answer is awaited shares it. */
export async function fetchHomeContext(
  companyKey: string,
  options: {timeoutMs?: number} = {},
): Promise<HomeContext> {
  const key = companyKey.trim()
  if (!key) return {company: null, theme: null, maintenanceModeActive: false}
  const pending = inFlight.get(key)
  if (pending) return pending
  const request = requestHomeContext(key, options.timeoutMs || HOME_CONTEXT_TIMEOUT_MS).finally(() =>
    inFlight.delete(key),
  )
  inFlight.set(key, request)
  return request
}

/** The newest form first; older backends don't know all of it. */
async function requestHomeContext(companyKey: string, timeoutMs: number): Promise<HomeContext> {
  const ask = askAbout(companyKey, timeoutMs)
  // Asked beside the catalog, so that its answer is there when the catalog is.
  const pins = fetchDeveloperPlaybackTransports(companyKey, PINS_TIMEOUT_MS).catch(() => null)
  const runtime = await requestRuntime(ask).catch(() => null)
  if (runtime) {
    return {
      company: runtime.company ?? null,
      theme: buildTheme(runtime.theme, await pins),
      maintenanceModeActive: Boolean(runtime.maintenanceModeActive),
      runtime,
    }
  }
  try {
    const {getClientByKey, temaEmpresa} = await requestClientAndTheme(ask)
    return {
      company: getClientByKey ?? null,
      theme: buildTheme(temaEmpresa, await pins),
      maintenanceModeActive: Boolean(getClientByKey?.maintenanceModeActive),
    }
  } catch (error) {
    if (!isLegacyTemaSchemaError(error)) throw error
    return requestLegacyContext(ask)
  }
}

async function requestRuntime(ask: Ask) {
  const {companyRuntimeConfig} = await askForKnownFields(known =>
    ask<{companyRuntimeConfig: CompanyRuntimeConfig | null}>(`companyRuntimeConfig(companyKey: $companyKey) {
      companyKey companyToken company {name ${SWITCHES} iptvPlaylistUrl maintenanceModeActive}
      maintenanceModeActive theme {${themeFields(known)}} modules {${SWITCHES}}
    }`),
  )
  return companyRuntimeConfig
}

type ClientAndTheme = {getClientByKey: HomeCompany | null; temaEmpresa: TemaEmpresa | null}

function requestClientAndTheme(ask: Ask) {
  return askForKnownFields(known =>
    ask<ClientAndTheme>(`
      getClientByKey(clientKey: $companyKey) {name ${SWITCHES} iptvPlaylistUrl maintenanceModeActive}
      temaEmpresa(companyKey: $companyKey) {${themeFields({...known, withGuide: false})}}`),
  )
}

/** The look without its newer columns, and the list, which such a look doesn't bring; either stands alone. */
async function requestLegacyContext(ask: Ask): Promise<HomeContext> {
  let isListLost = false
  const [look, list] = await Promise.all([
    ask<ClientAndTheme>(`
      getClientByKey(clientKey: $companyKey) {name ${SWITCHES} iptvPlaylistUrl}
      temaEmpresa(companyKey: $companyKey) {${BASIC_THEME}}`).catch(() => null),
    ask<{getClientByKey: HomeCompany | null; getList: CatalogChannel[]}>(`
      getClientByKey(clientKey: $companyKey) {name ${SWITCHES}}
      getList(companyKey: $companyKey, limit: 5000) {${CATALOG_ENTRY}}`).catch(error => {
      isListLost = (error as GraphqlError).graphqlMessage === undefined
      return null
    }),
  ])
  if (!look && !list) {
    const {getClientByKey} = await ask<{getClientByKey: HomeCompany | null}>(
      `getClientByKey(clientKey: $companyKey) {${SWITCHES} iptvPlaylistUrl}`,
    )
    return {company: getClientByKey ?? null, theme: null, isListLost}
  }

  const company = (look ?? list)?.getClientByKey ?? null
  const channelsCatalog = Array.isArray(list?.getList) ? list.getList : []
  const catalog = {
    channelsEnabled: true,
    channelsPosition: 'left',
    channelsCatalog,
    channelsList: listChannelNames(channelsCatalog),
  }
  if (!look?.temaEmpresa) {
    return {company, theme: channelsCatalog.length > 0 ? {...catalog, channelsTitle: 'Lista IPTV'} : null}
  }
  const theme = enrichThemeWithSplash({
    ...look.temaEmpresa,
    ...catalog,
    channelsTitle: 'Canales',
    navigationMode: 'auto',
    sidebarBgColor: null,
    sidebarTextColor: null,
  })
  return {company, theme, isListLost}
}

type KnownFields = {withLiveCategories?: false; withTime?: false}

/** Without those of the newer fields that the backend refuses by their names. */
async function askForKnownFields<T>(
  ask: (known: KnownFields) => Promise<T>,
  known: KnownFields = {},
): Promise<T> {
  try {
    return await ask(known)
  } catch (error) {
    const text = readErrorText(error)
    const less: KnownFields = {...known}
    if (isLiveCategoriesSchemaError(text)) less.withLiveCategories = false
    if (/updated_?at/i.test(text)) less.withTime = false
    if (Object.keys(less).length === Object.keys(known).length) throw error
    return askForKnownFields(ask, less)
  }
}

/** The look alone, for a client that has its catalog. */
export async function fetchCompanyThemeAppearance(
  companyKey: string,
  options: {timeoutMs?: number} = {},
): Promise<HomeTheme | null> {
  if (!companyKey.trim()) return null
  const ask = askAbout(companyKey.trim(), options.timeoutMs || 25_000)
  const askTheme = (fields: string) =>
    ask<{temaEmpresa: TemaEmpresa | null}>(`temaEmpresa(companyKey: $companyKey) {${fields}}`)
  const look = themeFields({withCatalog: false, withGuide: false, withLiveCategories: false})
  const {temaEmpresa} = await askTheme(look).catch(error => {
    if (!isLegacyTemaSchemaError(error)) throw error
    return askTheme(BASIC_THEME)
  })
  return temaEmpresa ? enrichThemeWithSplash(temaEmpresa) : null
}

/** What may change while a stored catalog is still good: the switches and the maintenance flag. */
export async function fetchCompanyStatus(companyKey: string): Promise<HomeCompany | null> {
  const ask = askAbout(companyKey, 25_000)
  const {getClientByKey} = await ask<{getClientByKey: HomeCompany | null}>(
    `getClientByKey(clientKey: $companyKey) {name ${SWITCHES} maintenanceModeActive}`,
  )
  return getClientByKey ?? null
}

/** The programme guide, which a stored catalog doesn't hold, and when the company last changed something. */
export async function fetchProgrammeGuide(
  companyKey: string,
): Promise<{epgPrograms: EpgProgram[]; updatedAt?: string | null}> {
  const ask = askAbout(companyKey, HOME_CONTEXT_TIMEOUT_MS)
  const {temaEmpresa} = await askForKnownFields(({withTime = true}) =>
    ask<{temaEmpresa: Pick<TemaEmpresa, 'epgPrograms' | 'updatedAt'> | null}>(
      `temaEmpresa(companyKey: $companyKey) {${withTime ? 'updatedAt' : ''} epgPrograms {channel start stop title}}`,
    ),
  )
  return {epgPrograms: temaEmpresa?.epgPrograms ?? [], updatedAt: temaEmpresa?.updatedAt}
}

function buildTheme(theme: TemaEmpresa | null | undefined, pins: PinnedPlaybackTransports | null) {
  if (!theme) return null
  const catalog = theme.channelsCatalog
  if (!pins?.items.length || !catalog?.length) return enrichThemeWithSplash<HomeTheme>(theme)
  try {
    const channelsCatalog = applyPinnedTransports(catalog, pins)
    const channelsList = listChannelNames(channelsCatalog)
    return enrichThemeWithSplash<HomeTheme>({...theme, channelsCatalog, channelsList})
  } catch {
    return enrichThemeWithSplash<HomeTheme>(theme)
  }
}

const newerColumns = [
  'channels_panel_width_pct',
  'channels_panel_min_px',
  'channels_panel_max_px',
  'header_show_logo',
  'header_show_clock',
  'header_hide_page_name',
  'launcher_modules_json',
  'navigation_mode',
  'sidebar_bg_color',
  'sidebar_text_color',
]

/** The shown text hides the reason, so the server's own words are read too. */
function readErrorText(error: unknown): string {
  const {message = '', graphqlMessage = ''} = error as GraphqlError
  return `${message}\n${graphqlMessage}`
}

function isLiveCategoriesSchemaError(text: string) {
  const folded = text.toLowerCase()
  return (
    /livecategoriesjson|categorias_tv_json|live_categories_json/.test(folded) ||
    (folded.includes('cannot query field') && folded.includes('livecategor'))
  )
}

function isLegacyTemaSchemaError(error: unknown) {
  const text = readErrorText(error)
  return (
    isLiveCategoriesSchemaError(text) ||
    (text.includes('Unknown column') && newerColumns.some(column => text.includes(column)))
  )
}
