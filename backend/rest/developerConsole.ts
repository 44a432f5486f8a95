/*
 * Runs the developer console below `/developer/` and serves the lab lists that it publishes below
 * `/lists/lab/`. Everything lives in `state.console`, so one call reads what another wrote: ending
 * connections shortens the next listing, and a watchdog run shows up in the log. The router at the
 * end picks a function by method and path, and leaves pins and probes to their own modules.
 */
import {randomUUID} from 'node:crypto'
import {type Console, scopes, sessionKeyOf, type WatchdogRun} from '../data/sampleConsole'
import {findCompany, nowIso, type State} from '../data/state'
import {json, notFound, type Reply, text} from '../reply'
import {slugOf} from '../source/entryMakers'
import {answerPins} from './playbackPins'
import {readProbe, readProbeSummary, startProbe} from './probes'
import type {RestAnswer, RestRequest} from './rest.types'

/** Two callers read no body under any other status. */
const refuse = (error: string) => json({ok: false, error})

/**
 * Sessions are not stored but worked out from the open requests, grouped by `sessionKeyOf`. Three
 * requests, two of them with the same key, give 2 sessions and 3 stream requests.
 */
function listConnections({console: {requests}}: State): Reply {
  const sessions = new Map<string, {count: number}>()
  for (const request of requests) {
    const {requesterIp, targetOrigin, accountScope} = request
    const sessionKey = sessionKeyOf(request)
    const count = (sessions.get(sessionKey)?.count ?? 0) + 1
    // Setting a key again keeps its place in the map, so sessions are listed in the order of their
    // first request.
    sessions.set(sessionKey, {...{sessionKey, requesterIp, targetOrigin, accountScope}, count})
  }
  const transcodes = requests.filter(({transcode}) => transcode)
  return json({
    ok: true,
    activeSessions: {totalSessions: sessions.size, sessions: Array.from(sessions.values())},
    activeStreamRequests: {totalRequests: requests.length, requests},
    activeTranscodes: {activeTranscodesCount: transcodes.length, transcodes},
  })
}

function terminateConnections({body, state}: RestRequest): Reply {
  const {sessionKey, requestId, all} = body
  // One match is enough: everything, this one request, or all requests of a session. `all` must be
  // exactly true, so a text such as "true" does not end everything.
  const ends = (request: Console['requests'][number]) =>
    all === true || request.requestId === requestId || sessionKeyOf(request) === sessionKey
  state.console.requests = state.console.requests.filter(request => !ends(request))
  return json({ok: true})
}

/**
 * Opens no stream: each entry within the scope is counted as checked and as ok. Without the
 * company or its catalogue the run is still logged, with zero counts.
 */
function runWatchdog({state}: RestRequest): Reply {
  const {watchdog} = state.console
  const company = findCompany(state, 'brumal')
  const {label, kind} = scopes[watchdog.scope]
  const entries = company?.catalog?.entries() ?? []
  // A scope without a kind takes all entries, and an entry without a type counts as live. With 10
  // entries, 4 of them films, the film scope gives `checked` 4 and `catalogUnfiltered` 10.
  const checked = entries.filter(({streamType}) => !kind || (streamType ?? 'live') === kind).length
  const counts = {checked, ok: checked, downNew: 0, recovered: 0, degraded: 0}
  const run: WatchdogRun = {
    id: randomUUID(),
    startedAt: nowIso(),
    triggeredBy: 'manual',
    durationMs: 12_400,
    error: null,
    scopeLabel: label,
    companiesChecked: company ? 1 : 0,
    companiesRegistered: state.companies.length,
    totals: counts,
    companies: company
      ? [
          {
            companyKey: company.companyToken,
            name: company.name,
            ...counts,
            catalogTotal: checked,
            catalogUnfiltered: entries.length,
            note: null,
            downNames: [],
            recoveredNames: [],
          },
        ]
      : [],
  }
  // Newest first: `readWatchdog` takes the time of the last run from the first element.
  watchdog.runs.unshift(run)
  return json({ok: true})
}

function readWatchdog({state}: RestRequest): Reply {
  const {enabled, scope, runs} = state.console.watchdog
  const lastRunAt = runs[0]?.startedAt ?? null
  // `running` can be fixed, since a run is over before its own request is answered.
  return json({ok: true, enabled, running: false, scope, intervalMinutes: 14, lastRunAt, runs})
}

function setWatchdogScope({body, state}: RestRequest): Reply {
  const scope = String(body.scope)
  // `runWatchdog` takes label and kind straight from `scopes`, so a name that is not in there
  // would make the next run throw.
  if (!Object.hasOwn(scopes, scope)) return refuse(`El alcance «${scope}» no existe.`)
  state.console.watchdog.scope = scope
  return json({ok: true})
}

function publishLabList({body, state}: RestRequest): Reply {
  const {labLists} = state.console
  const name = String(body.name ?? '').trim()
  if (!name || typeof body.m3u !== 'string') return refuse('La lista necesita un nombre y un texto M3U.')
  // Names are compared without regard to case. Publishing "Cine" and later "CINE" therefore
  // replaces the text and keeps the address.
  const isOwn = (file: string) => labLists.get(file)?.name.toLowerCase() === name.toLowerCase()
  // "Niños HD" and "Ninos-HD" would have the same address.
  const stem = slugOf(name) || 'lista'
  // A list published before keeps its file, and the loop below ends at once. A new name whose stem
  // is taken gets a number: after `x.m3u` come `x-2.m3u` and `x-3.m3u`.
  let file = Array.from(labLists.keys()).find(isOwn) ?? `${stem}.m3u`
  for (let count = 2; labLists.has(file) && !isOwn(file); count++) file = `${stem}-${count}.m3u`
  labLists.set(file, {name, m3u: body.m3u})
  return json({ok: true, url: `${state.origin}/lists/lab/${file}`})
}

export const answerDeveloperConsole: RestAnswer = request => {
  const {method, path, state} = request
  if (method === 'GET' && path.startsWith('/lists/lab/')) {
    const list = state.console.labLists.get(path.slice('/lists/lab/'.length))
    // A missing lab list is answered with 404 here and is not passed on to the next answerer.
    return list ? text(list.m3u, 200, 'audio/x-mpegurl') : notFound()
  }
  if (!path.startsWith('/developer/')) return undefined
  // Stands before the switch because `answerPins` tells the methods apart itself.
  if (path === '/developer/playback-transports') return answerPins(request)

  switch (`${method} ${path.slice('/developer'.length)}`) {
    case 'GET /connections':
      return listConnections(state)
    case 'POST /connections/terminate':
      return terminateConnections(request)
    case 'POST /probe/start':
      return startProbe(request)
    case 'GET /probe/summary':
      return readProbeSummary(request)
    case 'GET /watchdog/log':
      return readWatchdog(request)
    case 'POST /watchdog/run':
      return runWatchdog(request)
    case 'POST /watchdog/toggle':
      // Anything but a real true turns the watchdog off, a missing field included.
      state.console.watchdog.enabled = request.body.enabled === true
      return json({ok: true})
    case 'POST /watchdog/scope':
      return setWatchdogScope(request)
    case 'POST /lab-lists':
      return publishLabList(request)
    default:
      // Job addresses carry an id and cannot be a fixed case. `readProbe` returns undefined for a
      // GET that is not one of them.
      return method === 'GET' ? readProbe(request) : undefined
  }
}
