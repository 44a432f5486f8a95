/*
 * Reports who is watching now and what has been watched, and lets a caller add channel plays by
 * hand. Live connections merge the company's own devices with the streams its provider reports,
 * both brought to a common row shape that summarize then groups by user. The statistics instead
 * read company.plays, the list that registrarUsoCanal appends to, mostly through the helpers for
 * usage rows.
 */
import type {Company, DeviceSession} from '../data/company.types'
import {allowedScreensOf, isActive, nameDevice} from '../data/deviceRules'
import {findCompany, nowIso} from '../data/state'
import {channelRows, contentRows, countDistinct, kindRows, playsSince} from '../data/usage'
import {type Call, requireCompany} from './call'

/**
 * Three minutes, or 180,000 ms. The comparison is strict, so a device last seen exactly that long
 * ago no longer counts as present.
 */
const nowMs = 3 * 60_000
const maxRows = 10

/**
 * The part that device rows and provider rows share, so summarize can treat them alike. Only
 * provider rows carry iptvActiveCons.
 */
interface ConnectionRow {
  source: 'tovix' | 'iptv'
  usuarioCi: string | null
  nombreClienteUsuario: string | null
  channelName: string | null
  iptvActiveCons?: number
}

type ContentQuestion = {days?: number | null; limit?: number | null}
type ChannelUse = {companyKey: string; nombreCanal: string; incremento?: number | null}

/**
 * A null name becomes undefined and matches no login, so rows without a user need no check of
 * their own.
 */
const findLogin = (company: Company, name: string | null) =>
  company.logins.find(({usuarioCi}) => usuarioCi.toLowerCase() === name?.toLowerCase())

/**
 * A device may have no login, in which case both user fields are null. The duration is cut to
 * whole seconds: 90,500 ms gives 90.
 */
function toDeviceRow(device: DeviceSession) {
  const {login, channel, codec, userAgent, ip, startedAtMs, deviceId, type} = device
  return {
    source: 'tovix' as const,
    usuarioCi: login?.usuarioCi ?? null,
    nombreClienteUsuario: login?.nombreClienteUsuario ?? null,
    channelName: channel,
    connectionId: device.id,
    format: codec,
    userAgent,
    ip,
    durationSec: Math.floor((Date.now() - startedAtMs) / 1000),
    startedAt: new Date(startedAtMs).toISOString(),
    deviceId,
    deviceLabel: nameDevice(device),
    deviceType: type,
    active: true,
    summaryOnly: false,
  }
}

/**
 * A stream without a channel name yields a summary row: its count is known, but format, address
 * and times are null. Rows with a channel share one start, 25 minutes before the call, or 1500
 * seconds. The connectionId comes from the position in the list, so it changes if the streams are
 * reordered.
 */
function providerRows(company: Company) {
  const startedAtMs = Date.now() - 25 * 60_000
  return company.provider.streams.map(({usuarioCi, channelName, count}, index) => {
    const login = findLogin(company, usuarioCi)
    return {
      source: 'iptv' as const,
      usuarioCi,
      nombreClienteUsuario: login?.nombreClienteUsuario ?? null,
      channelName,
      connectionId: `iptv-${index + 1}`,
      format: channelName ? 'ts' : null,
      ip: channelName ? '198.51.100.31' : null,
      durationSec: channelName ? 25 * 60 : null,
      startedAt: channelName ? new Date(startedAtMs).toISOString() : null,
      active: true,
      iptvActiveCons: count,
      iptvMaxConnections: login ? allowedScreensOf(company, login) : null,
      summaryOnly: !channelName,
    }
  })
}

/**
 * A device row stands for one connection, a provider row for its reported count. A reported 0
 * stays 0.
 */
const openCount = (row: ConnectionRow) => row.iptvActiveCons ?? 1

/**
 * Groups rows by lower-cased user name and drops those without one. Each group has at least one
 * row, so own[0] exists, and since the caller puts devices first, a device's spelling of the name
 * wins. One device row plus a provider row with a count of 2 gives openConnectionsCount 3.
 */
function summarize(company: Company, rows: ConnectionRow[]) {
  const nameUser = ({usuarioCi}: ConnectionRow) => usuarioCi?.toLowerCase()
  const users = new Set(rows.flatMap(row => nameUser(row) ?? []))
  return Array.from(users, user => {
    const own = rows.filter(row => nameUser(row) === user)
    const {usuarioCi} = own[0]
    const login = findLogin(company, usuarioCi)
    const channelNames = Array.from(new Set(own.flatMap(({channelName}) => channelName ?? [])))
    const count = (source: string) =>
      own.filter(row => row.source === source).reduce((sum, row) => sum + openCount(row), 0)
    return {
      usuarioCi,
      nombreClienteUsuario: own[0].nombreClienteUsuario,
      openConnectionsCount: count('tovix') + count('iptv'),
      maxConnections: login ? allowedScreensOf(company, login) : null,
      channelNames,
      channelsLabel: channelNames.join(', ') || null,
      iptvConnections: count('iptv'),
      tovixConnections: count('tovix'),
    }
  })
}

export const monitoringOperations = {
  estadisticasCanalesEmpresa(
    {companyKey, limit}: {companyKey: string; limit?: number | null},
    {state}: Call,
  ) {
    const company = findCompany(state, companyKey)
    return company ? channelRows(company, company.plays).slice(0, limit ?? undefined) : []
  },

  topVodEmpresa(
    {companyKey, contentKind, days, limit}: ContentQuestion & {companyKey: string; contentKind: string},
    {state}: Call,
  ) {
    const company = findCompany(state, companyKey)
    return company
      ? contentRows(playsSince(company, days ?? 7), contentKind).slice(0, limit ?? undefined)
      : []
  },

  registrarUsoCanal({companyKey, nombreCanal, incremento}: ChannelUse, {state}: Call) {
    const company = requireCompany(state, companyKey)
    const title = nombreCanal.trim()
    const play = {tunedIn: true, deviceId: 'contador', usuarioCi: null, contentKind: 'live', title}
    // The number of plays is held between 0 and 1000, with 1 when none is given: -5 adds none and
    // 5000 adds 1000. Each becomes a separate record, because usage is counted from the list.
    const count = Math.min(Math.max(incremento ?? 1, 0), 1000)
    for (let number = 0; number < count; number++) {
      company.plays.push({...play, streamKey: '', atMs: Date.now(), seconds: 0, durationSec: null})
    }
    // The answer is rebuilt from all plays, not just the new ones, and is undefined if no row
    // carries the trimmed title.
    return channelRows(company, company.plays).find(({nombreCanal: known}) => known === title)
  },

  panelLiveConnections(
    {companyKey, includeIptv}: {companyKey: string; includeIptv?: boolean | null},
    {state}: Call,
  ) {
    const company = findCompany(state, companyKey)
    if (!company) return null
    // Only an explicit false leaves the provider out; null or an omitted value includes it.
    const asked = includeIptv !== false
    // The arrow passes the device alone. Given directly to filter, isActive would also receive the
    // index as its second argument.
    const devices = company.devices.filter(device => isActive(device)).map(toDeviceRow)
    const provider = asked && company.provider.answers ? providerRows(company) : []
    const rows = [...devices, ...provider]
    // A null iptvActiveCount means the provider was not asked or did not answer, while 0 means it
    // answered with no open connections. totalRows counts rows, so a provider row with a count of
    // 2 adds 1 there and 2 to iptvActiveCount.
    return {
      companyKey: company.companyToken,
      generatedAt: nowIso(),
      tovixActiveCount: devices.length,
      iptvActiveCount:
        asked && company.provider.answers ? provider.reduce((sum, row) => sum + openCount(row), 0) : null,
      totalRows: rows.length,
      errors: asked && !company.provider.answers ? ['El proveedor IPTV no responde.'] : [],
      userSummaries: summarize(company, rows),
      rows,
    }
  },

  panelUsageDashboard({companyKey, days}: {companyKey: string; days?: number | null}, {state}: Call) {
    const company = findCompany(state, companyKey)
    if (!company) return null
    const periodDays = days ?? 7
    const plays = playsSince(company, periodDays)
    // Presence depends on the last sign of life, not on the chosen period, so changing days leaves
    // the two "now" figures alone.
    const present = company.devices.filter(({lastSeenMs}) => Date.now() - lastSeenMs < nowMs)
    return {
      companyKey: company.companyToken,
      periodDays,
      generatedAt: nowIso(),
      activeScreensNow: present.length,
      activeUsersNow: countDistinct(present.map(({login}) => login)),
      totalTvUsers: company.logins.length,
      distinctDevicesPeriod: countDistinct(plays.map(({deviceId}) => deviceId)),
      totalChannelPlays: plays.filter(({tunedIn}) => tunedIn).length,
      topContent: contentRows(plays).slice(0, maxRows),
      topMovies: contentRows(plays, 'movie').slice(0, maxRows),
      topSeries: contentRows(plays, 'series').slice(0, maxRows),
      topChannels: channelRows(company, plays).slice(0, maxRows),
      playsByKind: kindRows(plays),
    }
  },
}
