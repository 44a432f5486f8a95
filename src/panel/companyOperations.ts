/*
 * Sends the panel's GraphQL operations for a company: login, profile, personalization, IPTV
 * sources, access check, list sync and channel logos. The argument maps serve three ends: they
 * declare the variables, give the input types through ValuesOf, and lend their keys to the
 * selections, so a field added to a map is sent and read back together. The mutations of the
 * company itself share updateClient. Failure takes two forms: the profile save and the sync throw
 * on an unusable answer, while the logo save returns one with ok false.
 */
import {requestPanelField} from '../config/requestField'
import {type ArgumentTypes, type ValuesOf, writeDocument} from '../config/writeDocument'
import type {ModuleSwitches} from '../theme/homeTheme'

/**
 * Without `as const` the values would widen to string, and the derived type could not tell a
 * 'Boolean' field from a 'String' one.
 */
const profileArguments = {
  name: 'String',
  legalName: 'String',
  taxId: 'String',
  contactName: 'String',
  contactEmail: 'String',
  contactPhone: 'String',
  country: 'String',
  city: 'String',
  address: 'String',
  fiscalAddress: 'String',
  legalRepresentation: 'String',
  specialTaxpayer: 'Boolean',
  branchName: 'String',
  branchAddress: 'String',
  branchState: 'String',
  branchCity: 'String',
  branchPhone: 'String',
  panelUsername: 'String',
  panelPrincipalName: 'String',
  panelUserEmail: 'String',
  panelUserPhone: 'String',
} as const

/**
 * A key added here is also asked for at login and when the session is read, as COMPANY includes
 * these names.
 */
const sourceArguments = {
  iptvPlaylistUrl: 'String',
  epgUrl: 'String',
  channelLogosUrl: 'String',
  iptvListFormat: 'String',
} as const

export type CompanyProfile = ValuesOf<typeof profileArguments>
export type CompanySources = ValuesOf<typeof sourceArguments>

/** A company as its panel knows it. */
export type Client = CompanyProfile &
  CompanySources &
  ModuleSwitches & {
    id: number
    clientKey?: string | null
    companyToken?: string | null
    claveEmpresa?: string | null
    tema?: string | null
    mensaje?: string | null
    logoUrl?: string | null
    geofencingIpActivo?: boolean | null
    maintenanceModeActive?: boolean | null
    status?: string | null
  }

/**
 * Read along with the company and after a personalization, but not among the arguments that the
 * updates below declare.
 */
const SWITCHES = 'permitirTvEnVivo permitirSeries permitirPeliculas permitirRadio'
const SOURCES = Object.keys(sourceArguments).join(' ')
const PROFILE = `id clientKey companyToken claveEmpresa ${Object.keys(profileArguments).join(' ')}`
/**
 * Lacks `status`: reading the session adds it, while the login's company comes without it.
 */
const COMPANY = `${PROFILE} tema mensaje logoUrl ${SWITCHES} geofencingIpActivo maintenanceModeActive ${SOURCES}`

export type PanelLoginResult = {ok?: boolean | null; message?: string | null; company?: Client | null}

export function loginPanelEmpresa(login: {username: string; password: string}) {
  const types = {username: 'String!', password: 'String!'}
  const selection = `ok message company {${COMPANY}}`
  const document = writeDocument('mutation', 'loginPanelEmpresa', types, selection)
  return requestPanelField<PanelLoginResult>('loginPanelEmpresa', document, {variables: login})
}

/** The company of a stored panel login; the profile page reads it too. */
export function getPanelSessionClient(id: number) {
  const document = writeDocument('query', 'getClient', {id: 'Int!'}, `${COMPANY} status`)
  return requestPanelField<Client>('getClient', document, {variables: {id}})
}

/**
 * One function under two names, so a change to the session's selection reaches the profile page as
 * well.
 */
export const fetchPanelCompanyProfile = getPanelSessionClient

/**
 * `types` declares the arguments besides the id, and `input` goes out whole as their values, so a
 * new input field needs its entry in `types` too. The answer holds just what `selection` names,
 * even where the Client type lists more.
 */
function updateClient<Answer = Client>(
  input: {id: number} & Record<string, unknown>,
  types: ArgumentTypes,
  selection: string,
) {
  const document = writeDocument('mutation', 'updateClient', {id: 'Int!', ...types}, selection)
  return requestPanelField<Answer>('updateClient', document, {variables: input})
}

/** `panelPassword` only when a new one was typed. */
export async function updatePanelCompanyProfile(
  input: CompanyProfile & {id: number; panelPassword?: string},
): Promise<Client> {
  // The password is declared here and not in profileArguments, which keeps it out of PROFILE and
  // so out of what is read back.
  const company = await updateClient(
    input,
    {...profileArguments, panelPassword: 'String'},
    `${PROFILE} status`,
  )
  // The selection includes the id, so an answer without one counts as a failed save and the caller
  // doesn't get an empty company.
  if (!company?.id) throw new Error('No se pudo guardar el perfil de la empresa')
  return company
}

/** Without the modules' switches: only the platform's operator sets them. */
export function updatePanelClientPersonalization(input: {
  id: number
  tema?: string
  mensaje?: string | null
}) {
  const types = {tema: 'String', mensaje: 'String'}
  return updateClient(input, types, `id clientKey tema mensaje ${SWITCHES}`)
}

export function updatePanelChannelIntegration(input: CompanySources & {id: number}) {
  return updateClient(input, sourceArguments, `id clientKey ${SOURCES}`)
}

export type TvAccessEvaluation = {
  allowed?: boolean | null
  reason?: string | null
  requesterIp?: string | null
  geofencingEnabled?: boolean | null
  matchedRule?: string | null
}

/** What the company's access rules say of this very address. */
export function evaluarAccesoTv(companyKey: string) {
  // Written by hand to match TvAccessEvaluation; a field added to the type alone would stay
  // undefined.
  const selection = 'allowed reason requesterIp geofencingEnabled matchedRule'
  const document = writeDocument('query', 'evaluarAccesoTv', {companyKey: 'String!'}, selection)
  return requestPanelField<TvAccessEvaluation>('evaluarAccesoTv', document, {variables: {companyKey}})
}

export type TvSourcesSyncResult = {
  ok?: boolean | null
  message?: string | null
  channelCount?: number | null
  programCount?: number | null
}

/** A provider's list and guide may have many megabytes. */
export const SYNC_TIMEOUT_MS = 180_000

/** Reads the company's saved IPTV list anew. */
export async function syncPanelTvSources(companyKey: string): Promise<TvSourcesSyncResult> {
  // The longer limit, 180 000 ms or three minutes, goes with this one request.
  const result = await requestPanelField<TvSourcesSyncResult>(
    'syncTvSources',
    'mutation ($k: String!) {syncTvSources(companyKey: $k) {ok message channelCount programCount}}',
    {variables: {k: companyKey.trim()}, timeoutMs: SYNC_TIMEOUT_MS},
  )
  // A missing answer fails like a refused one. The server's own message comes first, and the fixed
  // text covers an empty or absent one, so a returned result has `ok` true.
  if (!result?.ok) throw new Error(result?.message || 'No se pudo sincronizar la lista IPTV')
  return result
}

/** A logo of null brings the list's own logo back. */
export type ChannelLogoUpdate = {streamUrl: string; logoUrl?: string | null}
export type ChannelLogosSaveResult = {ok: boolean; message?: string | null; updatedCount: number}

export async function updateChannelLogos(
  companyKey: string,
  updates: readonly ChannelLogoUpdate[],
): Promise<ChannelLogosSaveResult> {
  const known = updates
    .map(({streamUrl, logoUrl}) => ({streamUrl: streamUrl.trim(), logoUrl: logoUrl?.trim() || null}))
    .filter(({streamUrl}) => streamUrl)
  // With nothing left to send, the caller gets a refusal in the usual shape and no request is
  // made.
  if (!known.length) return {ok: false, message: 'No hay portadas para guardar', updatedCount: 0}

  const types = {companyKey: 'String!', updates: '[ChannelLogoUpdate!]!'}
  // The first argument carries the operation's name as well as its kind.
  const document = writeDocument(
    'mutation UpdateChannelLogos',
    'updateChannelLogos',
    types,
    'ok message updatedCount',
  )
  const variables = {companyKey: companyKey.trim(), updates: known}
  const result = await requestPanelField<ChannelLogosSaveResult>('updateChannelLogos', document, {variables})
  // A null answer becomes a refusal too, so callers can read `ok` without a check for null.
  return result ?? {ok: false, message: 'Sin respuesta', updatedCount: 0}
}
