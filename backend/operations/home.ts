/*
 * Answers read-only questions about one company: which company a host name belongs to, its runtime
 * settings and theme, its catalog list, and the episodes of a series. The key goes through
 * findCompany first, and the host name lookup supplies a key that the others accept. The
 * operations that build on a found company give null or an empty list when there is none.
 */
import {findCompany} from '../data/state'
import {shownEntries, toCatalogEntry} from '../data/syncCatalog'
import type {Call} from './call'
import {themeAnswer} from './themeAnswer'

type ByCompany = {companyKey: string}

export const homeOperations = {
  companyKeyByPublicHostname({hostname}: {hostname: string}, {state}: Call) {
    // 'Acme.localhost:3000' captures 'Acme'. Any other host leaves name undefined, which equals no
    // stored key, so the answer is found false with a null key.
    const [, name] = /^(.+)\.localhost(?::\d+)?$/i.exec(hostname.trim()) ?? []
    // Browsers write host names in lower case.
    const company = state.companies.find(
      ({claveEmpresa}) => claveEmpresa.toLowerCase() === name?.toLowerCase(),
    )
    return {found: Boolean(company), companyKey: company?.companyToken ?? null}
  },

  companyRuntimeConfig({companyKey}: ByCompany, {state}: Call) {
    const company = findCompany(state, companyKey)
    if (!company) return null
    const {companyToken, maintenanceModeActive} = company
    const theme = themeAnswer(company)
    return {companyKey: companyToken, companyToken, company, maintenanceModeActive, theme, modules: company}
  },

  getClientByKey: ({clientKey}: {clientKey: string}, {state}: Call) => findCompany(state, clientKey),

  temaEmpresa({companyKey}: ByCompany, {state}: Call) {
    const company = findCompany(state, companyKey)
    return company ? themeAnswer(company) : null
  },

  getList({companyKey, limit}: ByCompany & {limit?: number | null}, {state}: Call) {
    const company = findCompany(state, companyKey)
    // A null limit must become undefined: slice(0, null) would return nothing, while slice(0,
    // undefined) returns the whole list.
    return company ? shownEntries(company).slice(0, limit ?? undefined) : []
  },

  companySeriesEpisodes({companyKey, seriesTitle}: ByCompany & {seriesTitle: string}, {state}: Call) {
    const list = findCompany(state, companyKey)?.catalog?.list
    if (!list) return []
    const wanted = seriesTitle.trim().toLowerCase()
    const longer = Object.entries(list.episodes ?? {}).find(([title]) => title.toLowerCase() === wanted)
    // The episodes map wins even when its list for the title is empty. Only a title missing from
    // the map falls back to the entries of that series.
    const episodes = longer?.[1] ?? list.entries.filter(({series}) => series?.toLowerCase() === wanted)
    return episodes.map(entry => toCatalogEntry(entry, state.origin))
  },

  appForceUpdateConfig: ({appId}: {appId: string}, {state}: Call) => state.updateRules.get(appId),
}
