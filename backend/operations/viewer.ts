/*
 * Answers what a TV client asks on behalf of its viewer: the account, the notices, a short summary
 * for the launcher, and how far a title was watched. The reading operations look up company and
 * session softly and give null or an empty list when there is none, while the writing ones go
 * through the require helpers. Both sides meet in the company's own data: a position stored in
 * `company.plays` comes back later as a "continue" card among the notifications.
 */
import type {Company, TvLogin} from '../data/company.types'
import {activeDevicesOf, allowedScreensOf, devicesOf, isActive} from '../data/deviceRules'
import {affiliationsOf, servicesSummaryOf} from '../data/loginAnswers'
import {nameReader, noticesFor, relativeTime} from '../data/noticeRules'
import {findCompany} from '../data/state'
import {type Call, findSession, requireCompany, requireSession} from './call'

type ByCompany = {companyKey: string}

const iconHints: Record<string, string> = {promo: 'star', link: 'link', alert: 'alert'}
const maxUnfinished = 5

/** The last minutes of a title are its credits. */
const finishedShare = 0.95

/**
 * Works on the array that the first filter returns, so the sort does not reorder `company.plays`
 * itself. Sorting newest first has to come before the filter by title, because that filter keeps
 * the first play it meets of each title.
 */
function unfinishedTitles(company: Company, login: TvLogin) {
  // Filled while the filter below runs: `add` returns the set, which is truthy, so a title passes
  // once and is dropped after that.
  const titles = new Set<string>()
  return company.plays
    .filter(({usuarioCi, tunedIn, seconds, durationSec}) => {
      // A play without a duration, or with zero, is left out, since nothing could be said about
      // the time that remains. Of a title of 6000 seconds, position 5700 counts as finished, while
      // 5699 is still listed with 301 seconds left, shown as 6 min.
      return (
        usuarioCi === login.usuarioCi &&
        !tunedIn &&
        durationSec &&
        seconds > 0 &&
        seconds < durationSec * finishedShare
      )
    })
    .sort((a, b) => b.atMs - a.atMs)
    .filter(({title}) => !titles.has(title) && titles.add(title))
    .slice(0, maxUnfinished)
    .map(({title, streamKey, seconds, durationSec, atMs}) => ({
      id: `cw-${streamKey}`,
      kind: 'continue',
      title,
      subtitle: `Te quedan ${Math.ceil((durationSec! - seconds) / 60)} min`,
      createdAt: new Date(atMs).toISOString(),
      relativeTime: relativeTime(atMs),
      iconHint: 'play',
      read: false,
    }))
}

interface Progress extends ByCompany {
  deviceId: string
  contentKind: string
  streamKey: string
  title: string
  positionSec: number
  durationSec?: number | null
}

export const viewerOperations = {
  tvClientAccountProfile({companyKey}: ByCompany, call: Call) {
    const company = findCompany(call.state, companyKey)
    const login = company && findSession(call, company)?.login
    if (!login) return null

    // The customer may be missing, for instance when the key matches nobody. Then the name falls
    // back to the one in the login and the other customer fields become null.
    const customer = company.customers().find(known => known.customerKey === login.customerKey)
    const allowedScreens = allowedScreensOf(company, login)
    const activeSessionsCount = activeDevicesOf(company, login).length
    const byServices = login.affiliations.length ? 'services' : 'default'
    // The login is spread first, so the fields after it win over those of the same name. With 3
    // screens allowed and 4 active, `screensAvailable` is 0 and not -1.
    return {
      ...login,
      displayName: customer?.fullName ?? login.nombreClienteUsuario,
      customerStatus: customer?.status ?? null,
      plan: customer?.plan ?? null,
      serviceTier: customer?.serviceTier ?? null,
      servicesSummary: servicesSummaryOf(company, login),
      allowedScreens,
      activeSessionsCount,
      screensAvailable: Math.max(0, allowedScreens - activeSessionsCount),
      screensManualOverride: login.manualLimit !== null,
      limitSource: login.manualLimit !== null ? 'manual' : byServices,
      serviceAffiliations: affiliationsOf(company, login),
    }
  },

  launcherNotifications({companyKey, limit}: ByCompany & {limit?: number | null}, call: Call) {
    const company = findCompany(call.state, companyKey)
    if (!company) return []
    const login = findSession(call, company)?.login
    // The prefix keeps these ids apart from the `cw-` ids of the unfinished titles, which share
    // the same list.
    const notices = noticesFor(company, {login, ip: call.ip}).map(notice => ({
      ...notice,
      id: `n-${notice.id}`,
      kind: notice.notificationType,
      subtitle: notice.body,
      relativeTime: relativeTime(Date.parse(notice.createdAt)),
      iconHint: iconHints[notice.notificationType] ?? null,
      read: notice.readAt !== null,
    }))
    // Notices come first, so a small limit cuts the unfinished titles before them. A null limit
    // becomes undefined, which makes `slice` keep the whole list; null itself would count as 0 and
    // empty it.
    return [...notices, ...(login ? unfinishedTitles(company, login) : [])].slice(0, limit ?? undefined)
  },

  launcherExperienceSummary({companyKey}: ByCompany, call: Call) {
    const company = findCompany(call.state, companyKey)
    if (!company) return null
    const login = findSession(call, company)?.login
    const byMode = company.authMode === 'whitelist' ? `Por IP — ${call.ip}` : 'Acceso libre'
    // Without a login the question is about the whole company, so one active device anywhere in it
    // is enough for `anyActiveScreen`.
    const devices = login ? devicesOf(company, login) : company.devices
    return {
      filterMode: company.authMode,
      requesterIp: call.ip,
      authFilterLabel: login ? `Usuario ${login.usuarioCi}` : byMode,
      anyActiveScreen: devices.some(device => isActive(device)),
      unreadNotificationCount: noticesFor(company, {login, ip: call.ip}).filter(({readAt}) => !readAt).length,
    }
  },

  clearInAppNotifications({companyKey}: ByCompany, call: Call) {
    const company = requireCompany(call.state, companyKey)
    // Only companies in login mode insist on a session here. In other modes the reader may have no
    // login, and the address is passed along either way.
    const session =
      company.authMode === 'login' ? requireSession(call, companyKey) : findSession(call, company)
    const reader = {login: session?.login, ip: call.ip}
    const hidden = noticesFor(company, reader)
    // The notice stays in the company and only gains the name of this reader, so clearing it does
    // not delete it for others.
    for (const notice of hidden) notice.clearedBy.add(nameReader(reader))
    return hidden.length
  },

  reportWatchProgress(report: Progress, call: Call) {
    const {company, login} = requireSession(call, report.companyKey)
    const {deviceId, streamKey, contentKind, title, positionSec, durationSec = null} = report
    // Drops the earlier report of this login for this stream, so that repeated reports leave one
    // entry each. The device plays no part in the match: going on with a title on another device
    // replaces the old position. Entries with `tunedIn` set are kept.
    company.plays = company.plays.filter(
      play => play.tunedIn || play.usuarioCi !== login.usuarioCi || play.streamKey !== streamKey,
    )
    // In these entries `seconds` holds the position reached, which is what the remaining minutes
    // are computed from.
    company.plays.push({
      tunedIn: false,
      deviceId,
      usuarioCi: login.usuarioCi,
      contentKind,
      title,
      streamKey,
      atMs: Date.now(),
      seconds: positionSec,
      durationSec,
    })
    return {ok: true}
  },
}
