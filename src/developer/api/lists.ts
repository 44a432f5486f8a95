import {assertGraphql} from '../../config/assertGraphql'
import {type GraphqlResponse, graphqlRequest} from '../../config/graphqlRequest'
import {readErrorMessage} from '../../config/readErrorMessage'
import {requestField, requestList} from '../../config/requestField'
import {SYNC_TIMEOUT_MS} from '../../panel/companyOperations'
import type {CatalogChannel} from '../../theme/catalogTypes'

export type CompanyPlayStatistics = {
  companyKey: string
  claveEmpresa?: string | null
  companyName?: string | null
  totalReproducciones: number
  canales?: {id: string; nombreCanal: string; totalReproducciones: number}[] | null
}

export type IptvOverviewRow = {
  companyKey: string
  companyName?: string | null
  claveEmpresa?: string | null
  companyStatus?: string | null
  hasPlaylistUrl?: boolean | null
  hasEpgUrl?: boolean | null
  iptvListFormat?: string | null
  permitirTvEnVivo?: boolean | null
  permitirSeries?: boolean | null
  permitirPeliculas?: boolean | null
  catalogChannelCount?: number | null
  catalogUpdatedAt?: string | null
  totalReproducciones?: number | null
  /** "ok", "sin_url" or "sin_canales". */
  listHealth?: string | null
  /** "en_uso" once its channels were played. */
  usoTv?: string | null
}

export type CompanyChannel = {
  /** Its place in the stored catalog, from 1. */
  number: number
  name: string
  streamUrl: string
  groupTitle: string
  tvgId: string
  streamType: string
  logoUrl: string
}

export type CompanyChannelList = {updatedAt: string | null; channels: CompanyChannel[]; error?: string}

export type PlaylistStreamUrls = {
  ok: boolean
  message: string
  urlCount: number
  urls: string[]
  source: string | null
  kindLive: number
  kindMovie: number
  kindSeries: number
  kindRadio: number
}

export type ChannelLogoByNameInput = {name: string; logoUrl: string; tvgId?: string}

export type LogoApplyResult = {
  ok: boolean
  message: string
  updatedCount: number
  matchedCount: number
  catalogSavedCount: number
}

const LOGO_RESULT = 'ok message updatedCount matchedCount catalogSavedCount'

const noLogoAnswer: LogoApplyResult = {
  ok: false,
  message: 'Sin respuesta',
  updatedCount: 0,
  matchedCount: 0,
  catalogSavedCount: 0,
}

export function fetchGlobalStats({
  limitEmpresas = 20,
  limitCanales = 5,
}: {
  limitEmpresas?: number
  limitCanales?: number
} = {}): Promise<CompanyPlayStatistics[]> {
  const query = `query ($limitEmpresas: Int, $limitCanales: Int) {
    estadisticasGlobalesEmpresas(limitEmpresas: $limitEmpresas, limitCanales: $limitCanales) {
      companyKey claveEmpresa companyName totalReproducciones canales {id nombreCanal totalReproducciones}
    }
  }`
  return requestList('estadisticasGlobalesEmpresas', query, {variables: {limitEmpresas, limitCanales}})
}

export function fetchDeveloperIptvOverview(): Promise<IptvOverviewRow[]> {
  const query = `query {
    developerIptvOverview {
      companyKey companyName claveEmpresa companyStatus hasPlaylistUrl hasEpgUrl iptvListFormat
      permitirTvEnVivo permitirSeries permitirPeliculas catalogChannelCount catalogUpdatedAt
      totalReproducciones listHealth usoTv
    }
  }`
  return requestList('developerIptvOverview', query)
}

/** Never fails: what went wrong stands in the answer. */
export async function fetchDeveloperCompanyChannelNames(companyKey: string): Promise<CompanyChannelList> {
  const k = companyKey.trim()
  if (!k) return {updatedAt: null, channels: []}
  const query = `query ($k: String!) {
    temaEmpresa(companyKey: $k) {
      updatedAt channelsCatalog {name streamUrl groupTitle tvgId streamType tvgLogo logoUrl}
    }
  }`
  type Look = {updatedAt?: string | null; channelsCatalog?: CatalogChannel[] | null}
  const send = () => graphqlRequest(query, {k})
  const read = (reply: GraphqlResponse) => assertGraphql<{temaEmpresa: Look | null}>(reply).temaEmpresa
  try {
    // A big catalog may fail once on its way and once at the server.
    const reply = await send().catch(send)
    const look = reply?.errors?.length ? read(await send()) : read(reply)
    const catalog = Array.isArray(look?.channelsCatalog) ? look.channelsCatalog : []
    return {updatedAt: look?.updatedAt || null, channels: catalog.flatMap(readCompanyChannel)}
  } catch (error) {
    return {updatedAt: null, channels: [], error: readErrorMessage(error, 'Error al cargar canales')}
  }
}

function readCompanyChannel(entry: CatalogChannel, index: number): CompanyChannel[] {
  const name = trim(entry?.name)
  if (!name) return []
  return [
    {
      number: index + 1,
      name,
      streamUrl: trim(entry.streamUrl),
      groupTitle: trim(entry.groupTitle),
      tvgId: trim(entry.tvgId),
      streamType: trim(entry.streamType),
      logoUrl: trim(entry.tvgLogo) || trim(entry.logoUrl),
    },
  ]
}

/** The distinct addresses of a company's list as the server downloads it. Never fails. */
export async function fetchDeveloperIptvPlaylistStreamUrls(
  companyKey: string,
  limit = 5000,
): Promise<PlaylistStreamUrls> {
  const query = `query ($k: String!, $lim: Int) {
    developerIptvPlaylistStreamUrls(companyKey: $k, limit: $lim) {
      ok message urlCount urls source kindLive kindMovie kindSeries kindRadio
    }
  }`
  type Answer = {[Name in keyof PlaylistStreamUrls]?: unknown}
  const readAnswer = (answer: Answer): PlaylistStreamUrls => {
    const urls = Array.isArray(answer.urls) ? answer.urls.map(trim).filter(Boolean) : []
    return {
      ok: Boolean(answer.ok),
      message: String(answer.message ?? ''),
      urls,
      urlCount: readCount(answer.urlCount, answer.urlCount == null ? urls.length : 0),
      source: answer.source == null ? null : String(answer.source),
      kindLive: readCount(answer.kindLive),
      kindMovie: readCount(answer.kindMovie),
      kindSeries: readCount(answer.kindSeries),
      kindRadio: readCount(answer.kindRadio),
    }
  }
  try {
    const request = {variables: {k: companyKey, lim: limit}, timeoutMs: SYNC_TIMEOUT_MS}
    return readAnswer((await requestField<Answer>('developerIptvPlaylistStreamUrls', query, request)) ?? {})
  } catch (error) {
    return readAnswer({message: readErrorMessage(error, 'No se pudo obtener la lista')})
  }
}

/** With `saveToCatalog` the logos are also kept for all companies. */
export async function applyChannelLogosByName(
  companyKey: string,
  mappings: ChannelLogoByNameInput[],
  {saveToCatalog = true}: {saveToCatalog?: boolean | null} = {},
): Promise<LogoApplyResult> {
  const query = `mutation ($k: String!, $m: [ChannelLogoByNameInput!]!, $save: Boolean) {
    applyChannelLogosByName(companyKey: $k, mappings: $m, saveToCatalog: $save) {${LOGO_RESULT}}
  }`
  const variables = {k: companyKey, m: mappings, save: saveToCatalog !== false}
  return (await requestField<LogoApplyResult>('applyChannelLogosByName', query, {variables})) ?? noLogoAnswer
}

export async function applyDeveloperChannelLogoCatalog(
  companyKey: string,
  {onlyEmpty = true}: {onlyEmpty?: boolean | null} = {},
): Promise<LogoApplyResult> {
  const query = `mutation ($k: String!, $onlyEmpty: Boolean) {
    applyDeveloperChannelLogoCatalog(companyKey: $k, onlyEmpty: $onlyEmpty) {${LOGO_RESULT}}
  }`
  const variables = {k: companyKey, onlyEmpty: onlyEmpty !== false}
  return (
    (await requestField<LogoApplyResult>('applyDeveloperChannelLogoCatalog', query, {variables})) ??
    noLogoAnswer
  )
}

export async function upsertDeveloperChannelLogoCatalog(
  entries: ChannelLogoByNameInput[],
): Promise<LogoApplyResult> {
  const query = `mutation ($entries: [ChannelLogoByNameInput!]!) {
    upsertDeveloperChannelLogoCatalog(entries: $entries) {${LOGO_RESULT}}
  }`
  return (
    (await requestField<LogoApplyResult>('upsertDeveloperChannelLogoCatalog', query, {
      variables: {entries},
    })) ?? noLogoAnswer
  )
}

export async function deleteDeveloperChannelLogoCatalog(id: number | string): Promise<boolean> {
  const query = 'mutation ($id: Int!) {deleteDeveloperChannelLogoCatalog(id: $id)}'
  return Boolean(
    await requestField('deleteDeveloperChannelLogoCatalog', query, {variables: {id: Number(id)}}),
  )
}

const trim = (value: unknown) => String(value ?? '').trim()

function readCount(value: unknown, otherwise = 0) {
  const count = Number(value ?? Number.NaN)
  return Number.isFinite(count) ? count : otherwise
}
