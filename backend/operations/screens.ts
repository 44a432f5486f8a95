/*
 * Manages named screens and the devices that play on them. A screen belongs to a login, and a
 * device points to its screen through device.screen, so a screen's devices are found by filtering.
 * Activation and heartbeat follow the same path: find the session, check the screen limit, open
 * the device, refresh it and bind the screen. The limit check must come before openDevice, so that
 * a refused device is not opened.
 */
import type {Company, DeviceSession, Screen, TvLogin} from '../data/company.types'
import {
  activeDevicesOf,
  allowedScreensOf,
  devicesOf,
  endDevice,
  isActive,
  isFull,
  openDevice,
  toScreenDevice,
} from '../data/deviceRules'
import {newId} from '../data/newCompany'
import {findCompany, nowIso, type Token} from '../data/state'
import {type Call, findSession, refuse, requireCompany, requireSession} from './call'

type ByDevice = {companyKey: string; deviceId: string}

/**
 * Ownership is compared by object, so login must be the very object the screen was created with,
 * not a copy.
 */
const screensOf = (company: Company, login: TvLogin) =>
  company.screens.filter(screen => screen.login === login)

/**
 * The current device is the one recorded in the session. A session that has no device yet gets
 * false for every screen.
 */
function toScreenAnswer(screen: Screen, {company, deviceId}: Token) {
  const bound = company.devices.some(device => device.screen === screen && device.deviceId === deviceId)
  return {...screen, usuarioCi: screen.login.usuarioCi, isCurrentDevice: deviceId !== null && bound}
}

/**
 * An undefined screen keeps the device's present binding, and repeating the same binding changes
 * nothing, so actualizadoEn is not renewed by every heartbeat. The screen shows the device's
 * label, or its id when there is none.
 */
function bindScreen(device: DeviceSession, screen: Screen | undefined) {
  if (!screen || device.screen === screen) return
  device.screen = screen
  screen.dispositivo = device.label ?? device.deviceId
  screen.actualizadoEn = nowIso()
}

interface Activation extends ByDevice {
  screenId?: string | null
  nombrePantalla?: string | null
}

interface Heartbeat extends ByDevice {
  deviceLabel?: string | null
  deviceType?: string | null
  liveChannelName?: string | null
  liveChannelCodec?: string | null
  pantallaId?: string | null
}

export const screenOperations = {
  tvClientScreens({companyKey}: {companyKey?: string | null}, call: Call) {
    const company = findCompany(call.state, companyKey)
    // A key that matches no company gives no session. Only an absent key lets findSession search
    // without a company.
    const session = companyKey && !company ? undefined : findSession(call, company)
    return session
      ? screensOf(session.company, session.login).map(screen => toScreenAnswer(screen, session))
      : []
  },

  tvLinkedScreens({companyKey}: {companyKey: string}, call: Call) {
    const company = findCompany(call.state, companyKey)
    if (!company) return null
    const session = findSession(call, company)
    // A known company without a session answers with zeros, unlike an unknown company, which gives
    // null.
    if (!session)
      return {allowedScreens: 0, activeScreens: 0, activeDevices: 0, unassignedDevices: 0, screens: []}

    const devices = devicesOf(company, session.login)
    const screens = screensOf(company, session.login).map(screen => {
      // A screen lists all its bound devices but counts only the active ones, so a screen with two
      // devices may report one active.
      const bound = devices.filter(device => device.screen === screen)
      return {
        ...screen,
        usuarioCi: session.login.usuarioCi,
        activeDevices: bound.filter(device => isActive(device)).length,
        devices: bound.map(toScreenDevice),
      }
    })
    // activeScreens counts screens with at least one active device: two active devices on one
    // screen make 1 here. unassignedDevices also includes devices that are not active.
    return {
      allowedScreens: allowedScreensOf(company, session.login),
      activeScreens: screens.filter(({activeDevices}) => activeDevices).length,
      activeDevices: activeDevicesOf(company, session.login).length,
      unassignedDevices: devices.filter(({screen}) => !screen).length,
      screens,
    }
  },

  createTvClientScreen({companyKey, nombrePantalla}: ByDevice & {nombrePantalla: string}, call: Call) {
    const session = requireSession(call, companyKey)
    const {company, login} = session
    // This limit concerns named screens, whether in use or not. With 3 allowed, the third is
    // created and the fourth refused.
    if (screensOf(company, login).length >= allowedScreensOf(company, login)) {
      refuse('Ya alcanzaste el límite de pantallas permitidas.')
    }
    const now = nowIso()
    const screen: Screen = {
      id: newId(company),
      login,
      nombrePantalla: nombrePantalla.trim(),
      dispositivo: null,
      creadoEn: now,
      actualizadoEn: now,
    }
    company.screens.push(screen)
    return toScreenAnswer(screen, session)
  },

  activateTvClientScreen({companyKey, deviceId, screenId, nombrePantalla}: Activation, call: Call) {
    const session = requireSession(call, companyKey)
    const {company, login} = session
    // A function, so that the figures are read when an answer is built; after a success they
    // reflect the opened device.
    const counts = () => ({
      allowedScreens: allowedScreensOf(company, login),
      activeSessions: activeDevicesOf(company, login).length,
    })
    if (isFull(company, login, deviceId)) {
      const message =
        'Límite de pantallas alcanzado. Cierre otra sesión o pida más pantallas al administrador.'
      return {ok: false, message, screenLimitReached: true, ...counts()}
    }

    const named = screensOf(company, login)
    const wantedName = nombrePantalla?.trim()
    // The id is tried first, then the trimmed name; a blank name matches nothing. With neither
    // given, the device is activated without changing its binding.
    const screen =
      named.find(({id}) => String(id) === screenId) ??
      named.find(known => wantedName && known.nombrePantalla === wantedName)
    if (screenId && !screen) return {ok: false, message: 'Esa pantalla ya no existe.', ...counts()}

    // The session keeps the first device id it receives. It must be set before toScreenAnswer,
    // which uses it to decide isCurrentDevice.
    session.deviceId ??= deviceId
    const device = openDevice(company, login, deviceId, call.ip)
    device.lastSeenMs = Date.now()
    device.userAgent = call.userAgent
    bindScreen(device, screen)
    return {
      ok: true,
      screenLimitReached: false,
      screen: screen && toScreenAnswer(screen, session),
      ...counts(),
    }
  },

  deleteTvClientScreen({companyKey, screenId}: {companyKey: string; screenId: string}, call: Call) {
    const {company, login} = requireSession(call, companyKey)
    const screen = screensOf(company, login).find(({id}) => String(id) === screenId)
    if (!screen) return false
    company.screens = company.screens.filter(known => known !== screen)
    // Bound devices are released too; otherwise they would point to a removed screen and not count
    // as unassigned.
    for (const device of company.devices) if (device.screen === screen) device.screen = null
    return true
  },

  heartbeatTvScreenSession(beat: Heartbeat, call: Call) {
    const company = requireCompany(call.state, beat.companyKey)
    const session = findSession(call, company)
    // A token without a session means the session has ended. A call with no token goes on as a
    // device without a login, and neither the screen limit nor screen binding applies to it.
    if (call.bearer && !session) return {ok: false, revoked: true, screenLimitReached: false}
    const login = session?.login ?? null
    if (login && isFull(company, login, beat.deviceId))
      return {ok: false, revoked: false, screenLimitReached: true}

    const device = openDevice(company, login, beat.deviceId, call.ip)
    // Read before the new channel overwrites it, since the comparison below decides whether a play
    // is recorded.
    const previousChannel = device.channel
    device.lastSeenMs = Date.now()
    device.userAgent = call.userAgent
    // A missing label or type keeps the known one, but a missing channel clears it. The label is
    // set before bindScreen, which copies it to the screen.
    device.label = beat.deviceLabel ?? device.label
    device.type = beat.deviceType ?? device.type
    device.channel = beat.liveChannelName || null
    device.codec = beat.liveChannelCodec || null
    if (login)
      bindScreen(
        device,
        screensOf(company, login).find(({id}) => String(id) === beat.pantallaId),
      )

    // Only a change of channel counts as a play. Heartbeats with A, A, B record two plays; A,
    // none, A also records two, because the gap cleared the channel.
    if (device.channel && device.channel !== previousChannel) {
      company.plays.push({
        tunedIn: true,
        deviceId: device.deviceId,
        usuarioCi: login?.usuarioCi ?? null,
        contentKind: 'live',
        title: device.channel,
        streamKey: '',
        atMs: Date.now(),
        seconds: 0,
        durationSec: null,
      })
    }
    return {ok: true, revoked: false, screenLimitReached: false, lastSeenAt: nowIso()}
  },

  logoutTvScreenSession({companyKey, deviceId}: ByDevice, call: Call) {
    // The session's login is passed on to endDevice, whereas revokeTvScreenSession gives only the
    // company and the device id.
    const {company, login} = requireSession(call, companyKey)
    return endDevice(call.state, company, deviceId, login)
  },

  revokeTvScreenSession({companyKey, deviceId}: ByDevice, {state}: Call) {
    return endDevice(state, requireCompany(state, companyKey), deviceId)
  },
}
