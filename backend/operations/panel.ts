/*
 * Serves the company's panel: signing in, editing the company record, its look, its catalog and
 * logos, and its access lists. Operations that change something by company key start with
 * requireCompany, and theme changes pass through changeLook before themeAnswer reads the result
 * back. Images are handed to storage first, so the company keeps what storage returns instead of
 * the submitted value.
 */
import {matchesStream} from '../data/channelLogos'
import {judgeIp} from '../data/ipRules'
import {changeLook, defaultLook, renewLookTime} from '../data/look'
import {newId} from '../data/newCompany'
import {findCompany} from '../data/state'
import {storeImage, storeSplashImage} from '../data/storeImage'
import {syncCatalog} from '../data/syncCatalog'
import {type Call, refuse, requireCompany} from './call'
import {changeCompany} from './changeCompany'
import {themeAnswer} from './themeAnswer'

type ByCompany = {companyKey: string}
type ByClient = {clientKey: string}

interface AuthConfig extends ByClient {
  authMode: string
  whitelistEnabled?: boolean | null
  blacklistEnabled?: boolean | null
}

export const panelOperations = {
  loginPanelEmpresa({username, password}: {username: string; password: string}, {state}: Call) {
    const name = username.trim().toLowerCase()
    // A blank name ends the search here, because an empty string is falsy. It therefore cannot
    // match a company whose panelUsername is empty.
    const company = name && state.companies.find(({panelUsername}) => panelUsername?.toLowerCase() === name)
    // An unknown name, a company without a panel password and a wrong password all give the same
    // answer.
    if (!company || company.panelPassword === null || company.panelPassword !== password) return {ok: false}
    return {ok: true, company}
  },

  getClient: ({id}: {id: number}, {state}: Call) => state.companies.find(company => company.id === id),

  updateClient({id, ...changes}: {id: number}, {state}: Call) {
    const company = state.companies.find(known => known.id === id)
    // An unknown id changes nothing and returns undefined.
    if (company) changeCompany(state, company, changes)
    return company
  },

  guardarTemaEmpresa({companyKey, ...changes}: ByCompany & Record<string, unknown>, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // Images are stored only for fields that were sent. Without the test, the assignment would add
    // the key to changes and changeLook would take it for a requested change. The rest pattern
    // made changes a new object, so the caller's arguments stay as they were.
    if ('logoUrl' in changes) changes.logoUrl = storeImage(state, changes.logoUrl)
    if ('splashThemeJson' in changes)
      changes.splashThemeJson = storeSplashImage(state, changes.splashThemeJson)
    changeLook(company, changes)
    return themeAnswer(company)
  },

  updateChannelsPanelLayout({companyKey, ...widths}: ByCompany & Record<string, unknown>, {state}: Call) {
    const company = requireCompany(state, companyKey)
    changeLook(company, widths)
    return themeAnswer(company)
  },

  eliminarTemaEmpresa({companyKey}: ByCompany, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // Clearing the look first means changeLook applies the defaults with no former look in place.
    company.look = null
    changeLook(company, defaultLook)
    return themeAnswer(company)
  },

  syncTvSources({companyKey}: ByCompany, {state}: Call) {
    const company = requireCompany(state, companyKey)
    const message = syncCatalog(company, state.origin)
    // syncCatalog reports failure through a message; the counts below are read only when there is
    // none.
    if (message) return {ok: false, message}
    return {
      ok: true,
      channelCount: company.catalog?.entries().length,
      programCount: company.catalog?.guide(Date.now()).length,
    }
  },

  updateChannelLogos(
    {companyKey, updates}: ByCompany & {updates: {streamUrl: string; logoUrl?: string | null}[]},
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    // Updates for streams the company does not have are dropped without an error. Of three updates
    // with one unknown stream, two are applied and updatedCount is 2.
    const known = updates.filter(({streamUrl}) => matchesStream(company, streamUrl))
    for (const {streamUrl, logoUrl} of known) {
      // Logos are keyed by the trimmed, lower-cased address, so spelling variants share one entry
      // and the last update wins. A missing or empty logoUrl removes the company's own logo.
      const key = streamUrl.trim().toLowerCase()
      if (logoUrl) company.ownLogos.set(key, storeImage(state, logoUrl))
      else company.ownLogos.delete(key)
    }
    // The look's time is renewed only when an update matched a stream, even if that update just
    // removed a logo.
    if (known.length) renewLookTime(company)
    return {ok: true, updatedCount: known.length}
  },

  evaluarAccesoTv({companyKey}: ByCompany, {state, ip}: Call) {
    const company = findCompany(state, companyKey)
    return (
      company && {...judgeIp(company, ip), requesterIp: ip, geofencingEnabled: company.geofencingIpActivo}
    )
  },

  clientAuthConfig: ({clientKey}: ByClient, {state}: Call) => findCompany(state, clientKey),

  setClientAuthConfig(config: AuthConfig, {state}: Call) {
    const company = requireCompany(state, config.clientKey)
    const authMode = config.authMode.trim().toLowerCase()
    // The mode is checked before anything is assigned, so a refused request leaves all three
    // settings unchanged. ' Login ' passes as 'login'.
    if (!['open', 'login', 'whitelist'].includes(authMode))
      refuse(`El modo de acceso «${authMode}» no existe.`)
    company.authMode = authMode
    // An omitted flag keeps its value, while null switches it off.
    if (config.whitelistEnabled !== undefined) company.whitelistEnabled = config.whitelistEnabled ?? false
    if (config.blacklistEnabled !== undefined) company.blacklistEnabled = config.blacklistEnabled ?? false
    return company
  },

  authEntries({clientKey, listType}: ByClient & {listType?: string | null}, {state}: Call) {
    const entries = findCompany(state, clientKey)?.authEntries ?? []
    // Without a listType, or with an empty one, entries of all types are returned.
    return listType ? entries.filter(entry => entry.listType === listType) : entries
  },

  addAuthEntry({clientKey, entry, listType}: ByClient & {entry: string; listType: string}, {state}: Call) {
    const company = requireCompany(state, clientKey)
    const added = {id: newId(company), entry: entry.trim(), listType}
    company.authEntries.push(added)
    return added
  },

  removeAuthEntry({id}: {id: number}, {state}: Call) {
    // The request names no company, so the owner is found by looking for the entry id in every
    // company. The result is false when none has it.
    const company = state.companies.find(({authEntries}) => authEntries.some(entry => entry.id === id))
    if (company) company.authEntries = company.authEntries.filter(entry => entry.id !== id)
    return Boolean(company)
  },
}
