import {takeTurns} from '../../panel/takeTurns'
import {isHiddenPin, streamKeyGuess} from '../../session/applyPinnedTransports'
import {
  fetchDeveloperPlaybackTransports,
  resolveDeveloperBackendOrigin,
} from '../../session/fetchDeveloperPlaybackTransports'
import {callDeveloperPath, readDeveloperPath, runDeveloperPath} from './rest'

/** What the prober found in a stream, in its own words. */
export type HealthProbeRecord = {
  codec_video?: string | null
  codec_audio?: string | null
  resolution?: string | null
  fps?: string | null
  bitrate?: string | null
  /** The container, such as "hls". */
  kind?: string | null
  perfil?: string | null
  pix_fmt?: string | null
  error_msg?: string | null
  /** "error_ffmpeg" when the stream couldn't be read. */
  probe_status?: string | null
  ms?: number | null
  httpStatus?: number | null
}

/** One probed stream. */
export type HealthProbeResult = {
  name?: string | null
  streamUrl?: string | null
  /** "live" when missing. */
  streamType?: string | null
  groupTitle?: string | null
  logo?: string | null
  logoUrl?: string | null
  status: 'ok' | 'fail' | 'degraded'
  probe?: HealthProbeRecord | null
}

/** One run of the backend over a company's streams. */
export type HealthProbeJob = {
  id: string | number
  /** "done" and "error" end it. */
  status: string
  checked: number
  total: number
  kinds: string[]
  results: HealthProbeResult[]
  summary?: Partial<
    Record<
      'total' | 'ok' | 'fail' | 'liveOk' | 'liveFail' | 'movieOk' | 'movieFail' | 'seriesOk' | 'seriesFail',
      number
    >
  >
  alerts?: {severity: string; title: string; message: string}[]
}

/** All that one viewer has open at one account of a provider. */
export type LiveSession = {
  /** The viewer's address, the provider's and the account, joined by "|". */
  sessionKey?: string
  requesterIp?: string
  targetOrigin?: string
  accountScope?: string
  count?: number
}

export type StreamRequest = {
  requestId?: string
  targetUrl?: string
  requesterIp?: string
  targetOrigin?: string
  accountScope?: string
  codecLabel?: string
  format?: string | null
  transcode?: string | null
  startedAt?: string
}

type ConnectionsAnswer = {
  activeSessions?: {totalSessions?: number; sessions?: LiveSession[]}
  activeStreamRequests?: {totalRequests?: number; requests?: StreamRequest[]}
  activeTranscodes?: {activeTranscodesCount?: number; totalRequests?: number}
}

export type LiveConnections = ConnectionsAnswer & {
  loadedAt: string
  apiBase: string
  endpoint: string
}

export type WatchdogScope = 'lives' | 'peliculas' | 'series' | 'radio' | 'all'

export type WatchdogLog = {
  enabled?: boolean
  running?: boolean
  scope?: string
  intervalMinutes?: number
  lastRunAt?: string | null
  /** Newest first. */
  runs?: WatchdogRun[]
}

type WatchdogCounts = {
  checked?: number
  ok?: number
  /** Newly taken out, and put back. */
  downNew?: number
  recovered?: number
  /** Timed out; they stay. */
  degraded?: number
}

export type WatchdogRun = {
  id: string | number
  startedAt?: string | null
  /** "manual", or by itself. */
  triggeredBy?: string | null
  durationMs?: number | null
  error?: string | null
  scopeLabel?: string | null
  companiesChecked?: number
  companiesRegistered?: number
  totals?: WatchdogCounts | null
  companies?: WatchdogCompanyResult[] | null
}

export type WatchdogCompanyResult = WatchdogCounts & {
  companyKey: string
  name?: string | null
  /** Streams of the probed kinds, and of all. */
  catalogTotal?: number
  catalogUnfiltered?: number
  note?: string | null
  downNames?: string[] | null
  recoveredNames?: string[] | null
}

/** The operator's word on one stream: how it plays, or "hidden". */
export type PinnedTransportItem = {
  streamUrl: string
  transport: string
  name?: string
  verdict?: 'ok' | 'fail'
  streamType?: string
}

type JobAnswer = {job?: HealthProbeJob}

export async function fetchDeveloperLiveConnections(companyKey = ''): Promise<LiveConnections> {
  const path = '/developer/connections'
  const body = await readDeveloperPath<ConnectionsAnswer>({
    path,
    companyKey,
    phrase: 'No se pudo cargar conexiones',
  })
  const apiBase = resolveDeveloperBackendOrigin(companyKey)
  return {...body, loadedAt: new Date().toISOString(), apiBase, endpoint: apiBase + path}
}

export function terminateDeveloperLiveConnection({
  sessionKey,
  requestId,
  all,
}: {
  sessionKey?: string
  requestId?: string
  all?: boolean
}) {
  return readDeveloperPath({
    path: '/developer/connections/terminate',
    body: {...(sessionKey && {sessionKey}), ...(requestId && {requestId}), all: all === true},
    phrase: 'No se pudo terminar conexión',
  })
}

export async function startDeveloperHealthProbe({
  companyKey,
  kinds = ['live', 'movie'],
  limit = 60,
  concurrency = 2,
}: {
  companyKey: string
  kinds?: string[]
  limit?: number
  concurrency?: number
}): Promise<HealthProbeJob> {
  const {job} = await callDeveloperPath<JobAnswer>({
    path: '/developer/probe/start',
    companyKey,
    body: {companyKey, kinds, limit, concurrency},
    isLong: true,
    phrase: 'no se pudo iniciar el probe',
  })
  // There would be nothing to follow.
  if (!job) throw new Error('')
  return job
}

export async function fetchDeveloperHealthProbeJob(
  id: string | number,
  companyKey = '',
): Promise<HealthProbeJob | undefined> {
  const {job} = await callDeveloperPath<JobAnswer>({
    path: `/developer/probe/jobs/${encodeURIComponent(String(id).trim())}`,
    companyKey,
    phrase: 'no se pudo leer el job',
  })
  return job
}

export async function fetchDeveloperHealthProbeSummary(companyKey = '') {
  const query = companyKey && `?companyKey=${encodeURIComponent(companyKey)}`
  const {summary} = await callDeveloperPath<Pick<HealthProbeJob, 'summary'>>({
    path: `/developer/probe/summary${query}`,
    companyKey,
    phrase: 'no se pudo leer el resumen',
  })
  return summary
}

export const fetchDeveloperWatchdogLog = () =>
  callDeveloperPath<WatchdogLog>({
    path: '/developer/watchdog/log',
    phrase: 'no se pudo leer el log del vigilante',
  })

export const triggerDeveloperWatchdogRun = () =>
  runDeveloperPath({
    path: '/developer/watchdog/run',
    method: 'POST',
    isLong: true,
    phrase: 'no se pudo ejecutar el vigilante',
  })

export const toggleDeveloperWatchdog = (enabled: boolean) =>
  callDeveloperPath({
    path: '/developer/watchdog/toggle',
    body: {enabled: enabled === true},
    phrase: 'no se pudo cambiar el vigilante',
  })

export const setDeveloperWatchdogScope = (scope: WatchdogScope) =>
  callDeveloperPath({
    path: '/developer/watchdog/scope',
    body: {scope},
    phrase: 'no se pudo cambiar el alcance',
  })

const transportsPath = '/developer/playback-transports'

/** Publishes a probe's verdicts: of these kinds the company's apps then show only what played. */
export function applyDeveloperValidatedCatalog(catalog: {
  companyKey: string
  items?: PinnedTransportItem[]
  kinds?: string[]
}) {
  const companyKey = catalog.companyKey.trim()
  const {items = [], kinds = ['live']} = catalog
  return callDeveloperPath<{saved?: number; hidden?: number}>({
    path: transportsPath,
    companyKey,
    body: {companyKey, applyValidatedCatalog: true, kinds, items},
    isLong: true,
    phrase: 'no se pudo aplicar la lista validada',
  })
}

export function setDeveloperValidatedCatalogEnabled(companyKey: string, enabled: boolean) {
  const key = companyKey.trim()
  return callDeveloperPath({
    path: transportsPath,
    companyKey: key,
    body: {companyKey: key, useValidatedCatalog: Boolean(enabled)},
    phrase: 'no se pudo cambiar el catálogo validado',
  })
}

/** The last word given on a stream must also be the last to arrive. */
export const saveDeveloperPlaybackTransport = (item: PinnedTransportItem & {companyKey: string}) =>
  takeTurns(`transport ${item.companyKey} ${item.streamUrl}`, () =>
    callDeveloperPath({
      path: transportsPath,
      companyKey: item.companyKey,
      body: item,
      phrase: 'no se pudo guardar el codec',
    }),
  )

/** What the company's apps go by; undefined where nobody gave a word on the stream. */
export async function fetchPinnedVerdict(companyKey: string, streamUrl: string) {
  const {items} = await fetchDeveloperPlaybackTransports(companyKey)
  const pin = items.find(({streamKey}) => streamKeyGuess(streamKey) === streamKeyGuess(streamUrl))
  return pin && (isHiddenPin(pin) ? 'fail' : 'ok')
}

export const syncDeveloperPlaybackTransports = (companyKey: string, items: PinnedTransportItem[]) =>
  callDeveloperPath({
    path: transportsPath,
    companyKey,
    body: {companyKey, items},
    isLong: true,
    phrase: 'no se pudieron sincronizar los codecs',
  })

/** Answers the public address of the list. */
export async function uploadDeveloperLabList(name: string, m3u: string): Promise<string> {
  const {url} = await callDeveloperPath<{url?: string}>({
    path: '/developer/lab-lists',
    body: {name, m3u},
    isLong: true,
    phrase: 'no se pudo publicar la lista',
  })
  return url ?? ''
}
