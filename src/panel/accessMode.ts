/*
 * Reads and changes how a company's viewers get in, through GraphQL requests of the panel. Each
 * function pairs a document with its variables and hands both to `requestPanelField`, together
 * with the name of the field whose value it wants back.
 */
import {requestPanelField} from '../config/requestField'
import {writeDocument} from '../config/writeDocument'

/** How a company's viewers get in. The lists apply only to "whitelist". */
export type ClientAuthConfig = {
  clientKey?: string | null
  /** "open", "login" or "whitelist". */
  authMode?: string | null
  whitelistEnabled?: boolean | null
  blacklistEnabled?: boolean | null
}

export type AuthEntry = {id: number; entry: string; listType: 'whitelist' | 'blacklist'}

/**
 * Shared by the query and the mutation, so both answer in the shape of `ClientAuthConfig`. A field
 * added to that type has to be added here too, or it will never be asked for.
 */
const CONFIG = 'clientKey authMode whitelistEnabled blacklistEnabled'
const ENTRY = 'id entry listType'

/** Null where the server has none. */
export function fetchClientAuthConfig(clientKey: string, options?: {asksAnew: boolean}) {
  const document = writeDocument('query', 'clientAuthConfig', {clientKey: 'String!'}, CONFIG)
  const request = {...options, variables: {clientKey}}
  return requestPanelField<ClientAuthConfig>('clientAuthConfig', document, request)
}

/** Both lists. */
export async function fetchAuthEntries(clientKey: string): Promise<AuthEntry[]> {
  // `listType` is declared but given no value, which GraphQL allows for a type without "!". A null
  // answer becomes an empty list.
  const types = {clientKey: 'String!', listType: 'String'}
  const document = writeDocument('query', 'authEntries', types, ENTRY)
  return (await requestPanelField<AuthEntry[]>('authEntries', document, {variables: {clientKey}})) ?? []
}

export function setClientAuthConfig(input: {
  clientKey: string
  authMode: string
  whitelistEnabled: boolean
  blacklistEnabled: boolean
}) {
  const types = {
    clientKey: 'String!',
    authMode: 'String!',
    whitelistEnabled: 'Boolean',
    blacklistEnabled: 'Boolean',
  }
  const document = writeDocument('mutation', 'setClientAuthConfig', types, CONFIG)
  return requestPanelField<ClientAuthConfig>('setClientAuthConfig', document, {variables: input})
}

export function addAuthEntry(input: {clientKey: string; entry: string; listType: AuthEntry['listType']}) {
  const types = {clientKey: 'String!', entry: 'String!', listType: 'String!'}
  const document = writeDocument('mutation', 'addAuthEntry', types, ENTRY)
  return requestPanelField<AuthEntry>('addAuthEntry', document, {variables: input})
}

/**
 * The variable is an `Int!`, so an id held as text is converted: "12" goes out as 12. Only a plain
 * true counts as removed; null gives false.
 */
export async function removeAuthEntry(id: number | string): Promise<boolean> {
  const document = 'mutation ($id: Int!) {removeAuthEntry(id: $id)}'
  return (await requestPanelField('removeAuthEntry', document, {variables: {id: Number(id)}})) === true
}
