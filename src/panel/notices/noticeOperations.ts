import {requestPanelField} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'
import type {Client} from '../companyOperations'

/** A message of a company to its viewers. */
export type InAppNotification = {
  id: string
  companyKey: string
  /** The one viewer who sees it; null for everybody. */
  usuarioCi: string | null
  notificationType: string
  title: string
  body: string | null
  imageUrl: string | null
  linkUrl: string | null
  linkLabel: string | null
  /** Local time without a zone, as is the end. */
  publishAt: string | null
  expiresAt: string | null
  scheduleStatus: string
  createdAt: string
  readAt: string | null
}

export type NewNotice = {companyKey: string; title: string} & Partial<
  Record<(typeof optionalFields)[number], string | null>
>

const optionalFields = [
  'body',
  'usuarioCi',
  'notificationType',
  'imageUrl',
  'linkUrl',
  'linkLabel',
  'publishAt',
  'expiresAt',
] as const

const NOTICE = `id companyKey usuarioCi notificationType title body imageUrl linkUrl linkLabel publishAt expiresAt
  scheduleStatus createdAt readAt`

export async function fetchAdminInAppNotifications(
  companyKey: string,
  limit = 50,
): Promise<InAppNotification[]> {
  const document = `query ($k: String!, $lim: Int) {
    adminInAppNotifications(companyKey: $k, limit: $lim) {${NOTICE}}
  }`
  const variables = {k: companyKey, lim: limit}
  const notices = await requestPanelField<InAppNotification[]>('adminInAppNotifications', document, {
    variables,
  })
  return Array.isArray(notices) ? notices : []
}

export function createAdminInAppNotification({
  companyKey,
  title,
  ...notice
}: NewNotice): Promise<InAppNotification | null> {
  const document = `mutation ($k: String!, $title: String!, ${optionalFields.map(name => `$${name}: String`).join(', ')}) {
    createInAppNotification(companyKey: $k, title: $title, ${optionalFields.map(name => `${name}: $${name}`).join(', ')}) {${NOTICE}}
  }`
  const optional = Object.fromEntries(optionalFields.map(name => [name, notice[name] || null]))
  const notificationType = notice.notificationType || 'announcement'
  const variables = {k: companyKey, title, ...optional, notificationType}
  return requestPanelField<InAppNotification>('createInAppNotification', document, {variables})
}

export async function deleteAdminInAppNotification(id: string | number, companyKey: string): Promise<true> {
  const document = 'mutation ($id: String!, $k: String!) {deleteInAppNotification(id: $id, companyKey: $k)}'
  const variables = {id: String(id), k: companyKey}
  const isDeleted = await requestPanelField<boolean>('deleteInAppNotification', document, {variables})
  if (isDeleted === true) return true
  throw new Error('No se pudo eliminar el aviso. Actualice la página e inténtelo de nuevo.')
}

export function updateCompanyMaintenanceMode(id: number, active: boolean) {
  const types = {id: 'Int!', maintenanceModeActive: 'Boolean'}
  const document = writeDocument('mutation', 'updateClient', types, 'id maintenanceModeActive')
  const variables = {id, maintenanceModeActive: Boolean(active)}
  return requestPanelField<Pick<Client, 'id' | 'maintenanceModeActive'>>('updateClient', document, {
    variables,
  })
}
