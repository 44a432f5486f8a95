import {requestField, requestList} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'
import {
  type Client as PanelClient,
  SYNC_TIMEOUT_MS,
  type TvSourcesSyncResult,
} from '../../panel/companyOperations'

/** A company as the platform's operator knows it. Each operation brings its own subset of the fields. */
export type Client = PanelClient & {
  /** For the operator alone. */
  note?: string | null
  createdAt?: string | null
  updatedAt?: string | null
}

const KEYS = 'id clientKey companyToken claveEmpresa'
const SWITCHES = 'permitirTvEnVivo permitirSeries permitirPeliculas permitirRadio geofencingIpActivo'
const SOURCES = 'iptvPlaylistUrl epgUrl channelLogosUrl iptvListFormat'

const name = (names: string, type = 'String') =>
  Object.fromEntries(names.split(' ').map(name => [name, type]))

/** What a new company and a changed one have in common. */
const sharedArguments = {
  ...name('legalName taxId contactName contactEmail contactPhone country city address tema mensaje logoUrl'),
  ...name(SWITCHES, 'Boolean'),
  ...name(`note panelPrincipalName panelUserEmail panelUserPhone ${SOURCES}`),
}
const newClientArguments = {
  ...sharedArguments,
  ...name('name panelUsername panelPassword', 'String!'),
  ...name('fiscalAddress legalRepresentation branchName branchAddress branchState branchCity branchPhone'),
  specialTaxpayer: 'Boolean',
}
const clientChangeArguments = {
  ...sharedArguments,
  id: 'Int!',
  ...name('name panelUsername panelPassword status'),
  maintenanceModeActive: 'Boolean',
}

export type NewClient = Omit<Client, 'id' | 'clientKey' | 'companyToken' | 'claveEmpresa'> & {
  name: string
  panelUsername: string
  panelPassword: string
}

export type ClientChange = Partial<Client> & {id: number; panelPassword?: string}

export function fetchClients({
  search = null,
  limit = 10,
  offset = 0,
}: {
  search?: string | null
  limit?: number
  offset?: number
} = {}): Promise<Client[]> {
  const document = writeDocument(
    'query List',
    'listClients',
    {search: 'String', limit: 'Int', offset: 'Int'},
    `${KEYS} name legalName taxId fiscalAddress panelUsername contactName contactEmail contactPhone
    country city address note tema mensaje logoUrl ${SWITCHES} maintenanceModeActive status createdAt`,
  )
  return requestList('listClients', document, {variables: {search, limit, offset}})
}

export function fetchClientById(id: number): Promise<Client | null> {
  const changeable = Object.keys(clientChangeArguments).filter(name => name !== 'panelPassword')
  const document = writeDocument(
    'query',
    'getClient',
    {id: 'Int!'},
    `${KEYS} ${changeable.join(' ')} fiscalAddress branchName branchCity branchState createdAt updatedAt`,
  )
  return requestField<Client>('getClient', document, {variables: {id}})
}

export async function addClient(input: NewClient): Promise<Client> {
  const document = writeDocument(
    'mutation Add',
    'addDeveloperClient',
    newClientArguments,
    `${KEYS} name legalName taxId panelUsername fiscalAddress ${SWITCHES} ${SOURCES}`,
  )
  const client = await requestField<Client>('addDeveloperClient', document, {variables: input})
  if (!client) throw new Error('No se pudo crear empresa')
  return client
}

/** The server changes only what it is sent. */
export async function updateClient(input: ClientChange): Promise<Client> {
  const document = writeDocument(
    'mutation',
    'updateClient',
    clientChangeArguments,
    `${KEYS} name panelUsername contactName contactEmail note tema mensaje logoUrl ${SWITCHES}
    maintenanceModeActive status ${SOURCES}`,
  )
  const client = await requestField<Client>('updateClient', document, {variables: input})
  if (!client) throw new Error('No se pudo guardar')
  return client
}

export async function removeClient(id: number): Promise<boolean> {
  const document = 'mutation Remove($id: Int!) {removeDeveloperClient(id: $id)}'
  return Boolean(await requestField('removeDeveloperClient', document, {variables: {id}}))
}

/** Reads a company's saved sources anew. */
export async function syncTvSources(companyKey: string): Promise<TvSourcesSyncResult> {
  const document =
    'mutation ($k: String!) {syncTvSources(companyKey: $k) {ok message channelCount programCount}}'
  const result = await requestField<TvSourcesSyncResult>('syncTvSources', document, {
    variables: {k: companyKey},
    timeoutMs: SYNC_TIMEOUT_MS,
  })
  if (!result) throw new Error('Error al sincronizar')
  if (!result.ok) throw new Error(result.message || 'No se pudo sincronizar canales')
  return result
}
