/*
 * Reads viewing statistics for a company, reports channel plays and words a few of the values for
 * display. The dashboard lets a failure reach its caller, while the rankings answer it with an
 * empty list and a play report with null. Plays pass through the telemetry queue, and playReports
 * joins the callers that wait for the same send.
 */
import {assertGraphql} from './assertGraphql'
import {type GraphqlRequestOptions, graphqlRequest} from './graphqlRequest'
import {panelGraphqlRequest} from './panelGraphqlRequest'
import {scheduleTelemetryMutation} from './telemetryQueue'

type UsageContentRow = {
  contentKind: string
  title: string
  subtitle: string | null
  playDevices: number
  playUsers: number
  lastWatchedAt: string | null
  progressSeconds: number | null
}

type UsageChannelRow = {
  id: string
  companyKey: string
  nombreCanal: string
  totalReproducciones: number
  ultimaReproduccion: string | null
  updatedAt: string | null
}

export type PanelUsageDashboard = {
  companyKey: string
  periodDays: number
  generatedAt: string
  activeScreensNow: number
  activeUsersNow: number
  totalTvUsers: number
  distinctDevicesPeriod: number
  totalChannelPlays: number
  topContent: UsageContentRow[]
  topMovies: UsageContentRow[]
  topSeries: UsageContentRow[]
  topChannels: UsageChannelRow[]
  playsByKind: {contentKind: string; rowCount: number; distinctDevices: number}[]
}

type ChannelPlayCounter = {id: string; nombreCanal: string; totalReproducciones: number}

type RankingOptions = Pick<GraphqlRequestOptions, 'apiBase' | 'tvJwt'> & {limit?: number}

/**
 * These lists must name the fields of UsageContentRow and UsageChannelRow, since the rows are
 * returned without reshaping.
 */
const CONTENT_ROW = 'contentKind title subtitle playDevices playUsers lastWatchedAt progressSeconds'
const CHANNEL_ROW = 'id companyKey nombreCanal totalReproducciones ultimaReproduccion updatedAt'

export async function fetchPanelUsageDashboard(
  companyKey: string,
  days = 7,
): Promise<PanelUsageDashboard | null> {
  const query = `query ($k: String!, $days: Int) {
    panelUsageDashboard(companyKey: $k, days: $days) {
      companyKey periodDays generatedAt activeScreensNow activeUsersNow totalTvUsers distinctDevicesPeriod
      totalChannelPlays
      topContent {${CONTENT_ROW}} topMovies {${CONTENT_ROW}} topSeries {${CONTENT_ROW}} topChannels {${CHANNEL_ROW}}
      playsByKind {contentKind rowCount distinctDevices}
    }
  }`
  // Days are held between 1 and 90: 365 asks for 90, and 0 for the default of 7.
  const variables = {k: companyKey.trim(), days: clampCount(days, 7, 90)}
  const data = assertGraphql<{panelUsageDashboard: PanelUsageDashboard | null}>(
    await panelGraphqlRequest(query, variables),
  )
  return data.panelUsageDashboard ?? null
}

/** No screen uses it, nor `fetchTopVodEmpresa` and `registrarUsoCanalTv` below. */
export async function fetchTopCanalesEmpresa(
  companyKey: string,
  {limit, ...options}: RankingOptions = {},
): Promise<UsageChannelRow[]> {
  const k = companyKey.trim()
  if (!k) return []
  const query = `query ($k: String!, $lim: Int) {
    estadisticasCanalesEmpresa(companyKey: $k, limit: $lim) {${CHANNEL_ROW}}
  }`
  try {
    const response = await graphqlRequest(
      query,
      {k, lim: clampCount(limit, 14, 25)},
      {...options, companyKey: k},
    )
    const rows = assertGraphql<{estadisticasCanalesEmpresa: UsageChannelRow[]}>(
      response,
    ).estadisticasCanalesEmpresa
    return Array.isArray(rows) ? rows : []
  } catch {
    return []
  }
}

export async function fetchTopVodEmpresa(
  companyKey: string,
  contentKind: string,
  {limit, days, ...options}: RankingOptions & {days?: number} = {},
): Promise<UsageContentRow[]> {
  const k = companyKey.trim()
  const ck = contentKind.trim().toLowerCase()
  // Another kind is answered without a request; " Movie " passes, as it was trimmed and lowercased
  // above.
  if (!k || (ck !== 'movie' && ck !== 'series')) return []
  const query = `query ($k: String!, $ck: String!, $days: Int, $lim: Int) {
    topVodEmpresa(companyKey: $k, contentKind: $ck, days: $days, limit: $lim) {${CONTENT_ROW}}
  }`
  const variables = {k, ck, days: clampCount(days, 30, 90), lim: clampCount(limit, 10, 25)}
  try {
    const response = await graphqlRequest(query, variables, {...options, companyKey: k})
    const rows = assertGraphql<{topVodEmpresa: UsageContentRow[]}>(response).topVodEmpresa
    return Array.isArray(rows) ? rows : []
  } catch {
    return []
  }
}

/**
 * One answer shared by the plays that were joined under a key; settle resolves it for all of them.
 */
type PlayReport = {
  answer: Promise<ChannelPlayCounter | null>
  settle: (counter: ChannelPlayCounter | null) => void
}

const playReports = new Map<string, PlayReport>()

/** Counts a play. Plays of one channel in quick succession count once, and all their callers get that answer. */
export function registrarUsoCanalTv(
  companyKey: string,
  channelName: string,
): Promise<ChannelPlayCounter | null> {
  const k = companyKey.trim()
  const name = channelName.trim()
  if (!k || !name) return Promise.resolve(null)

  // Company and channel together form the key, so plays of different channels don't push each
  // other out of the queue.
  const key = `channelPlay:${k}:${name.slice(0, 120)}`
  // A later play replaces the queued send but takes over the open report, so the earlier callers
  // are answered by the send that finally runs.
  const report = playReports.get(key) ?? openPlayReport()
  playReports.set(key, report)
  const send = async () => {
    // Removed before the request starts: a play that comes during it opens a new report and is
    // counted by itself.
    playReports.delete(key)
    // A failed request settles as null; if it threw here, settle would not be called and the
    // callers would wait for ever.
    report.settle(await sendChannelPlay(k, name.slice(0, 255)).catch(() => null))
  }
  // Each further play starts the 4 seconds anew, so the request goes out after the last of them.
  scheduleTelemetryMutation(key, send, 4000)
  return report.answer
}

function openPlayReport(): PlayReport {
  // A promise runs its function at once, so settle is the real resolver by the time it is
  // returned; the empty function just gives the variable a value until then.
  let settle: PlayReport['settle'] = () => {}
  const answer = new Promise<ChannelPlayCounter | null>(resolve => {
    settle = resolve
  })
  return {answer, settle}
}

/**
 * The increment is 1 however many plays were joined into this request.
 */
async function sendChannelPlay(k: string, nombre: string) {
  const query = `mutation ($k: String!, $nombre: String!) {
    registrarUsoCanal(companyKey: $k, nombreCanal: $nombre, incremento: 1) {id nombreCanal totalReproducciones}
  }`
  const response = await panelGraphqlRequest(query, {k, nombre})
  return assertGraphql<{registrarUsoCanal: ChannelPlayCounter | null}>(response).registrarUsoCanal ?? null
}

function clampCount(value: unknown, fallback: number, most: number) {
  // Zero and what isn't a number give the fallback, while -3 and 0.5 end at 1.
  const count = Math.trunc(Number(value) || fallback)
  return Math.min(most, Math.max(1, count))
}

/**
 * Rounds down at each unit: 59.9 gives "59 s", 5400 gives "1 h 30 min" and 7200 gives "2 h". A
 * negative or unreadable value gives "0 s".
 */
export function formatProgressDuration(progressSeconds: unknown): string {
  const seconds = Math.max(0, Math.trunc(Number(progressSeconds) || 0))
  if (seconds < 60) return `${seconds} s`
  const minutes = Math.trunc(seconds / 60)
  if (minutes < 60) return `${minutes} min`
  const rest = minutes % 60
  return rest ? `${Math.trunc(minutes / 60)} h ${rest} min` : `${minutes / 60} h`
}

const kindLabels: Record<string, string | undefined> = {
  live: 'TV en vivo',
  movie: 'Película',
  series: 'Serie',
  radio: 'Radio',
}

export function contentKindLabel(contentKind?: string | null): string {
  const kind = contentKind?.toLowerCase() ?? ''
  // A kind without a label is shown by its own name in lower case, and a missing one as "Otro".
  return kindLabels[kind] ?? (kind || 'Otro')
}
