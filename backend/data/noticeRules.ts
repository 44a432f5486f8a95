import type {Company, Notice, TvLogin} from './company.types'

/** Its times carry no zone: they are read in this machine's. */
export function scheduleStatusOf({publishAt, expiresAt}: Notice, nowMs = Date.now()) {
  if (expiresAt && Date.parse(expiresAt) <= nowMs) return 'expired'
  return publishAt && Date.parse(publishAt) > nowMs ? 'scheduled' : 'active'
}

/** By the login's name or by the identity number of its customer. */
function isForUser(notice: Notice, company: Company, login?: TvLogin): boolean {
  if (!notice.usuarioCi) return true
  const customer = login && company.customers().find(({customerKey}) => customerKey === login.customerKey)
  const names = [login?.usuarioCi, customer?.documentNumber]
  return names.some(name => name?.toLowerCase() === notice.usuarioCi?.toLowerCase())
}

/** Who isn't logged in is known by their address. */
export interface Reader {
  login?: TvLogin
  ip: string
}

export const nameReader = ({login, ip}: Reader) => login?.usuarioCi ?? ip

/** The notices that a viewer sees now, newest first. */
export function noticesFor(company: Company, reader: Reader): Notice[] {
  return newestFirst(company.notices).filter(
    notice =>
      scheduleStatusOf(notice) === 'active' &&
      isForUser(notice, company, reader.login) &&
      !notice.clearedBy.has(nameReader(reader)),
  )
}

export function newestFirst(notices: Notice[]): Notice[] {
  return notices.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt) || b.id - a.id)
}

export function relativeTime(atMs: number, nowMs = Date.now()): string {
  const minutes = Math.floor((nowMs - atMs) / 60_000)
  if (minutes < 1) return 'ahora'
  if (minutes < 60) return `hace ${minutes} min`
  const hours = Math.floor(minutes / 60)
  if (hours < 24) return `hace ${hours} h`
  const days = Math.floor(hours / 24)
  return days === 1 ? 'hace 1 día' : `hace ${days} días`
}
