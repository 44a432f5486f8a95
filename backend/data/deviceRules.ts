import type {Company, DeviceSession, TvLogin} from './company.types'
import {newId} from './newCompany'
import type {State} from './state'

/** A TV beats every 5 minutes. */
const activeMs = 6 * 60_000

export const isActive = ({lastSeenMs}: DeviceSession, now = Date.now()) => now - lastSeenMs < activeMs

export const defaultScreens = 3

export function allowedScreensOf(company: Company, login: TvLogin): number {
  if (login.manualLimit !== null) return login.manualLimit
  if (!login.affiliations.length) return defaultScreens
  const screens = login.affiliations.map(
    ({serviceId, quantity}) =>
      (company.services.find(({id}) => id === serviceId)?.screensPerService ?? 0) * quantity,
  )
  return limitScreens(screens.reduce((sum, count) => sum + count, 0))
}

export const limitScreens = (count: number) => Math.min(9, Math.max(1, Math.floor(count)))

export const devicesOf = (company: Company, login: TvLogin) =>
  company.devices.filter(device => device.login === login)

export const activeDevicesOf = (company: Company, login: TvLogin) =>
  devicesOf(company, login).filter(device => isActive(device))

/** Whether other devices use every screen that the login may use. */
export function isFull(company: Company, login: TvLogin, deviceId: string | null): boolean {
  const others = activeDevicesOf(company, login).filter(device => device.deviceId !== deviceId)
  return others.length >= allowedScreensOf(company, login)
}

/** The device's session. Another user's session on the same device ends with it. */
export function openDevice(
  company: Company,
  login: TvLogin | null,
  deviceId: string,
  ip: string,
): DeviceSession {
  const known = company.devices.find(device => device.deviceId === deviceId)
  if (known && known.login === login) return Object.assign(known, {ip})
  if (known) company.devices = company.devices.filter(device => device !== known)

  const device: DeviceSession = {
    id: newId(company),
    deviceId,
    login,
    screen: null,
    label: null,
    type: null,
    ip,
    userAgent: null,
    channel: null,
    codec: null,
    startedAtMs: Date.now(),
    lastSeenMs: 0,
  }
  company.devices.push(device)
  return device
}

/** Ends the session of a device, of one login or of any, and closes its tokens. */
export function endDevice(state: State, company: Company, deviceId: string, login?: TvLogin): boolean {
  const ends = (owner: TvLogin | null, id: string | null) => id === deviceId && (!login || owner === login)
  const devices = company.devices.filter(device => !ends(device.login, device.deviceId))
  const ended = devices.length < company.devices.length
  company.devices = devices

  let closed = false
  for (const [key, token] of state.tokens) {
    if (token.company === company && ends(token.login, token.deviceId)) closed = state.tokens.delete(key)
  }
  return ended || closed
}

/** Ends every session of a login that is removed. */
export function endLogin(state: State, company: Company, login: TvLogin) {
  company.devices = company.devices.filter(device => device.login !== login)
  company.screens = company.screens.filter(screen => screen.login !== login)
  for (const [key, token] of state.tokens) if (token.login === login) state.tokens.delete(key)
}

const seenAt = ({lastSeenMs}: DeviceSession) =>
  lastSeenMs === 0 ? null : new Date(Math.min(lastSeenMs, Date.now())).toISOString()

/** A device without a label of its own bears the name of the screen that its user chose for it. */
export const nameDevice = ({label, screen}: DeviceSession) => label || (screen?.nombrePantalla ?? null)

export const toScreenDevice = (device: DeviceSession) => ({
  id: device.id,
  deviceId: device.deviceId,
  deviceLabel: nameDevice(device),
  deviceType: device.type,
  lastIp: device.ip,
  lastSeenAt: seenAt(device),
  active: isActive(device),
})
