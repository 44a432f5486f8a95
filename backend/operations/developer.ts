/*
 * Serves the developer's side, which works across all companies: adding and removing them,
 * comparing their use, inspecting their playlists, and keeping channel logos and app update rules.
 * Everything lives in the shared state and is changed in place. Logos exist at two levels: a
 * shared catalog in the state, and each company's own logos keyed by stream address. Putting a
 * logo in the catalog shows it nowhere until it is applied to a company.
 */
import type {CatalogEntry, Company, CompanyProfile} from '../data/company.types'
import {renewLookTime} from '../data/look'
import {makeCompany} from '../data/newCompany'
import {findCompany, nowIso, type State, type UpdateRule} from '../data/state'
import {storeImage} from '../data/storeImage'
import {findListByAddress, shownEntries, syncRefusal} from '../data/syncCatalog'
import {channelRows} from '../data/usage'
import {slugOf} from '../source/entryMakers'
import {type Call, requireCompany} from './call'
import {changeCompany, refuseTakenPanelUser} from './changeCompany'
import {type Page, pageOf} from './customers'

type ByCompany = {companyKey: string}
type LogoByName = {name: string; logoUrl: string; tvgId?: string | null}

/** Words joined by "-": the client takes two keys with the same first word before "_" for one company. */
function makeKeys(
  name: string,
  id: number,
): Pick<CompanyProfile, 'clientKey' | 'companyToken' | 'claveEmpresa'> {
  const words = slugOf(name) || 'empresa'
  // The id keeps the keys of companies with the same name apart, and the letter keeps a company's
  // three keys apart. The words "brumal-tv" with id 7 give "brumal-tv__c7", "brumal-tv__t7" and
  // "brumal-tv__e7".
  return {clientKey: `${words}__c${id}`, companyToken: `${words}__t${id}`, claveEmpresa: `${words}__e${id}`}
}

function overviewRow(company: Company) {
  // Only plays marked as tuned in count towards the total, whereas a single play of any sort is
  // enough for "en_uso".
  const totalReproducciones = company.plays.filter(({tunedIn}) => tunedIn).length
  const catalogChannelCount = company.catalog?.entries().length ?? 0
  // Used only if the company has a playlist address; without one the health is "sin_url", whatever
  // the catalog holds. A catalog that is missing counts as one without channels.
  const withoutChannels = catalogChannelCount ? 'ok' : 'sin_canales'
  return {
    ...company,
    companyKey: company.companyToken,
    companyName: company.name,
    companyStatus: company.status,
    hasPlaylistUrl: Boolean(company.iptvPlaylistUrl),
    hasEpgUrl: Boolean(company.epgUrl),
    catalogChannelCount,
    catalogUpdatedAt: company.catalog?.updatedAt ?? null,
    totalReproducciones,
    listHealth: company.iptvPlaylistUrl ? withoutChannels : 'sin_url',
    usoTv: company.plays.length ? 'en_uso' : 'sin_uso',
  }
}

/** Lays logos over the channels that they name; `mayChange` leaves some as they are. */
function applyLogos(
  state: State,
  company: Company,
  logos: LogoByName[],
  mayChange: (entry: CatalogEntry) => boolean,
) {
  const entries = shownEntries(company)
  const counts = {matchedCount: 0, updatedCount: 0}
  for (const {name, tvgId, logoUrl} of logos) {
    // A logo with a `tvgId` is matched by that alone, and its name is ignored. Without one, the
    // whole name must be equal apart from letter case.
    const wanted = name.trim().toLowerCase()
    const matched = entries.filter(entry =>
      tvgId ? entry.tvgId === tvgId : entry.name.toLowerCase() === wanted,
    )
    const changed = matched.filter(mayChange)
    // Own logos are kept by lowercased stream address, so channels that share an address share the
    // logo, and a later logo in the list replaces an earlier one.
    for (const {streamUrl} of changed)
      company.ownLogos.set(streamUrl.toLowerCase(), storeImage(state, logoUrl))
    // Matches are added up per logo, so a channel named by two logos counts twice.
    counts.matchedCount += matched.length
    counts.updatedCount += changed.length
  }
  // The look gets a new time only if some logo was really laid.
  if (counts.updatedCount) renewLookTime(company)
  return counts
}

function shareLogo(state: State, {name, logoUrl, tvgId = null}: LogoByName) {
  // Logos with a `tvgId` and logos known only by name never match each other, so the same name may
  // stand in the catalog once in each way.
  const isSame = (logo: State['sharedLogos'][number]) =>
    tvgId ? logo.tvgId === tvgId : !logo.tvgId && logo.name.toLowerCase() === name.toLowerCase()
  const known = state.sharedLogos.find(isSame)
  const stored = storeImage(state, logoUrl)
  // A known logo keeps its id and place. A new one goes to the end with the last id plus one, or
  // with 1 in an empty catalog, which keeps the ids ascending.
  if (known) Object.assign(known, {name, logoUrl: stored})
  else state.sharedLogos.push({id: (state.sharedLogos.at(-1)?.id ?? 0) + 1, name, tvgId, logoUrl: stored})
}

export const developerOperations = {
  listClients(page: Page, {state}: Call) {
    return pageOf(state.companies, page, company => {
      const {
        name,
        legalName,
        clientKey,
        companyToken,
        claveEmpresa,
        contactEmail,
        panelUserEmail,
        panelUsername,
      } = company
      return [
        name,
        legalName,
        clientKey,
        companyToken,
        claveEmpresa,
        contactEmail,
        panelUserEmail,
        panelUsername,
      ]
    })
  },

  addDeveloperClient({name, panelUsername, ...input}: {name: string; panelUsername: string}, {state}: Call) {
    // Refused before anything is built, so a taken user name uses up no id and leaves no company
    // behind.
    refuseTakenPanelUser(state, panelUsername)
    // One above the highest id in use; the 0 makes the first company's id 1 when the list is
    // empty.
    const id = Math.max(0, ...state.companies.map(company => company.id)) + 1
    const company = makeCompany(id, {...makeKeys(name, id), name})
    // The keys made above stand even if the input brings its own, since `changeCompany` skips
    // them.
    changeCompany(state, company, {...input, panelUsername: panelUsername.trim()})
    // Added last, when no check can refuse it any more; the newest company comes first.
    state.companies.unshift(company)
    return company
  },

  removeDeveloperClient({id}: {id: number}, {state}: Call) {
    const company = state.companies.find(known => known.id === id)
    if (!company) return false
    state.companies = state.companies.filter(known => known !== company)
    // Sessions hold the company object itself, so without this the viewers of a removed company
    // would stay signed in until their tokens expire.
    for (const [key, token] of state.tokens) if (token.company === company) state.tokens.delete(key)
    return true
  },

  estadisticasGlobalesEmpresas(
    {limitEmpresas, limitCanales}: {limitEmpresas?: number | null; limitCanales?: number | null},
    {state}: Call,
  ) {
    const rows = state.companies.map(company => {
      // All channels are summed before the list is cut, so the total also covers channels that
      // `limitCanales` leaves out.
      const canales = channelRows(company, company.plays)
      return {
        companyKey: company.companyToken,
        claveEmpresa: company.claveEmpresa,
        companyName: company.name,
        totalReproducciones: canales.reduce((sum, {totalReproducciones}) => sum + totalReproducciones, 0),
        canales: canales.slice(0, limitCanales ?? undefined),
      }
    })
    // Companies without a counted play are dropped before the limit, so they take no place in the
    // ranking. A null limit becomes undefined because `slice` would read null as 0 and return
    // nothing.
    return rows
      .filter(({totalReproducciones}) => totalReproducciones)
      .sort((a, b) => b.totalReproducciones - a.totalReproducciones)
      .slice(0, limitEmpresas ?? undefined)
  },

  developerIptvOverview: (_: unknown, {state}: Call) => state.companies.map(overviewRow),

  developerIptvPlaylistStreamUrls({companyKey, limit}: ByCompany & {limit?: number | null}, {state}: Call) {
    const company = findCompany(state, companyKey)
    if (!company) return null
    // Has to come before the list is read: the `!` marks below rely on an address and a list being
    // there once no refusal was given.
    const message = syncRefusal(company, state.origin)
    if (message) return {ok: false, message, urlCount: 0, urls: []}

    const kinds = {live: 0, movie: 0, series: 0, radio: 0}
    const urls = new Set<string>()
    for (const {path, kind} of findListByAddress(company.iptvPlaylistUrl!, state.origin)!.entries) {
      // The limit counts distinct addresses, not entries. With entries A, A, B, C and a limit of
      // 2, the loop passes over the second A, takes B and stops at C.
      if (limit && urls.size >= limit) break
      // Asked before the address is added, so each one counts once, under the kind of its first
      // entry, and the four kinds add up to `urlCount`.
      if (!urls.has(state.origin + path)) kinds[kind]++
      urls.add(state.origin + path)
    }
    return {
      ok: true,
      urlCount: urls.size,
      urls: Array.from(urls),
      source: company.iptvPlaylistUrl,
      kindLive: kinds.live,
      kindMovie: kinds.movie,
      kindSeries: kinds.series,
      kindRadio: kinds.radio,
    }
  },

  applyChannelLogosByName(
    {
      companyKey,
      mappings,
      saveToCatalog,
    }: ByCompany & {mappings: LogoByName[]; saveToCatalog?: boolean | null},
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    // Saving to the shared catalog is an extra; the company gets the logos either way. The saved
    // count is the number of mappings sent, including those that only updated a known logo.
    if (saveToCatalog) for (const logo of mappings) shareLogo(state, logo)
    return {
      ok: true,
      ...applyLogos(state, company, mappings, () => true),
      catalogSavedCount: saveToCatalog ? mappings.length : 0,
    }
  },

  upsertDeveloperChannelLogoCatalog({entries}: {entries: LogoByName[]}, {state}: Call) {
    for (const logo of entries) shareLogo(state, logo)
    // The match counts stay 0 because no company is touched here.
    return {ok: true, matchedCount: 0, updatedCount: 0, catalogSavedCount: entries.length}
  },

  deleteDeveloperChannelLogoCatalog({id}: {id: number}, {state}: Call) {
    const kept = state.sharedLogos.filter(logo => logo.id !== id)
    // The list gets shorter only if the id was there, which tells a removal from an unknown id.
    const isFound = kept.length < state.sharedLogos.length
    state.sharedLogos = kept
    return isFound
  },

  applyDeveloperChannelLogoCatalog(
    {companyKey, onlyEmpty}: ByCompany & {onlyEmpty?: boolean | null},
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    // With `onlyEmpty`, channels that already have a logo still count as matched, but not as
    // updated.
    const counts = applyLogos(state, company, state.sharedLogos, ({logoUrl}) => !onlyEmpty || !logoUrl)
    return {ok: true, ...counts, catalogSavedCount: 0}
  },

  developerAppForceUpdateConfigs: (_: unknown, {state}: Call) => Array.from(state.updateRules.values()),

  upsertAppForceUpdateConfig({appId, ...changes}: Partial<UpdateRule> & {appId: string}, {state}: Call) {
    const texts = {androidStoreUrl: null, iosStoreUrl: null, title: null, message: null}
    // The first change for an app starts from a rule that is switched off, so fields that were not
    // sent have a value.
    const known = state.updateRules.get(appId) ?? {appId, enabled: false, minVersion: '', ...texts}
    // The sent fields win over the known ones, and the time comes last so that the arguments can't
    // set it.
    const rule = {...known, ...changes, updatedAt: nowIso()}
    state.updateRules.set(appId, rule)
    return rule
  },
}
